// The part of KarmaManager that fetches the leaderboard.
#include "base/Words.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/data/serialization/asMap.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

#include <algorithm>

namespace zezuvuro {

void KarmaManager::retrieveLeaderboard()
{
    const double maxAgeMillis = 1000.0 * TweakableData::getLeaderboardUpdateFrequency();
    if (_leaderboardMillis && CoreEngine::currentTime().millis - *_leaderboardMillis <= maxAgeMillis)
        return placePlayerAndAnnounce();

    const auto onSuccess = [this, askedId = contestId()](const Response& response) {
        if (isDisposed() || askedId != contestId())
            return;
        readLeaderboard(asMap(response.params()));
        placePlayerAndAnnounce();
    };
    Backend::instance()->request("service/retrieveLeaderboard", _contest.serialize(), {this, onSuccess},
        {this, [this] { dispatch(KARMA_LEADERBOARD_FAILED); }});
}

void KarmaManager::readLeaderboard(const Value& reply)
{
    _isLeaderboardValid = flagOr(reply, "leaderboardValid", _isLeaderboardValid);
    if (!reply["leaderboard"].isList())
        return;
    _leaderboard.clear();
    for (const Value& entry : reply["leaderboard"].items())
        if (entry.isRecord())
            _leaderboard.emplace_back(entry);
    _leaderboardMillis = CoreEngine::currentTime().millis;
}

/// The backend knows only the karma of the last save, so the player's line moves up past those it has reached since.
void KarmaManager::placePlayerAndAnnounce()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    auto line = std::ranges::find(_leaderboard, player->internalId(), &LeaderboardEntryInfo::uid);
    if (line == _leaderboard.end()) {
        line = _leaderboard.emplace(line);
        line->uid = player->internalId();
        line->name = capitalizeWords(player->profileName);
        isNewContest = true;
    }
    line->karma = player->karma();
    for (; line != _leaderboard.begin() && line->karma >= std::prev(line)->karma; --line) {
        line->tier = std::prev(line)->tier;
        std::iter_swap(line, std::prev(line));
    }
    for (int rank = 0; LeaderboardEntryInfo& entry : _leaderboard)
        entry.rank = rank++;
    dispatch(KARMA_LEADERBOARD_UPDATED);
}

std::optional<LeaderboardEntryInfo> KarmaManager::getEntryForUid(int uid) const
{
    const auto found = std::ranges::find(_leaderboard, uid, &LeaderboardEntryInfo::uid);
    return found == _leaderboard.end() ? std::nullopt : std::optional(*found);
}

} // namespace zezuvuro
