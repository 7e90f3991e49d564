#pragma once

#include "backend/Services.h"

#include <memory>

namespace backend {

/// Answers over HTTP: services by POST or GET, files by GET.
class Server {
public:
    /// Port 0 takes a free one. Throws when the address cannot be had.
    Server(Services& services, const Content& content, const std::string& host, int port);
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
