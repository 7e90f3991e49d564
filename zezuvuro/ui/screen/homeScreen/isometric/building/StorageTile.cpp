#include "zezuvuro/ui/screen/homeScreen/isometric/building/StorageTile.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/screen/storageScreen/StorageScreen.h"

namespace zezuvuro {

std::optional<int> StorageTile::level() const
{
    return shownFarm()->getStorageLevelToDisplay();
}

void StorageTile::onButtonTouch()
{
    if (upgradeSequenceRunning())
        return;
    CoreEngine::logFirstActionAfterTutorial("StorageScreen");
    StorageScreen::open();
}

} // namespace zezuvuro
