#pragma once

namespace zezuvuro {

// What follows the last dialog of a level-up.

/// Asks for a rating if one is due and no tutorial is active.
void askForRatingAfterLevelUp();
/// Offers the starter pack at its level, if the tunable allows that; otherwise the same as above.
void makeOfferAfterUnlocks();

} // namespace zezuvuro
