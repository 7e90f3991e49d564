#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"

#include "base/Json.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/asMap.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

DispensaryInfo::DispensaryInfo(PlayerInfo& keeper) : _keeper(&keeper), _adCooldown(own(make<Countdown>())) {}

void DispensaryInfo::upgrade(bool isZodav)
{
    ++_upgradeLevel;
    flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    update->dispensaryLevelChanged = true;
    announce(update);
    if (!isZodav)
        sendAnalytic(make<UpgradeEvent>("dispensary", _upgradeLevel));
}

// Slots

void DispensaryInfo::addSlot()
{
    appendSlot();
    flagForSave();
}

Ref<DispensarySlotInfo> DispensaryInfo::appendSlot()
{
    auto slot = own(make<DispensarySlotInfo>());
    slot->listen(DispensarySlotInfo::CHANGED, method<&DispensaryInfo::onSlotChanged>(this));
    slot->listen(DispensarySlotInfo::SOLD_TO_NPC, method<&DispensaryInfo::onSlotSoldToNpc>(this));
    _slots.push_back(slot);
    return slot;
}

void DispensaryInfo::removeSlotsFrom(int index)
{
    while (static_cast<int>(_slots.size()) > index) {
        _slots.back()->dispose();
        _slots.pop_back();
    }
}

void DispensaryInfo::updateSlots(const Value& saved)
{
    if (!saved["slots"].isList())
        return;
    const std::vector<std::string> before = std::exchange(_loadedSlots, {});
    for (std::size_t index = 0; const Value& record : saved["slots"].items()) {
        _loadedSlots.push_back(toJson(record));
        if (index >= _slots.size())
            appendSlot();
        if (index >= before.size() || before[index] != _loadedSlots.back())
            _slots[index]->update(asMap(record));
        ++index;
    }
    removeSlotsFrom(static_cast<int>(_loadedSlots.size()));
}

void DispensaryInfo::unlockSlotByZizazuvi()
{
    ++_slotUnlockByZizazuviLevel;
    addSlot();
}

void DispensaryInfo::unlockSlotByFriends()
{
    ++_slotUnlockByFriendsLevel;
    addSlot();
}

bool DispensaryInfo::hasSoldSlot() const
{
    return std::ranges::any_of(_slots, [](const auto& slot) { return !slot->itemId().empty() && slot->sold(); });
}

bool DispensaryInfo::hasSaleItem() const
{
    return std::ranges::any_of(_slots, [](const auto& slot) { return !slot->sold() && slot->isItemUnlocked(); });
}

void DispensaryInfo::onSlotChanged()
{
    const Ref<PlayerInfo> keeper = _keeper.lock();
    if (keeper && keeper->isOwn())
        flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    update->dispensarySlotInfoChanged = true;
    announce(update);
}

void DispensaryInfo::onSlotSoldToNpc(Event& event)
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const auto slot = std::ranges::find(_slots, event.target().get(), &Ref<DispensarySlotInfo>::get);
    if (player->dispensary() == this) {
        player->socialActions()->sellItemToNpc(static_cast<int>(slot - _slots.begin()));
        return;
    }
    Ref<FriendObject> buyer = SocialManager::instance()->getRandomNPC();
    (*slot)->sellTo(buyer->platformId(), buyer->name(), buyer->profilePic());
}

void DispensaryInfo::resetAdCooldown()
{
    _adCooldown->setCountdownInSeconds(TweakableData::getDispensaryAdCooldownSeconds());
    flagForSave();
}

// The saved record

Value DispensaryInfo::serialize() const
{
    Value record = writeFields(*this);
    record.set("slots", saveValue(_slots));
    return record;
}

void DispensaryInfo::deserialize(const Value& saved)
{
    readFields(*this, saved);
    _upgradeLevel = savedLevel(_upgradeLevel, 0);
    for (const Value& slot : saved["slots"].items()) {
        appendSlot()->deserialize(asMap(slot)); // A broken record keeps its index.
        _loadedSlots.push_back(toJson(slot));
    }
}

} // namespace zezuvuro
