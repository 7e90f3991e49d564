#include "tests/support/LocalServer.h"

// The library was built with these, and its classes differ by them.
#define CPPHTTPLIB_OPENSSL_SUPPORT
#define CPPHTTPLIB_ZLIB_SUPPORT
#define CPPHTTPLIB_BROTLI_SUPPORT
#include <httplib.h>

#include <atomic>
#include <mutex>
#include <thread>

namespace device {

struct LocalServer::Server {
    Server()
    {
        http.new_task_queue = [] { return new httplib::ThreadPool(32); };
        http.set_keep_alive_max_count(1); // An idle connection would hold up the end for seconds.
        auto handle = [this](const httplib::Request& request, httplib::Response& response) { take(request, response); };
        http.Get(".*", handle);
        http.Post(".*", handle);
        port = http.bind_to_any_port("127.0.0.1");
        thread = std::thread([this] { http.listen_after_bind(); });
        while (!http.is_running())
            std::this_thread::yield();
    }
    ~Server()
    {
        isEnding = true;
        http.stop();
        thread.join();
    }

    void take(const httplib::Request& incoming, httplib::Response& response)
    {
        Request request{incoming.method, incoming.path, {}, incoming.body, {}};
        if (const std::size_t mark = incoming.target.find('?'); mark != incoming.target.npos)
            request.query = incoming.target.substr(mark + 1);
        for (const auto& [name, value] : incoming.headers) {
            std::string key = name;
            std::transform(
                key.begin(), key.end(), key.begin(), [](char c) { return static_cast<char>(std::tolower(c)); });
            request.headers[key] = value;
        }
        std::function<Reply(const Request&)> handler;
        {
            const std::lock_guard lock(mutex);
            requests.push_back(request);
            mostAtOnce = std::max(mostAtOnce, ++runningCount);
            handler = handlers.contains(request.path) ? handlers[request.path] : [](const Request&) {
                return Reply{.body = "There is nothing here.", .status = 404};
            };
        }
        const Reply reply = handler(request);
        const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(reply.delaySeconds);
        while (std::chrono::steady_clock::now() < end && !isEnding)
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        send(reply, response);
        const std::lock_guard lock(mutex);
        --runningCount;
    }

    static void send(const Reply& reply, httplib::Response& response)
    {
        response.status = reply.status;
        if (!reply.redirectTo.empty()) {
            response.set_redirect(reply.redirectTo);
            return;
        }
        if (reply.missingBytes == 0) {
            response.set_content(reply.body, reply.contentType);
            return;
        }
        const std::string part =
            reply.body.substr(0, reply.body.size() - std::min(reply.missingBytes, reply.body.size()));
        response.set_content_provider(
            reply.body.size(), reply.contentType, [part](std::size_t offset, std::size_t, httplib::DataSink& sink) {
                if (offset == 0 && !part.empty())
                    return sink.write(part.data(), part.size());
                return false; // Breaks the connection.
            });
    }

    httplib::Server http;
    int port = 0;
    std::thread thread;
    std::atomic<bool> isEnding = false;

    std::mutex mutex;
    std::map<std::string, std::function<Reply(const Request&)>> handlers;
    std::vector<Request> requests;
    int runningCount = 0;
    int mostAtOnce = 0;
};

LocalServer::LocalServer() : _server(std::make_unique<Server>()) {}
LocalServer::~LocalServer() = default;

std::string LocalServer::url(const std::string& path) const
{
    return "http://127.0.0.1:" + std::to_string(_server->port) + path;
}

void LocalServer::answer(const std::string& path, Reply reply)
{
    answer(path, [reply = std::move(reply)](const Request&) { return reply; });
}

void LocalServer::answerInTurn(const std::string& path, std::vector<Reply> replies)
{
    auto next = std::make_shared<std::atomic<std::size_t>>(0);
    answer(path, [replies = std::move(replies), next](const Request&) {
        return replies[std::min((*next)++, replies.size() - 1)];
    });
}

void LocalServer::answer(const std::string& path, std::function<Reply(const Request&)> handler)
{
    const std::lock_guard lock(_server->mutex);
    _server->handlers[path] = std::move(handler);
}

std::vector<LocalServer::Request> LocalServer::requests() const
{
    const std::lock_guard lock(_server->mutex);
    return _server->requests;
}

int LocalServer::mostAtOnce() const
{
    const std::lock_guard lock(_server->mutex);
    return _server->mostAtOnce;
}

} // namespace device
