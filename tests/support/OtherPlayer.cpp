#include "tests/support/OtherPlayer.h"

#include "base/Convert.h"
#include "base/Json.h"
#include "device/Crypto.h"

namespace zezuvuro {

namespace {

std::string percentEncoded(std::string_view text)
{
    std::string encoded;
    for (const unsigned char byte : text)
        if (std::isalnum(byte))
            encoded += static_cast<char>(byte);
        else
            encoded += {'%', "0123456789ABCDEF"[byte / 16], "0123456789ABCDEF"[byte % 16]};
    return encoded;
}

} // namespace

OtherPlayer::OtherPlayer(const Ref<InProcessBackend>& server, const std::string& name, std::string_view moreJson)
    : backend(server), deviceId("device of " + name)
{
    load();
    if (!name.empty() && !truthy(ask("addProfileName", {{"profileName", name}})["profileNameAdded"]))
        throw Error("The name \"", name, "\" was refused.");
    record.set("profileName", name);
    save(moreJson);
}

Value OtherPlayer::ask(std::string_view service, std::initializer_list<Value::Entry> params) const
{
    std::string form = concat({"sessionKey=", _sessionKey, "&timestamp=", backend->nowMillis});
    for (const auto& [key, value] : params)
        form += concat({"&", key.text(), "=", percentEncoded(value.isText() ? toText(value) : toJson(value))});
    const std::string secret = backend->access().backendSecret;
    form += "&signature=" + percentEncoded(device::toBase64(device::hmacSha1(secret, form + secret)));
    return parseJson(backend->answerNow(concat({service.find('/') == service.npos ? "service/" : "", service}), form));
}

Value OtherPlayer::load()
{
    const Value reply = ask("getUserData", {{"platform", "android"}, {"platformId", deviceId}, {"multiplePromos", 1}});
    _sessionKey = toText(reply["user"]["sessionKey"]);
    uid = toInt(reply["user"]["uid"]);
    record = reply["user"]["userData"];
    return reply;
}

Value OtherPlayer::save(std::string_view changesJson, const Value& handledActions)
{
    for (const auto& [key, value] : parseJson(changesJson).entries())
        record.set(key, value);
    return ask("saveUserData", {{"userData", record}, {"processPendingActions", handledActions}});
}

void OtherPlayer::deleteFarm() const
{
    ask("deleteUser", {{"platform", "android"}, {"platformId", deviceId}});
}

Value OtherPlayer::sell(std::string_view itemId, int quantity, int price, bool isAdvertised)
{
    const double end = backend->nowMillis / 1000 + 600;
    Value slot = Value::record({{"itemId", itemId}, {"quantity", quantity}, {"price", price}, {"saleEndTime", end}});
    Value sale = slot.copy();
    sale.set("type", "sale");
    sale.set("slot", 0);
    if (isAdvertised) {
        slot.set("advertised", true);
        slot.set("adId", ask("createAd", {{"level", 1}, {"expiry", end}})["adId"]);
    }
    record.set("dispensary", Value::record({{"upgradeLevel", 1}, {"slots", Value::list({slot, Value::record()})}}));
    save();
    return sale;
}

Value OtherPlayer::buy(int sellerUid, const Value& sale) const
{
    return ask(
        "setPendingAction", {{"friendPlatform", "player"}, {"friendPlatformId", sellerUid}, {"pendingAction", sale}});
}

Value OtherPlayer::write(int recipientUid, std::string_view text, double timestamp) const
{
    const Value message = Value::record({{"recipientId", recipientUid}, {"message", text}, {"timestamp", timestamp}});
    return ask("updateConversations",
        {{"conversations", Value::record({{"sendMessages", Value::list({message})}, {"getConversations", "-1"}})}});
}

std::string OtherPlayer::mailWith(int otherUid) const
{
    const Value reply =
        ask("updateConversations", {{"conversations", Value::record({{"getConversations", otherUid}})}});
    std::string texts;
    for (const auto& [id, conversation] : reply["conversations"]["retrievedConversations"].entries())
        for (const Value& message : conversation["messages"].items())
            texts += (texts.empty() ? "" : "|") + toText(message["message"]);
    return texts;
}

} // namespace zezuvuro
