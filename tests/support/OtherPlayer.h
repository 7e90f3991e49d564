#pragma once

#include "tests/support/InProcessBackend.h"

namespace zezuvuro {

/// A player without a game, who talks to the backend directly: the other side in a test of one ScreenWorld, or either
/// side in a test of the backend.
class OtherPlayer {
public:
    /// Loads a new farm, claims the name if there is one, and saves with the members of `moreJson` added.
    OtherPlayer(const Ref<InProcessBackend>& backend, const std::string& name, std::string_view moreJson = "{}");

    /// The whole reply, also if it is a refusal. "service/" may be left out.
    Value ask(std::string_view service, std::initializer_list<Value::Entry> params = {}) const;
    /// Starts a new session, and takes `record` from the reply.
    Value load();
    /// Saves `record`, after setting the members of `changesJson` in it.
    Value save(std::string_view changesJson = "{}", const Value& handledActions = Value::list());

    void deleteFarm() const;

    /// Saves a dispensary whose first slot has these goods for ten minutes. Returns the sale for buy().
    Value sell(std::string_view itemId, int quantity, int price, bool isAdvertised = false);
    Value buy(int sellerUid, const Value& sale) const;
    Value write(int recipientUid, std::string_view text, double timestamp = 1) const;
    /// The texts of the conversation with that player, joined by "|".
    std::string mailWith(int otherUid) const;

    const Ref<InProcessBackend> backend;
    const std::string deviceId;
    int uid = 0;
    Value record;

private:
    std::string _sessionKey;
};

} // namespace zezuvuro
