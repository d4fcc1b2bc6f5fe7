#pragma once

// One GET over http or https, which runs on a thread of its own from its construction on. A task awaits it:
//
//     HttpRequest request(url, maxBytes);
//     co_await Until{[&] { return request.IsDone(); }};
//     if (request.Response().IsOK()) ...
//
// Certificates are checked against the system's, and a redirect is followed only to https. A request has no time limit
// as a whole, but fails when the server stays silent for a minute.

#include <cstddef>
#include <cstdint>
#include <memory>
#include <string>

namespace VoBase {

struct HttpResponse {
    bool IsOK() const { return error.empty() && responseCode == 200; }

    std::string error;         // why the transfer failed; empty if a whole answer came, whatever its status
    int32_t responseCode = 0;  // the status; 0 if none came
    std::string data;          // the body; empty after an error
};

class HttpRequest {
public:
    // A body of more than maxBytes is an error.
    HttpRequest(const std::string& url, size_t maxBytes);
    ~HttpRequest();  // cancels the request
    HttpRequest(const HttpRequest&) = delete;
    HttpRequest& operator=(const HttpRequest&) = delete;

    void Cancel();  // a request that is not done yet ends now, with an error

    bool IsDone() const;
    uint64_t DownloadedBytes() const;  // so far
    HttpResponse& Response();          // throws std::logic_error until the request is done

private:
    class Transfer;

    std::unique_ptr<Transfer> m_transfer;
};

}  // namespace VoBase
