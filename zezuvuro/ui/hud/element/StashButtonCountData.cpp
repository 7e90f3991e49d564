#include "zezuvuro/ui/hud/element/StashButtonCountData.h"

#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

using Update = PlayerInfoUpdateEventData;

struct Kind {
    RewardType type;
    int (PlayerInfo::*count)() const;
    int (PlayerInfo::*capacity)() const; // Null for a kind without a limit.
    int Update::* changedAmount;
};

const std::array<Kind, 6> kinds = {{
    {"stash", &PlayerInfo::getNumItemsInStash, &PlayerInfo::getStashCapacity, &Update::stashChangedAmount},
    {"storage", &PlayerInfo::getNumItemsInStorage, &PlayerInfo::getStorageCapacity, &Update::storageChangedAmount},
    {"decoration", &PlayerInfo::getNumDecorationsInStorage, &PlayerInfo::getDecorationStorageCapacity,
        &Update::decorationStorageChangedAmount},
    {"slacker", &PlayerInfo::getNumWorkersInStorage, &PlayerInfo::getWorkerStorageCapacity,
        &Update::workerStorageChangedAmount},
    {"guano", &PlayerInfo::guano, nullptr, &Update::guanoChangedAmount},
    {"mysterySeed", &PlayerInfo::mysterySeedCount, nullptr, &Update::mysterySeedCountChangedAmount},
}};

/// The size of `kinds` for a type that is not in it.
std::size_t indexOf(RewardType type)
{
    return static_cast<std::size_t>(std::ranges::find(kinds, type, &Kind::type) - kinds.begin());
}

int readFromPlayer(int (PlayerInfo::*getter)() const)
{
    return (*CoreEngine::playerInfo().*getter)();
}

} // namespace

void StashButtonCountData::onConstruct()
{
    updateValues();
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&StashButtonCountData::onPlayerInfoUpdated>(this));
}

void StashButtonCountData::updateValues()
{
    for (std::size_t i = 0; i < kinds.size(); ++i)
        _counts[i] = {.shown = readFromPlayer(kinds[i].count)};
}

void StashButtonCountData::onPlayerInfoUpdated(Event& event)
{
    const Ref<Update> update = event.data().as<Update>();
    for (std::size_t i = 0; i < kinds.size(); ++i) {
        if (const int amount = *update.*kinds[i].changedAmount; amount < 0)
            _counts[i] = {.shown = readFromPlayer(kinds[i].count)};
        else
            _counts[i].pending += amount;
    }
}

void StashButtonCountData::add(RewardType type, int amount)
{
    if (const std::size_t i = indexOf(type); i < kinds.size()) {
        const int landed = std::min(amount, _counts[i].pending);
        _counts[i].pending -= landed;
        _counts[i].shown += landed;
    }
}

std::string StashButtonCountData::getText(RewardType type) const
{
    const std::size_t i = indexOf(type);
    if (i == kinds.size())
        return "";
    if (!kinds[i].capacity)
        return numberToText(_counts[i].shown);
    const int capacity = readFromPlayer(kinds[i].capacity);
    return _counts[i].shown >= capacity ? Localization::translate("HUD_FULL_STASH")
                                        : concat({_counts[i].shown, "/", capacity});
}

} // namespace zezuvuro
