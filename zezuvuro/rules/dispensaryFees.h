#pragma once

// What the player pays for around the own dispensary, apart from goods. Each function takes the price and gives what it
// is for; or it returns false, and a "not enough" dialog opens.

namespace zezuvuro {

bool buyDispensarySlot();

/// Zizazuvi for an advert before the next free one; 0 once that can be had.
int advertPrice();
bool endAdvertCooldown();

/// Has Zodav's list fetched at once.
bool refreshAdverts();

} // namespace zezuvuro
