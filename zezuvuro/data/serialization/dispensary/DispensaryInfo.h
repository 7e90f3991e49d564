#pragma once

#include "base/Fields.h"
#include "zezuvuro/data/serialization/dispensary/DispensarySlotInfo.h"

#include <vector>

namespace zezuvuro {

/// A dispensary: the player's own, that of a visited farm, or Zodav's.
class DispensaryInfo : public EventDispatcher {
public:
    DispensaryInfo();

    /// 0 until it is built.
    int upgradeLevel() const { return _upgradeLevel; }
    void upgrade(bool isZodav = false);

    /// A slot's index is how friends and adverts name it.
    const std::vector<Ref<DispensarySlotInfo>>& slots() const { return _slots; }
    void addSlot();
    /// For Zodav's, whose number of slots the settings decide.
    void removeSlotsFrom(int index);
    // The next slot's price follows from these counts.
    int slotUnlockByZizazuviLevel() const { return _slotUnlockByZizazuviLevel; }
    void unlockSlotByZizazuvi();
    int slotUnlockByFriendsLevel() const { return _slotUnlockByFriendsLevel; }
    void unlockSlotByFriends();

    /// Coins wait to be collected.
    bool hasSoldSlot() const;
    /// Something is for sale that the player could buy.
    bool hasSaleItem() const;

    /// Until the next free advert.
    const Ref<Countdown>& adCooldown() const { return _adCooldown; }
    void resetAdCooldown();

    Value serialize() const;
    void deserialize(const Value& saved);

    static void eachField(auto& self, auto&& field)
    {
        field("upgradeLevel", self._upgradeLevel);
        field("adCooldown", *self._adCooldown);
        field("slotUnlockByZizazuviLevel", self._slotUnlockByZizazuviLevel);
        field("slotUnlockByFriendsLevel", self._slotUnlockByFriendsLevel);
    }

private:
    Ref<DispensarySlotInfo> appendSlot();
    void onSlotChanged();
    void onSlotSoldToNpc(Event& event);

    int _upgradeLevel = 0;
    std::vector<Ref<DispensarySlotInfo>> _slots;
    int _slotUnlockByZizazuviLevel = 0;
    int _slotUnlockByFriendsLevel = 0;
    Ref<Countdown> _adCooldown;
};

} // namespace zezuvuro
