#include "zezuvuro/data/static/PurchasableData.h"

#include "zezuvuro/data/static/PlayerView.h"

namespace zezuvuro {

bool PurchasableData::isUnlockLevelMet() const
{
    return CurrentPlayer::level() >= unlockLevel;
}

} // namespace zezuvuro
