/*
 * Sends requests to a web server inside the test program. A request starts when it is constructed
 * and runs beside the test, which polls it and then takes its response. Failures of the transfer
 * end up in `error`, while an answer with a bad status has an empty `error` and only its code
 * tells. Each test registers its pages before WebServer starts serving them.
 */
#include "platform/http.h"

#include <gmock/gmock.h>
#include <openssl/evp.h>
#include <openssl/x509.h>

#include <future>

#include "support/net/web_server.h"

using namespace VoBase;
using testing::HasSubstr;

namespace {

HttpResponse HttpGet(const std::string& url, size_t maxBytes = 1000) {
    HttpRequest request(url, maxBytes);
    // EXPECT and not ASSERT, because GoogleTest's fatal assertions only compile in functions that
    // return void.
    EXPECT_TRUE(Eventually([&] { return request.IsDone(); }));
    return request.Response();
}

void ServePage(httplib::Server& server, const std::string& page) {
    // The page is captured by value, since the server calls this long after ServePage has
    // returned.
    server.Get("/page", [page](const auto&, auto& response) { response.set_content(page, "application/x-bytes"); });
}

}  // namespace

TEST(HttpRequest, GivesStatusAndBytesUpToItsLimit) {
    // The length is given because the text has a zero in it, at which it would otherwise end.
    const std::string page("a\0b\xff", 4);
    httplib::Server server;
    ServePage(server, page);
    const WebServer web(server);

    // The limit equals the page's size, so it is inclusive: 4 bytes pass at 4 and fail at 3 below.
    // The query doesn't keep the server from finding /page.
    const HttpResponse whole = HttpGet(web.Url("/page?time=1.5"), 4);
    EXPECT_TRUE(whole.IsOK());
    EXPECT_EQ(whole.data, page);

    const HttpResponse missing = HttpGet(web.Url("/other"));
    // The server did answer, so the transfer has no error, yet IsOK is false because of the 404.
    EXPECT_EQ(missing.error, "");
    EXPECT_EQ(missing.responseCode, 404);
    EXPECT_FALSE(missing.IsOK());

    const HttpResponse tooLong = HttpGet(web.Url("/page"), 3);
    EXPECT_THAT(tooLong.error, HasSubstr("longer than 3 bytes"));
    EXPECT_FALSE(tooLong.IsOK());
}

TEST(HttpRequest, FailsForABrokenAnswerARedirectToHttpAndOtherSchemes) {
    httplib::Server server;
    ServePage(server, "text");
    server.Get("/moved", [](const auto&, auto& response) { response.set_redirect("/page"); });
    server.Get("/cut", [](const auto&, auto& response) {
        // Promises 10 bytes, sends 3 and breaks off by returning false. The response must then
        // have an error and no data, so that nobody takes the 3 bytes for the whole.
        response.set_content_provider(10, "application/x-bytes", [](size_t, size_t, httplib::DataSink& sink) {
            sink.write("abc", 3);
            return false;
        });
    });
    const WebServer web(server);

    for (const std::string& url :
         {web.Url("/cut"), web.Url("/moved"), std::string("file:///dev/null"), std::string()}) {
        const HttpResponse response = HttpGet(url);
        EXPECT_NE(response.error, "") << url;
        EXPECT_EQ(response.data, "") << url;
    }
}

TEST(HttpRequest, RefusesACertificateThatNobodyVouchesFor) {
    const std::unique_ptr<EVP_PKEY, void (*)(EVP_PKEY*)> key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    const std::unique_ptr<X509, void (*)(X509*)> certificate(X509_new(), X509_free);
    X509_NAME* name = X509_get_subject_name(certificate.get());
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("127.0.0.1"), -1, -1,
                               0);
    // The issuer is the subject itself, and the same key signs below, which makes it self-signed.
    // Its validity runs from an hour ago to an hour ahead, so the date can't be the reason for a
    // refusal.
    X509_set_issuer_name(certificate.get(), name);
    X509_gmtime_adj(X509_getm_notBefore(certificate.get()), -3600);
    X509_gmtime_adj(X509_getm_notAfter(certificate.get()), 3600);
    X509_set_pubkey(certificate.get(), key.get());
    X509_sign(certificate.get(), key.get(), EVP_sha256());
    httplib::SSLServer server(certificate.get(), key.get());
    ServePage(server, "text");
    const WebServer web(server);

    // The text of the error is compared, because a server that can't be reached would give an
    // error as well.
    EXPECT_THAT(HttpGet(web.Url("/page", "https")).error, HasSubstr("self-signed certificate"));
}

TEST(HttpRequest, TellsItsProgressAndCanBeCancelled) {
    // Declared before the server, so it outlives the handler that waits on it.
    std::promise<void> cancelled;
    httplib::Server server;
    server.Get("/slow", [&](const auto&, auto& response) {
        response.set_content_provider(10, "application/x-bytes", [&](size_t, size_t, httplib::DataSink& sink) {
            sink.write("abc", 3);
            // The handler stays here after 3 of 10 bytes, so the request can't end by itself. A
            // promise gives out its future only once. That suffices, since returning false ends
            // the answer.
            cancelled.get_future().wait();
            return false;
        });
    });
    const WebServer web(server);

    HttpRequest request(web.Url("/slow"), 1000);
    EXPECT_TRUE(Eventually([&] { return request.DownloadedBytes() == 3; }));
    EXPECT_FALSE(request.IsDone());
    // Cancel has to come before set_value. The other way round, the broken answer could end the
    // request first with a different error. Without set_value the handler would wait for ever.
    request.Cancel();
    cancelled.set_value();
    EXPECT_THAT(request.Response().error, HasSubstr("cancelled"));
}
