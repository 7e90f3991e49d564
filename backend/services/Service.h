#pragma once

#include "backend/Content.h"
#include "backend/FatalRefusal.h"
#include "backend/NewFarms.h"
#include "backend/PlayerStore.h"
#include "backend/SignedForm.h"
#include "backend/StoreKey.h"

#include <span>

namespace backend {

/// The request's session key is not the newest one of any player. The game has to load its player again.
struct OldSession : FatalRefusal {
    OldSession() : FatalRefusal("FARM_OPENED_ELSEWHERE") {}
};

/// One request, and what a service needs to answer it.
struct Call {
    const SignedForm& form;
    const std::string& address; ///< Under which the game found this backend.
    const std::string& client;  ///< The network address of the game; empty for this machine's own.
    double nowMillis;           ///< The time of the whole request.
    PlayerStore& players;
    const Content& content;
    NewFarms& newFarms;
    bool trustsSocialIds;
    const std::optional<StoreKey>& storeKey;

    Database& database() const { return players.database(); }
    /// A parameter as a whole number; 0 if it is missing or none.
    int integer(std::string_view key) const;
    /// A parameter that travels as JSON; absent if it is missing.
    base::Value json(std::string_view key) const;
    /// The farm that "friendPlatform" and "friendPlatformId" name, if there is one. Zodav's is 0.
    std::optional<int> friendUid() const;
    /// The saved record of a player or of Zodav. Throws if there is none.
    base::Value recordOf(int uid) const;

    /// The player who holds the request's session key. Throws OldSession if nobody does, or if the request's
    /// "platform" and "platformId" name somebody else.
    Player caller() const;
};

struct Service {
    enum class Access {
        session, ///< Only for a game that has loaded its player: the service does not run unless caller() succeeds.
        anyone,  ///< For every game that can sign. Only what the start needs before the player is loaded.
    };

    std::string_view path;
    /// Returns the reply as JSON. Throws to refuse.
    std::string (*answer)(const Call& call);
    Access access = Access::session;
};

/// Each file of this folder defines one, and backend/Services.cpp lists them.
using ServiceTable = std::span<const Service>;

} // namespace backend
