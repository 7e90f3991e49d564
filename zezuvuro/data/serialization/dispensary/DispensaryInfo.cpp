#include "zezuvuro/data/serialization/dispensary/DispensaryInfo.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/social/SocialManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

DispensaryInfo::DispensaryInfo() : _adCooldown(own(make<Countdown>())) {}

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
    auto update = make<PlayerInfoUpdateEventData>();
    update->dispensarySlotInfoChanged = true;
    announce(update);
}

void DispensaryInfo::onSlotSoldToNpc(Event& event)
{
    Ref<PlayerInfo> player = CoreEngine::playerInfo();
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
    for (const Value& slot : saved["slots"].items())
        appendSlot()->deserialize(slot.isRecord() ? slot : Value::record()); // A broken record keeps its index.
}

} // namespace zezuvuro
