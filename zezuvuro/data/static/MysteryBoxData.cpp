#include "zezuvuro/data/static/MysteryBoxData.h"

#include "corvex/utils/Rndm.h"
#include "zezuvuro/data/static/PlayerView.h"

namespace zezuvuro {

int MysteryBoxRewardData::rollQuantity() const
{
    double quantity = Rndm::instance()->randomRange(minQuantity, maxQuantity);
    return toInt32(levelModifier > 0 ? quantity * levelModifier * CurrentPlayer::level() : quantity);
}

} // namespace zezuvuro
