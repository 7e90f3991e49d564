#pragma once

#include "backend/Content.h"
#include "backend/PlayerStore.h"
#include "backend/SignedForm.h"

namespace backend {

/// What games ask for. One request after the other: whoever calls this from several threads lets only one in at a time.
class Services {
public:
    Services(PlayerStore& players, Content& content) : _players(players), _content(content) {}

    /// The reply as JSON. What went wrong stands in its member "error", as games read it. `address` is the one under
    /// which the game found this backend.
    std::string answer(std::string_view path, std::string_view form, const std::string& address);

private:
    struct Call {
        const SignedForm& form;
        const std::string& address;
    };
    using Service = std::string (Services::*)(const Call& call);
    /// Every service stands in this list.
    static Service find(std::string_view path);

    std::string getGameSettings(const Call& call);
    std::string deleteUser(const Call& call);
    std::string getUserDeletionStatus(const Call& call);
    std::string getUserData(const Call& call);
    std::string getFriendData(const Call& call);
    std::string saveUserData(const Call& call);
    std::string getPendingActions(const Call& call);
    std::string openGachaChest(const Call& call);
    std::string getGachaChestSummaries(const Call& call);
    std::string verifyPurchases(const Call& call);
    std::string claimPurchases(const Call& call);

    PlayerStore& _players;
    Content& _content;
};

} // namespace backend
