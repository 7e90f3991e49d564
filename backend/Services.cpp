#include "backend/Services.h"

#include "backend/services/Service.h"
#include "base/Json.h"
#include "base/PassingNames.h"

#include <algorithm>
#include <chrono>
#include <iostream>
#include <poll.h>
#include <unistd.h>

namespace backend {

using base::Value;

// One for each file in services/.
ServiceTable accountServices();
ServiceTable chestServices();
ServiceTable conversationServices();
ServiceTable karmaServices();
ServiceTable playerServices();
ServiceTable purchaseServices();
ServiceTable settingsServices();
ServiceTable socialServices();
ServiceTable tradeServices();

namespace {

constexpr ServiceTable (*tables[])() = {
    accountServices,
    chestServices,
    conversationServices,
    karmaServices,
    playerServices,
    purchaseServices,
    settingsServices,
    socialServices,
    tradeServices,
};

const Service& findService(std::string_view path)
{
    for (const auto table : tables)
        for (const Service& service : table())
            if (service.path == path)
                return service;
    throw base::Error("This backend cannot do \"", path, "\" yet.");
}

/// The right to use the services, which one request has at a time. The names of its keys end with it: requests bring
/// new ones without end.
struct Turn {
    Queue::Turn alone;
    base::PassingNames names;
};

/// Players on other machines can do nothing about this one's disk, and need not know where its owner keeps the farms.
std::string refusal(const std::exception& error, bool isHere)
{
    Value reply = Value::record({{"error", error.what()}});
    if (dynamic_cast<const FatalRefusal*>(&error))
        reply.set("needRefresh", true);
    if (dynamic_cast<const StorageError*>(&error)) {
        reply.set("storageFailure", true);
        if (!isHere)
            reply.set("error", "The backend cannot use its disk.");
    }
    return toJson(reply);
}

} // namespace

double Services::systemMillis()
{
    using namespace std::chrono;
    return static_cast<double>(duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count());
}

std::string Services::answer(
    std::string_view path, std::string_view form, const std::string& address, const std::string& client)
try {
    std::string player; // Empty for whoever cannot sign.
    try {
        const SignedForm signedForm(form, _players.secrets().backend); // Nobody waits while a long one is checked.
        const std::string session = signedForm.textOr("sessionKey", "");
        player = _sessions.turnOf(session, client);
        const Turn turn{{_queue, player}, {}};
        const Call call{
            signedForm, address, client, _nowMillis(), _players, _content, _newFarms, trustsSocialIds, storeKey};
        const Service& service = findService(path);
        if (service.access == Service::Access::session)
            _sessions.note(session, call.caller().uid);
        return service.answer(call);
    } catch (const std::exception& error) {
        log(player.empty() ? 5 : 10, path, error.what()); // Strangers leave room for what players run into.
        const Turn turn{{_queue, player}, {}};
        return refusal(error, client.empty());
    }
} catch (const Queue::Overrun& overrun) {
    return overrun.reply;
}

void Services::log(int mostPerSecond, std::string_view path, std::string_view problem)
{
    constexpr std::size_t mostBytes = 200;
    std::string line = base::concat({path, ": ", problem}).substr(0, mostBytes);
    std::ranges::replace_if(line, [](unsigned char c) { return c < ' ' || c > '~'; }, '?');

    const std::lock_guard alone(_logDoor);
    if (const std::time_t now = std::time(nullptr); std::exchange(_loggedSecond, now) != now)
        _loggedLines = 0;
    pollfd terminal{STDERR_FILENO, POLLOUT, 0};
    if (_loggedLines < mostPerSecond && ::poll(&terminal, 1, 0) == 1 && (terminal.revents & POLLOUT)) {
        std::cerr << line << std::endl;
        ++_loggedLines;
    }
}

} // namespace backend
