#pragma once

#include "zezuvuro/core/ZeScreenManager.h"
#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreenScrollingContainer.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/HomeScreenIsometricGrid.h"

namespace stage {
class Tween;
}

namespace zezuvuro {

/// The farm: the map of the player, or of the friend who is being visited. "HOME_SCREEN_READY" tells that all of it is
/// there.
///
/// Layout key: "initialScroll" is the point of the map in the middle of the screen.
class HomeScreen : public GameScreen {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void rebuild() override;

    const Ref<HomeScreenIsometricGrid>& grid() const { return _grid; }
    const Ref<HomeScreenScrollingContainer>& scroller() const { return _scroller; }

private:
    void onMapComplete();
    void onTouch(Event& event);
    void bounce(const IsometricTile& tile);

    Point _initialScroll;
    Ref<HomeScreenScrollingContainer> _scroller;
    Ref<HomeScreenIsometricGrid> _grid;
    Ref<FarmLife> _life;
    Ref<Tween> _bounce; // Of what was tapped last.
    WeakRef<Object> _shownFarm;
};

} // namespace zezuvuro
