#pragma once

#include "backend/Content.h"

#include <functional>
#include <memory>

namespace backend {

/// Answers over HTTP: services by POST or GET, files by GET.
class Server {
public:
    /// See Services::answer(). When it throws, the game takes it for a broken connection.
    using Answer = std::function<std::string(
        std::string_view path, const std::string& form, const std::string& address, const std::string& client)>;

    /// Port 0 takes a free one. Throws when the address cannot be had.
    Server(Answer answer, const Content& content, const std::string& host, int port);
    ~Server();

    int port() const;
    /// Until stop(), which may be called on another thread. What is being answered then is finished.
    void run();
    void stop();

private:
    struct Http;
    std::unique_ptr<Http> _http;
};

} // namespace backend
