#include "backend/Server.h"

#include "base/Error.h"
#include "device/Crypto.h"

// The library was built with these, and its classes differ by them.
#define CPPHTTPLIB_OPENSSL_SUPPORT
#define CPPHTTPLIB_ZLIB_SUPPORT
#define CPPHTTPLIB_BROTLI_SUPPORT
#include <httplib.h>

#include <algorithm>
#include <chrono>
#include <filesystem>
#include <fstream>
#include <optional>
#include <thread>

namespace backend {

namespace {

/// After unpacking. The largest form is a save: some 160 KB for the farm of a player who has everything.
constexpr std::size_t maxFormBytes = std::size_t(512) << 10;
/// Unlike ".*" it matches line breaks. The library reads the body of an unmatched request itself, without a limit.
constexpr const char* anyPath = R"([\s\S]*)";

/// As it is: the library would compress texts, which takes far longer than sending them within one machine.
void send(httplib::Response& response, std::string body)
{
    const std::size_t size = body.size();
    response.set_content_provider(size, "application/json",
        [body = std::move(body)](std::size_t start, std::size_t length, httplib::DataSink& sink) {
            return sink.write(body.data() + start, length);
        });
}

/// Reads it while it is sent: many who ask for pictures and take none would fill the memory.
void sendFile(httplib::Response& response, const std::string& path)
{
    const auto file = std::make_shared<std::ifstream>(path, std::ios::binary);
    response.set_content_provider(std::filesystem::file_size(path), "application/octet-stream",
        [file](std::size_t, std::size_t length, httplib::DataSink& sink) {
            char piece[32 << 10];
            file->read(piece, static_cast<std::streamsize>(std::min(length, sizeof piece)));
            return file->gcount() > 0 && sink.write(piece, static_cast<std::size_t>(file->gcount()));
        });
}

/// Runs before anything of a request's body is read.
httplib::Server::HandlerResponse screen(const httplib::Request& request, httplib::Response& response)
{
    httplib::Request& changed = const_cast<httplib::Request&>(request);
    // Every reply goes out whole. The library would pass any range on to send(), also one beyond the reply's end.
    changed.ranges.clear();
    // Every body is read as it is. The library would take forms in parts apart, and need ten seconds for 8 KB.
    changed.headers.erase("Content-Type");
    if (request.method == "GET" || request.method == "POST")
        return httplib::Server::HandlerResponse::Unhandled;
    response.status = 405;
    return httplib::Server::HandlerResponse::Handled;
}

/// Returns nothing if the body is cut off or too long. The library's own limit misses chunked and packed bodies.
std::optional<std::string> readForm(const httplib::ContentReader& readBody)
{
    std::string form;
    const bool isWhole = readBody([&](const char* bytes, std::size_t count) {
        if (count > maxFormBytes - form.size())
            return false;
        form.append(bytes, count);
        return true;
    });
    return isWhole ? std::optional(std::move(form)) : std::nullopt;
}

/// The address under which the game has found this backend, also through a proxy that adds TLS.
std::string addressIn(const httplib::Request& request)
{
    const bool isSecure = request.get_header_value("X-Forwarded-Proto") == "https";
    return (isSecure ? "https://" : "http://") + request.get_header_value("Host") + "/";
}

/// What all addresses of a household have in common: the whole of an IPv4 address, and half of an IPv6 one. Empty for
/// this machine. Some proxies write a port behind the address.
std::string networkOf(std::string_view address)
{
    if (address.starts_with('['))
        address = address.substr(1, address.find(']') - 1);
    else if (std::ranges::count(address, ':') == 1)
        address = address.substr(0, address.find(':'));
    std::string network(address.substr(0, address.find('%')));
    in6_addr parts;
    if (::inet_pton(AF_INET6, network.c_str(), &parts) == 1) {
        if (IN6_IS_ADDR_LOOPBACK(&parts))
            return "";
        char text[INET6_ADDRSTRLEN];
        const bool isOld = IN6_IS_ADDR_V4MAPPED(&parts);
        if (!isOld)
            std::fill_n(parts.s6_addr + 8, 8, 0);
        network = isOld ? ::inet_ntop(AF_INET, parts.s6_addr + 12, text, sizeof text)
                        : ::inet_ntop(AF_INET6, &parts, text, sizeof text);
    }
    return network.starts_with("127.") ? "" : network;
}

/// The network address of who asks, or empty for this machine.
std::string clientIn(const httplib::Request& request)
{
    const std::string client = networkOf(request.remote_addr);
    if (!client.empty() && request.remote_addr != request.local_addr)
        return client; // Whatever else it says: it could name a new address each time.
    // A proxy on this machine adds its client behind those that it was told.
    constexpr const char* header = "X-Forwarded-For";
    if (request.get_header_value_count(header) > 1)
        return "several lines"; // Some may be the client's own, and the library keeps them in no certain order.
    const std::string clients = request.get_header_value(header);
    return networkOf(std::string_view(clients).substr(clients.find_last_of(", ") + 1));
}

void listenAlone(socket_t socket)
{
    // Restarts get their port back at once, but two backends never share one.
    const int yes = 1;
    setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
}

} // namespace

struct Server::Http {
    Http(Answer a, const Content& c) : answerTo(std::move(a)), content(c)
    {
        server.new_task_queue = [] { return new httplib::ThreadPool(256); };
        server.set_keep_alive_max_count(1); // An idle connection would keep a thread from its work.
        server.set_tcp_nodelay(true);
        server.set_payload_max_length(maxFormBytes);
        server.set_socket_options([this](socket_t opened) {
            listenAlone(opened);
            socket = opened;
        });
        server.set_pre_routing_handler(screen);
        server.Post(anyPath,
            [this](
                const httplib::Request& request, httplib::Response& response, const httplib::ContentReader& readBody) {
                if (const std::optional<std::string> form = readForm(readBody))
                    answer(request, *form, response);
                else
                    response.status = 413;
            });
        server.Get("/assets/.*", [this](const httplib::Request& request, httplib::Response& response) {
            try {
                sendFile(response, content.assetFile(request.path.substr(1)));
            } catch (const std::exception&) {
                response.status = 404;
            }
        });
        server.Get(".*", [this](const httplib::Request& request, httplib::Response& response) {
            const std::size_t mark = request.target.find('?');
            answer(request, mark == request.target.npos ? "" : request.target.substr(mark + 1), response);
        });
    }

    void answer(const httplib::Request& request, const std::string& form, httplib::Response& response)
    {
        const std::string client = clientIn(request);
        std::string reply = answerTo(request.path.substr(1), form, addressIn(request), client);
        if (!client.empty() && request.get_header_value("Accept-Encoding").find("gzip") != std::string::npos) {
            response.set_header("Content-Encoding", "gzip");
            reply = device::gzip(reply);
        }
        send(response, std::move(reply));
    }

    Answer answerTo;
    const Content& content;
    httplib::Server server;
    socket_t socket = INVALID_SOCKET;
    int port = 0;
};

Server::Server(Answer answer, const Content& content, const std::string& host, int port)
    : _http(std::make_unique<Http>(std::move(answer), content))
{
    httplib::Server& server = _http->server;
    _http->port = port == 0 ? server.bind_to_any_port(host) : server.bind_to_port(host, port) ? port : -1;
    if (_http->port <= 0) {
        const bool isOwnAddress = httplib::Server().bind_to_any_port(host) > 0;
        throw base::Error("Cannot listen at ", host, ":", port,
            isOwnAddress ? ". Is this port taken, or below 1024?" : ": this machine does not have that address.");
    }
    // The library lets five connections wait. Each further one would try again after a whole second.
    ::listen(_http->socket, SOMAXCONN);
}

Server::~Server() = default;

int Server::port() const
{
    return _http->port;
}

void Server::run()
{
    if (!_http->server.listen_after_bind())
        throw base::Error("The connection to the network has broken.");
}

void Server::stop()
{
    while (!_http->server.is_running()) // It would not notice while it is still starting.
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    _http->server.stop();
}

} // namespace backend
