#pragma once

#include "base/Callback.h"
#include "corvex/remote/http/Response.h"
#include "corvex/remote/http/Writer.h"

namespace device {
struct HttpReply;
}

namespace corvex {

/// One call to a server:
///
///     auto request = make<Request>(url, Value::record({{"id", 7}}), make<JSONResponse>());
///     request->setOnSuccess(method<&Shop::onProducts>(this));
///     request->send();
///
/// It ends once: with one of the two callbacks, or in silence when there is none for what happened, or when it is
/// disposed first. It holds itself meanwhile.
class Request : public Object {
public:
    static constexpr std::string_view METHOD_POST = "POST";
    static constexpr std::string_view METHOD_GET = "GET";

    static constexpr std::string_view ERROR_STREAM = "streamError";     ///< With the reason behind it.
    static constexpr std::string_view ERROR_SECURITY = "securityError"; ///< The server's certificate is not trusted.
    static constexpr std::string_view ERROR_AUTHENTICATION = "authError";

    using Handler = Callback<void(const Response&)>;

    /// Without an authenticator nothing is signed. Signing writes into `params`.
    Request(std::string url, Value params, Ref<Response> response, std::string_view method = METHOD_POST,
        Ref<Authenticator> authenticator = nullptr, Ref<Writer> writer = nullptr);

    /// Also for replies with a member "error". Without it, replies are not even read.
    void setOnSuccess(Handler onSuccess) { _onSuccess = std::move(onSuccess); }
    void setOnError(Handler onError) { _onError = std::move(onError); }
    /// So long may the server say nothing.
    void setSilenceLimit(double seconds) { _silenceSeconds = seconds; }

    const Value& params() const { return _params; }
    const Ref<Response>& response() const { return _response; }
    /// As text; nothing when there is no such parameter.
    std::optional<std::string> getParam(std::string_view key) const;
    void setParam(Name key, Value value) { _params.set(key, std::move(value)); }

    void send();

protected:
    void onDispose() override;
    /// The body, signed.
    virtual std::string writeRequest();

private:
    void onEnd(device::HttpReply& reply);
    /// Reads the reply, and returns the callback to run with it.
    Handler conclude(const device::HttpReply& reply);

    std::string _url;
    Value _params;
    Ref<Response> _response;
    std::string _method;
    Ref<Authenticator> _authenticator;
    Ref<Writer> _writer;
    double _silenceSeconds = 30;
    Handler _onSuccess;
    Handler _onError;
};

} // namespace corvex
