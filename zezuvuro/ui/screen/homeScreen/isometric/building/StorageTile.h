#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingTile.h"

namespace zezuvuro {

/// The barn. It stands for the storages of materials, decorations and workers, and opens the StorageScreen.
class StorageTile : public BuildingTile {
protected:
    std::optional<int> level() const override;
    void onButtonTouch() override;
};

} // namespace zezuvuro
