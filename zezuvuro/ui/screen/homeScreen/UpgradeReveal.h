#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

class BuildingTile;
class HomeScreenIsometricGrid;

/// Shows the player that a building's upgrade has finished: after a pause it sparkles, and under the sparkle it takes
/// the look of its new level. The building ignores taps meanwhile.
///
/// It is put into the effect layer and removes itself. It ends silently if the map is built anew or the tile leaves.
class UpgradeReveal : public SpriteBase {
public:
    /// Marks the building's upgrades as seen. `beforeChange` is called just before the tile changes or is replaced.
    UpgradeReveal(Ref<HomeScreenIsometricGrid> grid, Ref<BuildingTile> building, WeakCallback<> beforeChange);

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    void after(double seconds, void (UpgradeReveal::*step)());
    void sparkle();
    void showNewLevel();
    void end() { removeFromParent(Then::dispose); }

    Ref<HomeScreenIsometricGrid> _grid;
    Ref<BuildingTile> _building;
    WeakCallback<> _beforeChange;
};

} // namespace zezuvuro
