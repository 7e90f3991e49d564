#include "tests/support/InProcessBackend.h"

#include "backend/Services.h"
#include "base/Json.h"
#include "tests/support/CpuTime.h"
#include "tests/support/ManualClock.h"
#include "tests/support/ProjectFiles.h"
#include "tests/support/SentForm.h"
#include "tests/support/StoreKeyPair.h"

namespace zezuvuro {

namespace {

constexpr std::string_view address = "http://backend.test/";

/// One for the process and folder, since it looks at all files.
backend::Content& sharedContent(const std::string& folder)
{
    static std::map<std::string, backend::Content> contents;
    return contents.try_emplace(folder, folder).first->second;
}

} // namespace

struct InProcessBackend::Server {
    Server(const std::string& contentFolder, const double& nowMillis)
        : services(players, sharedContent(contentFolder), [&] { return nowMillis; })
    {
        services.trustsSocialIds = true;
    }

    backend::PlayerStore players{":memory:"};
    backend::Services services;
};

struct InProcessBackend::Transfer : device::HttpTransfer {
    void onDispose() override
    {
        onEnd = {};
        Object::onDispose();
    }

    std::string service; ///< The whole address if it is not the backend's.
    std::string form;
    Callback<void(device::HttpReply&)> onEnd;
};

InProcessBackend::InProcessBackend(const std::string& contentFolder)
    : nowMillis(device::ManualClock::start.millis), _server(std::make_unique<Server>(contentFolder, nowMillis))
{
}

InProcessBackend::~InProcessBackend() = default;

BackendAccess InProcessBackend::access() const
{
    const backend::Secrets& secrets = _server->players.secrets();
    return {.address = std::string(address), .backendSecret = secrets.backend, .giftBoxSecret = secrets.giftBox};
}

void InProcessBackend::trustStore()
{
    _server->services.storeKey.emplace(StoreKeyPair::publicKey());
}

std::vector<Value> InProcessBackend::requests(std::string_view service) const
{
    std::vector<Value> found;
    for (const auto& [name, form] : _requests)
        if (name == service) {
            found.push_back(Value::record());
            for (const auto& [key, text] : SentForm(form).params)
                found.back().set(key, text);
        }
    return found;
}

std::string InProcessBackend::answerNow(std::string_view service, std::string_view form)
{
    return _server->services.answer(service, form, std::string(address), client);
}

Ref<device::HttpTransfer> InProcessBackend::send(device::HttpRequest request, Callback<void(device::HttpReply&)> onEnd)
{
    const auto transfer = make<Transfer>();
    const std::size_t query = request.url.find('?');
    transfer->service = request.url.substr(0, query);
    if (transfer->service.starts_with(address))
        transfer->service.erase(0, address.size());
    transfer->form = query == std::string::npos ? request.body : request.url.substr(query + 1);
    transfer->onEnd = std::move(onEnd);
    _requests.emplace_back(transfer->service, transfer->form);
    _waiting.push_back(transfer);
    return transfer;
}

void InProcessBackend::poll()
{
    for (const Ref<Transfer>& transfer : std::exchange(_waiting, {})) {
        if (transfer->isDisposed())
            continue;
        if (troubleOf(transfer->service) == Trouble::silence) {
            _waiting.push_back(transfer);
            continue;
        }
        device::HttpReply reply = answer(*transfer);
        const auto onEnd = transfer->onEnd;
        transfer->dispose();
        guard([&] { onEnd(reply); });
    }
}

InProcessBackend::Trouble InProcessBackend::troubleOf(const std::string& service) const
{
    for (const std::string& name : {service, std::string()})
        if (const auto found = _troubles.find(name); found != _troubles.end() && found->second != Trouble::none)
            return found->second;
    return Trouble::none;
}

device::HttpReply InProcessBackend::answer(const Transfer& transfer)
{
    const CpuTime::OwnWork ownWork;
    const Trouble trouble = troubleOf(transfer.service);
    if (trouble == Trouble::noConnection || transfer.service.find("://") != std::string::npos)
        return {.error = "No connection to " + transfer.service};
    std::string body = answerNow(transfer.service, transfer.form);
    if (trouble == Trouble::replyLost)
        return {.error = "The connection broke during " + transfer.service};
    for (const std::string& name : {transfer.service, std::string()})
        if (const auto change = _changes[name]) {
            Value reply = parseJson(body);
            change(reply);
            body = toJson(reply);
        }
    return {.outcome = device::HttpReply::Outcome::complete, .status = 200, .body = std::move(body)};
}

} // namespace zezuvuro
