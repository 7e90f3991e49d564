#pragma once

#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreenScrollingContainer.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/HomeScreenIsometricGrid.h"

namespace zezuvuro {

/// The farm: the map of the player, or of the friend who is being visited. "HOME_SCREEN_READY" tells that all of it is
/// there.
///
/// Layout key: "initialScroll" is where the map's 0, 0 lies at first, seen from the stage's bottom left corner.
class HomeScreen : public GameScreen {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void rebuild() override;

    const Ref<HomeScreenIsometricGrid>& grid() const { return _grid; }
    const Ref<HomeScreenScrollingContainer>& scroller() const { return _scroller; }

private:
    void onMapComplete();
    void announceReady();

    Point _initialScroll;
    Ref<HomeScreenScrollingContainer> _scroller;
    Ref<HomeScreenIsometricGrid> _grid;
    Ref<FarmLife> _life;
};

} // namespace zezuvuro
