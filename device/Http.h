#pragma once

#include "device/Signal.h"

#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace device {

using namespace base;

/// Requests that share one run so many at a time; the others wait.
struct HttpLimit {
    explicit HttpLimit(int most) : mostAtOnce(std::max(most, 1)) {}

    const int mostAtOnce;
    int running = 0; ///< Belongs to the transfer thread.
};

struct HttpRequest {
    std::string url;
    std::string method = "GET";
    std::string body = {};
    std::string contentType = "application/x-www-form-urlencoded"; ///< Of the body.
    std::vector<std::pair<std::string, std::string>> headers = {};
    double connectSeconds = 15; ///< Until the connection stands.
    double silenceSeconds = 30; ///< Without any data from the server.
    double totalSeconds = 0;    ///< For the whole request; 0 for no limit.
    std::size_t maxBytes = std::size_t(1) << 28;
    std::shared_ptr<HttpLimit> limit = {};
};

struct HttpReply {
    enum class Outcome {
        complete,
        failed,  ///< No connection, a broken transfer, a status other than 2xx.
        refused, ///< The server's certificate is not to be trusted.
    };
    Outcome outcome = Outcome::failed;
    int status = 0; ///< 0 when the server never answered.
    std::string body;
    std::vector<std::pair<std::string, std::string>> headers;
    std::string error; ///< What went wrong, with the address.

    bool isComplete() const { return outcome == Outcome::complete; }
    /// header("Content-Length"); letter case does not matter. Empty when it was not sent.
    std::string_view header(std::string_view name) const;
};

/// For programs without a main loop: returns when the request has ended. May be called on any thread.
/// `silenceSeconds` and `limit` do not count.
HttpReply sendAndWait(HttpRequest request);

/// A request on its way. dispose() cancels it; then nothing is reported.
class HttpTransfer : public Object {
public:
    double receivedBytes = 0;
    double expectedBytes = 0; ///< 0 while the server has not said.
    Signal<> progressed;

protected:
    void onDispose() override;

private:
    friend class HttpClient;

    Callback<void(HttpReply&)> _onEnd;
    std::shared_ptr<struct HttpJob> _job;
};

/// Sends any number of requests at a time. Each ends exactly once, in a poll(), unless it is cancelled. The
/// callback may move the body out of the reply.
class HttpClient : public Object {
public:
    HttpClient();
    ~HttpClient() override;

    ///     own(http->send({.url = address}, method<&Request::onReply>(this)));
    virtual Ref<HttpTransfer> send(HttpRequest request, Callback<void(HttpReply&)> onEnd);
    /// Hands out what has ended.
    virtual void poll();

protected:
    void onDispose() override;

private:
    struct Worker;

    std::unique_ptr<Worker> _worker; // Made for the first request.
    std::vector<Ref<HttpTransfer>> _transfers;
};

} // namespace device
