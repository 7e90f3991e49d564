#pragma once

#include "base/Callback.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/core/NotBuilt.h"

#include <string>

namespace zezuvuro {

using namespace corvex;

/// What the backend answered.
struct Response {
    Value params;      ///< The whole reply.
    std::string error; ///< Empty when all went well.
};

/// The game's backend, as those see it who ask it for something.
class Backend : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<Backend> instance() { return Runtime::current().service<Backend>(); }

    using Reply = Callback<void(const Response&)>;
    static constexpr double now = -1;

    /// Asks a service like "service/saveUserData". Session key, version and signature are added here. One of the two
    /// replies runs later, unless reset() comes first. The time that is signed is the device's, or the one given, in
    /// milliseconds.
    virtual void request(std::string_view /*service*/, const Value& /*params*/, Reply /*onSuccess*/ = {},
        Reply /*onFailure*/ = {}, double /*timestamp*/ = now)
    {
        notBuilt();
    }
    /// Forgets the requests in flight: no reply of theirs arrives.
    virtual void reset() {}

    const std::string& sessionKey() const { return _sessionKey; }
    void setSessionKey(std::string key) { _sessionKey = std::move(key); }

private:
    std::string _sessionKey;
};

} // namespace zezuvuro
