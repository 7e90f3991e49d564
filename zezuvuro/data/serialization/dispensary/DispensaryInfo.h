#pragma once

#include "base/Fields.h"
#include "zezuvuro/data/serialization/dispensary/DispensarySlotInfo.h"

#include <vector>

namespace zezuvuro {

class PlayerInfo;

/// A dispensary: the player's own, that of a visited farm, or Zodav's.
class DispensaryInfo : public EventDispatcher {
public:
    /// `keeper` is the player with whose record it is saved. For Zodav's, that is the own player.
    explicit DispensaryInfo(PlayerInfo& keeper);

    /// 0 until it is built.
    int upgradeLevel() const { return _upgradeLevel; }
    void upgrade(bool isZodav = false);

    /// Friends and adverts refer to a slot by its index.
    const std::vector<Ref<DispensarySlotInfo>>& slots() const { return _slots; }
    void addSlot();
    /// For Zodav's shop, whose number of slots is a setting.
    void removeSlotsFrom(int index);
    /// Takes over what has changed in a visited farm's record since it was loaded.
    void updateSlots(const Value& saved);
    // How many slots each way has unlocked. The price of the next one depends on the first count.
    int slotUnlockByZizazuviLevel() const { return _slotUnlockByZizazuviLevel; }
    void unlockSlotByZizazuvi();
    int slotUnlockByFriendsLevel() const { return _slotUnlockByFriendsLevel; }
    void unlockSlotByFriends();

    /// True if coins wait to be collected.
    bool hasSoldSlot() const;
    /// True if an item is for sale that the player has unlocked.
    bool hasSaleItem() const;

    /// Runs until the next free advert.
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

    WeakRef<PlayerInfo> _keeper;
    int _upgradeLevel = 0;
    std::vector<Ref<DispensarySlotInfo>> _slots;
    std::vector<std::string> _loadedSlots; // As JSON.
    int _slotUnlockByZizazuviLevel = 0;
    int _slotUnlockByFriendsLevel = 0;
    Ref<Countdown> _adCooldown;
};

} // namespace zezuvuro
