#include "corvex/remote/http/Request.h"

#include "base/Convert.h"
#include "corvex/core/Runtime.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"

namespace corvex {

Request::Request(std::string url, Value params, Ref<Response> response, std::string_view method,
    Ref<Authenticator> authenticator, Ref<Writer> writer)
    : _url(std::move(url))
    , _params(params.isRecord() ? std::move(params) : Value::record())
    , _response(std::move(response))
    , _method(method)
    , _authenticator(std::move(authenticator))
    , _writer(writer ? std::move(writer) : make<QueryWriter>())
{
}

std::optional<std::string> Request::getParam(std::string_view key) const
{
    return _params.has(key) ? std::optional(toText(_params[key])) : std::nullopt;
}

std::string Request::writeRequest()
{
    if (_authenticator)
        _authenticator->signRequest(*this);
    return _writer->writeData(_params);
}

void Request::send()
{
    if (_url.empty()) {
        Debugger::logWarning(this, "No url supplied to request");
        dispose();
        return;
    }
    device::HttpRequest call{.url = _url, .method = _method, .silenceSeconds = _silenceSeconds};
    if (_method == METHOD_GET) {
        if (!call.url.ends_with('?') && !call.url.ends_with('&'))
            call.url += call.url.find('?') == call.url.npos ? '?' : '&';
        call.url += writeRequest();
    } else {
        call.body = writeRequest();
    }
    own(Runtime::current().device().http->send(std::move(call), method<&Request::onEnd>(this)));
}

void Request::onEnd(device::HttpReply& reply)
{
    const Handler callback = conclude(reply);
    dispose(); // Whatever the callback does, this request has ended.
    if (callback)
        callback(*_response);
}

Request::Handler Request::conclude(const device::HttpReply& reply)
{
    using Outcome = device::HttpReply::Outcome;
    if (reply.outcome != Outcome::complete) {
        const bool isRefused = reply.outcome == Outcome::refused;
        _response->setError(isRefused ? std::string(ERROR_SECURITY) : concat({ERROR_STREAM, ": ", reply.error}));
        return _onError;
    }
    if (!_onSuccess)
        return {};
    if (!_response->setParams(reply.body))
        return _onError;
    if (_response->authenticate())
        return _onSuccess;
    _response->setError(std::string(ERROR_AUTHENTICATION));
    return _onError;
}

void Request::onDispose()
{
    _onSuccess = nullptr;
    _onError = nullptr;
    Object::onDispose();
}

} // namespace corvex
