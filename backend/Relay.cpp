#include "backend/Relay.h"

#include "base/Convert.h"
#include "base/Doubtful.h"
#include "base/Error.h"
#include "base/Json.h"
#include "base/PassingNames.h"
#include "device/Crypto.h"
#include "device/Http.h"

#include <iostream>

namespace backend {

using base::Value;

std::string Relay::answer(
    std::string_view path, const std::string& form, const std::string& address, const std::string& /*client*/)
{
    const std::string_view slash = _address.ends_with('/') ? "" : "/"; // Hosts write that of a proxy themselves.
    const device::HttpReply received = device::sendAndWait({.url = base::concat({_address, slash, path}),
        .method = "POST",
        .body = device::gzip(form), // Of a save, a seventh is left.
        .headers = {{"Content-Encoding", "gzip"}},
        .totalSeconds = 30,                  // The game waits no longer, either.
        .maxBytes = std::size_t(16) << 20}); // A few packed bytes can unpack to whatever fills the memory.
    if (!received.isComplete()) {
        std::cerr << base::withoutControls(received.error) + "\n"; // The game learns only that there was no answer.
        throw base::Error(received.error);
    }
    const bool isSettings = path == "service/getGameSettings";
    if (!isSettings && path != "service/getUserData")
        return received.body;

    const std::lock_guard alone(_door);
    const base::PassingNames names;
    Value reply = base::parseJson(received.body);
    if (reply.has("error"))
        return received.body;
    const Value own = isSettings
        ? base::parseJson(_content.settings(toText(reply["language"]), toText(reply["contentQuality"]), address,
              numberOrThrow(reply, "serverTime"), Value::record()))
        : Value::record({{"messageOfTheDay", base::parseJson(_content.news())}});
    for (const auto& [key, value] : own.entries())
        reply.set(key, value);
    return toJson(reply);
}

} // namespace backend
