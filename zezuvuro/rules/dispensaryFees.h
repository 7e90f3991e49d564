#pragma once

// What the player pays for around the own dispensary, apart from goods. Each function takes the price and gives what it
// is for; or it returns false, and a "not enough" dialog opens.

namespace zezuvuro {

/// Adds a slot. Does nothing if the price has changed since it was shown, as after a second tap.
bool buyDispensarySlot(int shownPrice);

/// Zizazuvi for an advert before the next free one.
int advertPrice();
bool endAdvertCooldown();

/// Has Zodav's list fetched at once.
bool refreshAdverts();

} // namespace zezuvuro
