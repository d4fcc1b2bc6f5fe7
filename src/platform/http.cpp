/*
 * Downloads a URL on a thread of its own. The constructor configures a curl handle and starts the
 * thread, where Run lets Perform drive the transfer, stores the outcome in mResponse and sets
 * mIsDone last. Meanwhile OnBytes collects the answer, and the owner may ask IsDone and
 * DownloadedBytes. Cancel sets a flag, wakes the thread and joins it, and the destructor does the
 * same, so no thread outlives its request.
 */
#include "platform/http.h"

#include <curl/curl.h>

#include <array>
#include <atomic>
#include <cstdlib>
#include <new>
#include <stdexcept>
#include <thread>
#include <utility>

namespace VoBase {

namespace {

// Limits connecting, and any stretch with less than 1 byte a second. The whole transfer has no
// limit, so a slow download may take hours.
constexpr long httpSilenceSeconds = 60;
constexpr long mostRedirects = 10;

CURLM* NewCurlMulti() {
    // A static local is initialised once even when several threads make their first request
    // together, and it keeps the result for later calls.
    static const CURLcode started = curl_global_init(CURL_GLOBAL_DEFAULT);
    return started == CURLE_OK ? curl_multi_init() : nullptr;
}

// A proxy can't reach servers on this machine.
std::string HostsWithoutProxy() {
    const char* chosen = std::getenv("no_proxy");
    if (!chosen) chosen = std::getenv("NO_PROXY");
    const std::string hosts = chosen ? chosen : "";
    // CURLOPT_NOPROXY replaces the environment variable, so the user's hosts are added here. A
    // lone * means every host and would lose that meaning inside a list.
    return hosts == "*" ? hosts : "localhost,127.0.0.1,::1," + hosts;
}

}  // namespace

// The transfer runs in a multi handle, because only that can be woken to cancel it. mResponse belongs to the thread
// until mIsDone is set.
class HttpRequest::Transfer {
public:
    Transfer(const std::string& url, size_t maxBytes) : m_maxBytes(maxBytes) {
        if (!m_multi || !m_easy) throw std::bad_alloc();
        Configure(url);
        m_thread = std::thread([this] { Run(); });
    }

    void Cancel() {
        if (!m_thread.joinable()) return;
        m_isCancelled = true;
        curl_multi_wakeup(m_multi.get());
        m_thread.join();
    }

    std::atomic<bool> mIsDone = false;
    std::atomic<size_t> mDownloadedBytes = 0;
    HttpResponse mResponse;

private:
    // An option that curl refuses leaves its error in mResponse, and Run then transfers nothing.
    // Redirects lead only to https, even from an http address.
    void Configure(const std::string& url) {
        const auto set = [this](CURLoption option, auto value) {
            const CURLcode result = curl_easy_setopt(m_easy.get(), option, value);
            if (result != CURLE_OK) mResponse.error = curl_easy_strerror(result);
        };
        set(CURLOPT_URL, url.c_str());
        set(CURLOPT_PROTOCOLS_STR, "http,https");
        set(CURLOPT_NOPROXY, HostsWithoutProxy().c_str());
        set(CURLOPT_SSL_VERIFYPEER, 1L);
        set(CURLOPT_SSL_VERIFYHOST, 2L);
        set(CURLOPT_FOLLOWLOCATION, 1L);
        set(CURLOPT_MAXREDIRS, mostRedirects);
        set(CURLOPT_REDIR_PROTOCOLS_STR, "https");
        set(CURLOPT_CONNECTTIMEOUT, httpSilenceSeconds);
        set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        set(CURLOPT_LOW_SPEED_TIME, httpSilenceSeconds);
        set(CURLOPT_NOSIGNAL, 1L);
        set(CURLOPT_QUICK_EXIT, 1L);  // Cancel doesn't wait for a name to be resolved
        set(CURLOPT_ERRORBUFFER, m_errorText.data());
        set(CURLOPT_WRITEFUNCTION, &OnBytes);
        set(CURLOPT_WRITEDATA, this);
    }

    // Returning less than `count` ends the transfer.
    static size_t OnBytes(char* bytes, size_t, size_t count, void* transfer) {
        Transfer& self = *static_cast<Transfer*>(transfer);
        std::string& data = self.mResponse.data;
        // data never exceeds m_maxBytes, so the subtraction can't wrap. With a limit of 100 and 90
        // bytes held, 10 more fit and 11 end the transfer.
        if (count > self.m_maxBytes - data.size()) {
            self.mResponse.error = "The answer is longer than " + std::to_string(self.m_maxBytes) + " bytes";
            return 0;
        }
        // An exception must not pass through curl's C code.
        try {
            data.append(bytes, count);
        } catch (const std::bad_alloc&) {
            return 0;
        }
        self.mDownloadedBytes = data.size();
        return count;
    }

    void Run() {
        if (mResponse.error.empty()) {
            std::string error = Perform();
            // OnBytes may already have set a more exact error than curl's, and that one stays.
            if (mResponse.error.empty()) mResponse.error = std::move(error);
        }
        long status = 0;
        curl_easy_getinfo(m_easy.get(), CURLINFO_RESPONSE_CODE, &status);
        mResponse.responseCode = static_cast<int32_t>(status);
        // A status such as 404 is no error here: its text stays in data.
        if (!mResponse.error.empty()) mResponse.data.clear();
        curl_multi_remove_handle(m_multi.get(), m_easy.get());
        mIsDone = true;
    }

    // Returns the error, or the empty text.
    std::string Perform() {
        CURLMcode result = curl_multi_add_handle(m_multi.get(), m_easy.get());
        while (result == CURLM_OK && !m_isCancelled) {
            int count = 0;
            result = curl_multi_perform(m_multi.get(), &count);
            if (const CURLMsg* end = curl_multi_info_read(m_multi.get(), &count)) return ErrorText(end->data.result);
            // A wakeup sent before this call makes it return at once, so a Cancel just after the
            // loop's check isn't slept through.
            if (result == CURLM_OK) result = curl_multi_poll(m_multi.get(), nullptr, 0, 1000, nullptr);
        }
        return result == CURLM_OK ? "The request was cancelled" : curl_multi_strerror(result);
    }

    std::string ErrorText(CURLcode result) const {
        if (result == CURLE_OK) return {};
        return m_errorText[0] ? m_errorText.data() : curl_easy_strerror(result);
    }

    size_t m_maxBytes;
    std::array<char, CURL_ERROR_SIZE> m_errorText{};
    // Declared before m_easy, so curl_global_init runs before curl_easy_init.
    std::unique_ptr<CURLM, CURLMcode (*)(CURLM*)> m_multi{NewCurlMulti(), curl_multi_cleanup};
    std::unique_ptr<CURL, void (*)(CURL*)> m_easy{curl_easy_init(), curl_easy_cleanup};
    std::atomic<bool> m_isCancelled = false;
    std::thread m_thread;
};

HttpRequest::HttpRequest(const std::string& url, size_t maxBytes)
    : m_transfer(std::make_unique<Transfer>(url, maxBytes)) {}

HttpRequest::~HttpRequest() {
    Cancel();
}

void HttpRequest::Cancel() {
    m_transfer->Cancel();
}

bool HttpRequest::IsDone() const {
    return m_transfer->mIsDone;
}

uint64_t HttpRequest::DownloadedBytes() const {
    return m_transfer->mDownloadedBytes;
}

HttpResponse& HttpRequest::Response() {
    if (!IsDone()) throw std::logic_error("HttpRequest::Response the request is not done");
    return m_transfer->mResponse;
}

}  // namespace VoBase
