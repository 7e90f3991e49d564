#pragma once

#include "zezuvuro/ui/widget/buttons/AnimatedButton.h"

namespace zezuvuro {

class DispensarySlotInfo;
class PlayerInfo;

/// One place on a dispensary's shelf. In the own one a tap sells, takes back, collects or unlocks; in another it buys.
/// While it waits for the backend, no slot of its group takes a tap.
///
/// Layout "dispensarySlot". One of its items "empty", "goods" (with "icon", "amount", "advertisedIcon", "levelText"),
/// "sold" (with "buyerPortrait", "buyerName") and "lock" (with "lockPrice") shows; "priceTag" has the "price", and
/// "spinner" turns during a wait.
class DispensarySlot : public AnimatedButton {
public:
    /// Dispatched on the slot when the player has bought it.
    static constexpr const char* UNLOCKED = "UNLOCKED";

    void init() override;
    /// The index after the dispensary's last slot is the locked one.
    void setup(const Ref<PlayerInfo>& farm, int index, const Ref<ButtonGroup>& group);

protected:
    void onDispose() override;

private:
    enum class Look { locked, empty, onSale, sold };
    Look look() const;
    /// What a visitor pays, or the owner gets.
    double shownPrice() const;
    void onChanged();
    void showState();
    void showGoods();

    void onTriggered();
    void offerUnlock();
    void collect();
    void offerTakeBack();
    void takeBack(int fee);
    void buy();

    /// The result is disposed if the answer is too long in coming. Then the player reads the text.
    Ref<Object> startWaiting(std::string_view textWhenLate);
    void stopWaiting();
    void flyGoods(const std::string& itemId, int quantity);

    Ref<PlayerInfo> _farm;
    int _index = 0;
    Ref<DispensarySlotInfo> _info; // Null for the locked one.
    Ref<ButtonGroup> _group;
    Ref<Object> _wait;
    Callback<> _closeLateNotice;
};

} // namespace zezuvuro
