#pragma once

#include "zezuvuro/data/serialization/dispensary/DispensarySlotInfo.h"

namespace zezuvuro {

class PlayerInfo;
struct ItemData;

/// The rules of the dispensaries: what goods cost, and how they and their coins change hands. Goods leave the seller's
/// stores when they go on sale, and the seller gets the coins by collecting them.
namespace Trade {

/// What a buyer pays for goods that are offered at `price`.
double priceWithTax(const ItemData& item, int price);
/// False for offers of other players that cannot be bought: an unknown item, no quantity, a price out of reach.
bool isValidOffer(std::string_view itemId, int quantity, int price);
/// The most that the own dispensary may ask for these goods; at least 1.
int maxPrice(const ItemData& item, int quantity);
/// Zizazuvi for the own dispensary's next slot.
int slotPrice();

// The own dispensary

struct NewSale {
    Ref<ItemData> item;
    int quantity = 1;
    int price = 1;
    bool isAdvertised = false;
};
/// Does nothing unless the slot is empty and the player has the goods. If the advert fails, the sale stays without it.
void putOnSale(int slotIndex, const NewSale& sale);
/// Asks again for the adverts whose answer never came, since the game ended or restarted first. Call it at the start.
void repeatLostAdverts();
/// Takes the coins of a sold slot and empties it.
void collect(DispensarySlotInfo& slot);
/// Takes the fee and returns the goods. Call it once the backend has closed the batch to buyers.
void takeBack(DispensarySlotInfo& slot, int fee);

// Other dispensaries

/// Whether an advert of Zodav's list may hold its goods for the player. It does so also if the seller has taken them
/// back, and they exist twice then: so they are few, and cost their full value.
bool canBeGuaranteed(const Value& advert);
/// Puts the goods of a guaranteed advert back into their slot, if the player came for them and they are gone.
void keepGuarantee(const PlayerInfo& seller);
/// Asks what has been sold meanwhile, and in another player's dispensary also what is new.
void refresh(const Ref<PlayerInfo>& farm, Callback<> onAnswered);
/// Buys the batch in a slot of the visited farm. The caller has checked room and coins. Goods and coins change hands
/// once, whenever the backend's answer comes; `onBought` runs just before that, and `onEnd` in any case afterwards. If
/// the coins were spent meanwhile, the shop keeps the goods until the player can pay: see receive().
void buy(const Ref<PlayerInfo>& seller, int slotIndex, Callback<> onBought, Callback<> onEnd);
/// Pays for a purchase that the player still owes, and takes its goods: a batch with its "sellerPlatformId". Returns
/// false, and does nothing, if the player has too few coins now.
bool receive(const Value& purchase);
/// Says that the goods are not on the shelf any more, and that nothing was paid.
void showTooLate();

} // namespace Trade

} // namespace zezuvuro
