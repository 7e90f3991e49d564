#include "backend/services/Service.h"

namespace backend {

Player Call::caller() const
{
    std::optional<Player> player = players.findBySession(form.textOr("sessionKey", ""));
    if (!player || form.textOr("platform", player->platform) != player->platform
        || form.textOr("platformId", player->platformId) != player->platformId)
        throw OldSession();
    return std::move(*player);
}

} // namespace backend
