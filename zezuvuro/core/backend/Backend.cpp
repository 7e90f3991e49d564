#include "zezuvuro/core/backend/Backend.h"

#include "base/Convert.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/backend/AccountDeletion.h"
#include "zezuvuro/core/backend/LocalBackend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"

namespace zezuvuro {

namespace {

void showDialogFor(const Response& refusal)
{
    auto says = [&](const char* flag) { return truthy(refusal.params()[flag]); };
    const Ref<DialogUtil> dialogs = DialogUtil::instance();
    if (says("newVersion"))
        dialogs->newVersionDialog();
    else if (says("maintenance"))
        dialogs->maintenanceDialog();
    else if (says("needRefresh") && AccountDeletion::instance()->isFarmInDoubt())
        CoreEngine::requestRestart();
    else if (says("needRefresh") && !AccountDeletion::instance()->isFarmDeleted())
        dialogs->serverErrorDialog(refusal.error()->empty() ? "BACKEND_ERROR" : *refusal.error());
}

} // namespace

Ref<Request> Backend::request(
    std::string_view service, const Value& params, Reply onSuccess, Reply onFailure, double timestamp)
{
    reviveOwnProcess();
    const Value sent = prepare(params, timestamp);
    return keep(BackendBase::request(service, sent, screened(onSuccess, onFailure), unscreened(onFailure)));
}

Ref<Request> Backend::requestVerify(
    const std::string& url, const Value& params, Reply onSuccess, Reply onFailure, double timestamp)
{
    const Value sent = prepare(params, timestamp);
    return keep(BackendBase::requestVerify(url, sent, screened(onSuccess, onFailure), unscreened(onFailure)));
}

std::string Backend::getServiceUrl(std::string_view endpoint) const
{
    return concat({Corvex::properties().backendBaseUrl, endpoint});
}

void Backend::setFriendsHost(std::string_view address)
{
    address.remove_prefix(std::min(address.find("//") + 2, address.size()));
    _friendsHost = address.substr(0, address.find('/'));
}

void Backend::reviveOwnProcess()
{
    _storageFailure.clear();
    try {
        if (_ownProcess)
            _ownProcess->reviveIfEnded();
    } catch (const Error& error) {
        // The request fails as with any backend that is gone.
        Debugger::logWarning(this, "The backend cannot be started again: ", error.message());
        _storageFailure = error.message();
    }
}

Value Backend::prepare(const Value& params, double timestamp)
{
    setRequestAuthenticator(make<HMACAuthenticator>(Corvex::platformProperties().backendSecret, timestamp));
    Value sent = params.isRecord() ? params.copy() : Value::record();
    sent.set("sessionKey", _sessionKey);
    sent.set("clientVersion", Corvex::platformProperties().clientVersion);
    return sent;
}

Ref<Request> Backend::keep(Ref<Request> request)
{
    if (!request->isDisposed())
        _inFlight.push_back(request);
    return request;
}

void Backend::forget(const Response& response)
{
    std::erase_if(_inFlight, [&](const Ref<Request>& request) { return request->response() == &response; });
}

Backend::Reply Backend::screened(Reply onSuccess, Reply onFailure)
{
    return {this, [=, this](const Response& response) {
                forget(response);
                if (const Reply& hear = isAccepted(response) ? onSuccess : onFailure)
                    hear(response);
            }};
}

Backend::Reply Backend::unscreened(Reply onFailure)
{
    return {this, [=, this](const Response& response) {
                forget(response);
                if (onFailure)
                    onFailure(response);
            }};
}

bool Backend::isAccepted(const Response& response)
{
    if (response.error()) {
        Debugger::logWarning(this, "ERROR: ", *response.error());
        const bool isOwnDisk = truthy(response.params()["storageFailure"]) && _friendsHost.empty();
        _storageFailure = isOwnDisk ? *response.error() : "";
        showDialogFor(response);
        return false;
    }
    if (response.params().isNothing()) {
        DialogUtil::instance()->errorDialog("BACKEND_ERROR_EMPTY_PARAMS");
        return false;
    }
    return true;
}

void Backend::onDispose()
{
    reset(); // The receivers of its replies are gone.
    BackendBase::onDispose();
}

void Backend::reset()
{
    for (const Ref<Request>& request : std::exchange(_inFlight, {}))
        request->dispose();
}

} // namespace zezuvuro
