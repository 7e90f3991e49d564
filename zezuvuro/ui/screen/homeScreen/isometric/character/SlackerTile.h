#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/character/CharacterTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/MapItemInterfaces.h"

namespace zezuvuro {

/// A worker whom the player has placed on the map. One whose product is ready, or who is in the middle of a fed run,
/// cannot be put into storage.
class SlackerTile : public CharacterTile, public IStorableMapItem {
public:
    Storage storage() const override { return Storage::workers; }
    bool isStorable() const override;
    bool acceptStorage() override;
    void addToStorage() override;
    void onStoredWhilePlacing() override;

protected:
    void onButtonTouch() override;
};

} // namespace zezuvuro
