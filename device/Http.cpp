#include "device/Http.h"

#include "base/Error.h"

#include <atomic>
#include <chrono>
#include <csignal>
#include <curl/curl.h>
#include <mutex>
#include <thread>

namespace device {

using SteadyClock = std::chrono::steady_clock;

/// One request as the transfer thread sees it. The game's thread reads `reply` only after the job has ended.
struct HttpJob {
    explicit HttpJob(HttpRequest r) : request(std::move(r)) {}
    ~HttpJob()
    {
        curl_easy_cleanup(handle);
        curl_slist_free_all(headers);
    }
    HttpJob(const HttpJob&) = delete;

    HttpRequest request;
    HttpReply reply;
    std::atomic<bool> isCancelled = false;
    std::atomic<double> receivedBytes = 0;
    std::atomic<double> expectedBytes = 0;

    // The transfer thread's own.
    CURL* handle = nullptr;
    curl_slist* headers = nullptr;
    char errorText[CURL_ERROR_SIZE] = "";
    bool isConnected = false;
    bool isTooLong = false;
    curl_off_t movedBytes = 0;
    SteadyClock::time_point lastSign = SteadyClock::now();

    bool isSilentTooLong() const
    {
        return isConnected && SteadyClock::now() - lastSign > std::chrono::duration<double>(request.silenceSeconds);
    }
};

namespace {

/// For a reply with a stated length, which may be wrong.
constexpr curl_off_t mostReservedBytes = 4 << 20;

bool equalsIgnoringCase(std::string_view a, std::string_view b)
{
    auto lower = [](char c) { return c >= 'A' && c <= 'Z' ? c + 32 : c; };
    return std::equal(a.begin(), a.end(), b.begin(), b.end(), [&](char x, char y) { return lower(x) == lower(y); });
}

std::size_t onBody(char* bytes, std::size_t, std::size_t count, void* data)
{
    auto& job = *static_cast<HttpJob*>(data);
    if (job.reply.body.size() + count > job.request.maxBytes) {
        job.isTooLong = true;
        return 0;
    }
    if (curl_off_t announced = 0; job.reply.body.empty()) {
        curl_easy_getinfo(job.handle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &announced);
        job.reply.body.reserve(static_cast<std::size_t>(std::clamp<curl_off_t>(announced, 0, mostReservedBytes)));
    }
    job.reply.body.append(bytes, count);
    return count;
}

std::size_t onHeader(char* bytes, std::size_t, std::size_t count, void* data)
{
    auto& headers = static_cast<HttpJob*>(data)->reply.headers;
    std::string_view line(bytes, count);
    if (line.starts_with("HTTP/"))
        headers.clear(); // The reply after a redirection.
    const std::size_t colon = line.find(':');
    if (colon == line.npos)
        return count;
    auto trim = [](std::string_view text) {
        const std::size_t begin = text.find_first_not_of(" \t\r\n"), end = text.find_last_not_of(" \t\r\n");
        return std::string(begin == text.npos ? std::string_view() : text.substr(begin, end - begin + 1));
    };
    headers.emplace_back(trim(line.substr(0, colon)), trim(line.substr(colon + 1)));
    return count;
}

int onConnected(void* data, char*, char*, int, int)
{
    auto& job = *static_cast<HttpJob*>(data);
    job.isConnected = true;
    job.lastSign = SteadyClock::now();
    return CURL_PREREQFUNC_OK;
}

int onProgress(void* data, curl_off_t expected, curl_off_t received, curl_off_t, curl_off_t sent)
{
    auto& job = *static_cast<HttpJob*>(data);
    if (received + sent != job.movedBytes) {
        job.movedBytes = received + sent;
        job.lastSign = SteadyClock::now();
    }
    job.expectedBytes = static_cast<double>(expected);
    job.receivedBytes = static_cast<double>(received);
    return job.isCancelled;
}

long toMillis(double seconds)
{
    return static_cast<long>(seconds * 1000);
}

void startCurl()
{
    static const CURLcode isReady = curl_global_init(CURL_GLOBAL_DEFAULT);
    if (isReady != CURLE_OK)
        throw Error("Nothing can be transferred: ", curl_easy_strerror(isReady), ".");
}

void prepare(HttpJob& job)
{
    const HttpRequest& request = job.request;
    CURL* handle = job.handle = curl_easy_init();
    curl_easy_setopt(handle, CURLOPT_URL, request.url.c_str());
    if (request.url.starts_with("http://127.0.0.1") || request.url.starts_with("http://localhost"))
        curl_easy_setopt(handle, CURLOPT_PROXY, ""); // Else a proxy of the system's is asked for this very machine.
#if LIBCURL_VERSION_NUM >= 0x075500
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
#else
    curl_easy_setopt(handle, CURLOPT_PROTOCOLS, CURLPROTO_HTTP | CURLPROTO_HTTPS);
    curl_easy_setopt(handle, CURLOPT_REDIR_PROTOCOLS, CURLPROTO_HTTP | CURLPROTO_HTTPS);
#endif
#if LIBCURL_VERSION_NUM >= 0x075700
    curl_easy_setopt(handle, CURLOPT_QUICK_EXIT, 1L); // Ending does not wait for a name server that never answers.
#endif
    curl_easy_setopt(handle, CURLOPT_NOSIGNAL, 1L);
    // No server may have a form sent on: it holds keys, and the address may be one in the player's own network.
    curl_easy_setopt(handle, CURLOPT_FOLLOWLOCATION, request.method == "GET" ? 1L : 0L);
    curl_easy_setopt(handle, CURLOPT_MAXREDIRS, 10L);
    curl_easy_setopt(handle, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(handle, CURLOPT_CONNECTTIMEOUT_MS, toMillis(request.connectSeconds));
    curl_easy_setopt(handle, CURLOPT_TIMEOUT_MS, toMillis(request.totalSeconds));
    curl_easy_setopt(handle, CURLOPT_ERRORBUFFER, job.errorText);

    for (const auto& [name, value] : request.headers)
        job.headers = curl_slist_append(job.headers, (name + ": " + value).c_str());
    if (request.method != "GET") {
        job.headers = curl_slist_append(job.headers, ("Content-Type: " + request.contentType).c_str());
        job.headers = curl_slist_append(job.headers, "Expect:"); // Else long bodies wait a second for a go-ahead.
        curl_easy_setopt(handle, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
        curl_easy_setopt(handle, CURLOPT_POSTFIELDS, request.body.data());
        if (request.method != "POST")
            curl_easy_setopt(handle, CURLOPT_CUSTOMREQUEST, request.method.c_str());
    }
    curl_easy_setopt(handle, CURLOPT_HTTPHEADER, job.headers);

    curl_easy_setopt(handle, CURLOPT_PRIVATE, &job);
    curl_easy_setopt(handle, CURLOPT_WRITEFUNCTION, onBody);
    curl_easy_setopt(handle, CURLOPT_WRITEDATA, &job);
    curl_easy_setopt(handle, CURLOPT_HEADERFUNCTION, onHeader);
    curl_easy_setopt(handle, CURLOPT_HEADERDATA, &job);
    curl_easy_setopt(handle, CURLOPT_PREREQFUNCTION, onConnected);
    curl_easy_setopt(handle, CURLOPT_PREREQDATA, &job);
    curl_easy_setopt(handle, CURLOPT_NOPROGRESS, 0L);
    curl_easy_setopt(handle, CURLOPT_XFERINFOFUNCTION, onProgress);
    curl_easy_setopt(handle, CURLOPT_XFERINFODATA, &job);
}

void conclude(HttpJob& job, CURLcode code)
{
    long status = 0;
    curl_easy_getinfo(job.handle, CURLINFO_RESPONSE_CODE, &status);
    job.reply.status = static_cast<int>(status);
    if (code == CURLE_OK && status >= 200 && status < 300) {
        job.reply.outcome = HttpReply::Outcome::complete;
        return;
    }
    const bool isRefused = code == CURLE_PEER_FAILED_VERIFICATION || code == CURLE_SSL_ISSUER_ERROR
        || code == CURLE_SSL_INVALIDCERTSTATUS || code == CURLE_SSL_PINNEDPUBKEYNOTMATCH;
    job.reply.outcome = isRefused ? HttpReply::Outcome::refused : HttpReply::Outcome::failed;

    std::string reason = *job.errorText ? job.errorText : curl_easy_strerror(code);
    if (job.isTooLong)
        reason = base::concat({"more than ", job.request.maxBytes, " bytes"});
    else if (code == CURLE_OK)
        reason = base::concat({"status ", job.reply.status});
    const std::string address = job.request.url.substr(0, job.request.url.find('?')); // Queries hold keys.
    job.reply.error = base::concat({job.request.method, " ", address, ": ", reason});
}

} // namespace

HttpReply sendAndWait(HttpRequest request)
{
    startCurl();
    HttpJob job(std::move(request));
    prepare(job);
    conclude(job, curl_easy_perform(job.handle));
    return std::move(job.reply);
}

/// The transfer thread.
struct HttpClient::Worker {
    Worker() : multi(curl_multi_init()), thread([this] { run(); }) {}
    ~Worker()
    {
        isEnding = true;
        curl_multi_wakeup(multi);
        thread.join();
        curl_multi_cleanup(multi);
    }

    void run()
    {
        sigset_t brokenPipe; // A server that hangs up may not end the game.
        sigemptyset(&brokenPipe);
        sigaddset(&brokenPipe, SIGPIPE);
        pthread_sigmask(SIG_BLOCK, &brokenPipe, nullptr);

        while (!isEnding) {
            int running = 0;
            curl_multi_perform(multi, &running);
            int left = 0;
            while (const CURLMsg* message = curl_multi_info_read(multi, &left))
                if (message->msg == CURLMSG_DONE)
                    end(jobOf(message->easy_handle), message->data.result);
            endOverdue();
            startNew(); // Last, so that what has ended makes room.
            curl_multi_poll(multi, nullptr, 0, jobs.empty() ? 60000 : 50, nullptr);
        }
        for (const std::shared_ptr<HttpJob>& job : jobs)
            curl_multi_remove_handle(multi, job->handle);
        jobs.clear();
    }

    void startNew()
    {
        {
            const std::lock_guard lock(mutex);
            queue.insert(queue.end(), added.begin(), added.end());
            added.clear();
        }
        std::erase_if(queue, [this](const std::shared_ptr<HttpJob>& job) {
            HttpLimit* limit = job->request.limit.get();
            if (job->isCancelled)
                return true;
            if (limit && limit->running >= limit->mostAtOnce)
                return false;
            if (limit)
                ++limit->running;
            prepare(*job);
            curl_multi_add_handle(multi, job->handle);
            jobs.push_back(job);
            return true;
        });
    }

    void endOverdue()
    {
        for (std::size_t i = jobs.size(); i-- > 0;) {
            if (!jobs[i]->isCancelled && !jobs[i]->isSilentTooLong())
                continue;
            std::snprintf(jobs[i]->errorText, CURL_ERROR_SIZE, "the server said nothing for %g seconds",
                jobs[i]->request.silenceSeconds);
            end(jobs[i].get(), CURLE_OPERATION_TIMEDOUT);
        }
    }

    void end(HttpJob* which, CURLcode code)
    {
        const auto place = std::find_if(jobs.begin(), jobs.end(), [&](const auto& job) { return job.get() == which; });
        const std::shared_ptr<HttpJob> job = std::move(*place);
        jobs.erase(place);
        curl_multi_remove_handle(multi, job->handle);
        if (HttpLimit* limit = job->request.limit.get())
            --limit->running;
        conclude(*job, code);
        const std::lock_guard lock(mutex);
        ended.push_back(job);
    }

    static HttpJob* jobOf(CURL* handle)
    {
        char* job = nullptr;
        curl_easy_getinfo(handle, CURLINFO_PRIVATE, &job);
        return reinterpret_cast<HttpJob*>(job);
    }

    CURLM* const multi;
    std::atomic<bool> isEnding = false;

    // The thread's own:
    std::vector<std::shared_ptr<HttpJob>> queue; // Waits for a limit.
    std::vector<std::shared_ptr<HttpJob>> jobs;

    std::mutex mutex;
    std::vector<std::shared_ptr<HttpJob>> added;
    std::vector<std::shared_ptr<HttpJob>> ended;

    std::thread thread;
};

std::string_view HttpReply::header(std::string_view name) const
{
    for (const auto& [key, value] : headers)
        if (equalsIgnoringCase(key, name))
            return value;
    return {};
}

void HttpTransfer::onDispose()
{
    _job->isCancelled = true;
    _onEnd = nullptr;
    Object::onDispose();
}

HttpClient::HttpClient() = default;
HttpClient::~HttpClient() = default;

Ref<HttpTransfer> HttpClient::send(HttpRequest request, Callback<void(HttpReply&)> onEnd)
{
    if (!_worker) {
        startCurl();
        _worker = std::make_unique<Worker>();
    }
    auto transfer = make<HttpTransfer>();
    transfer->_job = std::make_shared<HttpJob>(std::move(request));
    transfer->_onEnd = std::move(onEnd);
    _transfers.push_back(transfer);
    {
        const std::lock_guard lock(_worker->mutex);
        _worker->added.push_back(transfer->_job);
    }
    curl_multi_wakeup(_worker->multi);
    return transfer;
}

void HttpClient::poll()
{
    std::erase_if(_transfers, [](const Ref<HttpTransfer>& transfer) { return transfer->isDisposed(); });
    for (const Ref<HttpTransfer>& transfer : std::vector(_transfers)) {
        const double received = transfer->_job->receivedBytes;
        if (transfer->isDisposed() || received == transfer->receivedBytes)
            continue;
        transfer->receivedBytes = received;
        transfer->expectedBytes = transfer->_job->expectedBytes;
        transfer->progressed.send();
    }
    if (_transfers.empty()) // Also when a listener has disposed this client.
        return;
    std::vector<std::shared_ptr<HttpJob>> ended;
    {
        const std::lock_guard lock(_worker->mutex);
        ended.swap(_worker->ended);
    }
    for (const std::shared_ptr<HttpJob>& job : ended) {
        const auto place = std::find_if(
            _transfers.begin(), _transfers.end(), [&](const auto& transfer) { return transfer->_job == job; });
        if (place == _transfers.end())
            continue;
        const Ref<HttpTransfer> transfer = *place;
        _transfers.erase(place);
        guard([&] { transfer->_onEnd.callOnce(job->reply); });
        transfer->dispose();
    }
}

void HttpClient::onDispose()
{
    for (const Ref<HttpTransfer>& transfer : std::exchange(_transfers, {}))
        transfer->dispose();
    _worker = nullptr;
    Object::onDispose();
}

} // namespace device
