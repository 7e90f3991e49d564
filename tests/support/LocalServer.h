#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace device {

/// A real web server on this machine, on a free port, that answers as told. It ends with this object.
class LocalServer {
public:
    struct Request {
        std::string method, path, query, body;
        std::map<std::string, std::string> headers; ///< Keys in lower case.
    };
    struct Reply {
        std::string body = {};
        int status = 200;
        std::string contentType = "text/plain";
        double delaySeconds = 0;      ///< Before the first byte.
        std::size_t missingBytes = 0; ///< The connection breaks so long before the end.
        std::string redirectTo = {};
    };

    LocalServer();
    ~LocalServer();

    /// "http://127.0.0.1:12345" and the path.
    std::string url(const std::string& path = "") const;

    /// Always the same answer. Paths without any give status 404.
    void answer(const std::string& path, Reply reply);
    /// The answers in their order; the last one stays.
    void answerInTurn(const std::string& path, std::vector<Reply> replies);
    /// Runs on the server's own threads: it may touch nothing but what it was given.
    void answer(const std::string& path, std::function<Reply(const Request&)> handler);

    /// All that came so far, in order.
    std::vector<Request> requests() const;
    /// The most that were being answered at the same time.
    int mostAtOnce() const;

private:
    struct Server;
    std::unique_ptr<Server> _server;
};

} // namespace device
