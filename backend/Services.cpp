#include "backend/Services.h"

#include "backend/services/Service.h"
#include "base/Json.h"
#include "base/PassingNames.h"

#include <chrono>
#include <iostream>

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
    explicit Turn(Queue& queue) : alone(queue) {}
    std::lock_guard<Queue> alone;
    base::PassingNames names;
};

std::string refusal(const std::exception& error)
{
    Value reply = Value::record({{"error", error.what()}});
    if (dynamic_cast<const OldSession*>(&error))
        reply.set("needRefresh", true);
    if (dynamic_cast<const StorageError*>(&error))
        reply.set("storageFailure", true);
    return toJson(reply);
}

} // namespace

double Services::systemMillis()
{
    using namespace std::chrono;
    return static_cast<double>(duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count());
}

std::string Services::answer(std::string_view path, std::string_view form, const std::string& address)
{
    try {
        const SignedForm signedForm(form, _players.secrets().backend); // Nobody waits while a long one is checked.
        const Turn turn(_queue);
        const Call call{signedForm, address, _nowMillis(), _players, _content, trustsSocialIds, storeKey};
        const Service& service = findService(path);
        if (service.access == Service::Access::session)
            call.caller();
        return service.answer(call);
    } catch (const std::exception& error) {
        const Turn turn(_queue);
        std::cerr << path << ": " << error.what() << std::endl;
        return refusal(error);
    }
}

} // namespace backend
