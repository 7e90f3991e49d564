#pragma once

#include "corvex/ui/widget/ButtonGroup.h"
#include "zezuvuro/ui/screen/FullScreen.h"

namespace zezuvuro {

class PriceButton;

/// Zodav's list: the adverts of other players, after one of his own until the player has seen today's stock. A tap on
/// an advert leads to the seller's dispensary.
///
/// Layout "deruvaDazeScreen". Items: "deruvaDazeItemContainer" (a grid of the layout "deruvaDazeItem"),
/// and in "footerBar" "refreshTimerText" and "refreshButton". Key: "maxAds".
class DeruvaDazeScreen : public FullScreen {
public:
    /// `onOpened` runs once the screen is on its layer.
    static ScreenHandle open(Callback<> onOpened = {});

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void onUpdateBeforeChildren(double millis) override;

protected:
    void onCloseClick() override;

private:
    void fill();
    void showRefreshButton();
    void openAdvert(const Value& advert);
    void onRefreshClick();

    std::size_t _maxAds = 0;
    Ref<ButtonGroup> _tileGroup;
    Ref<TextField> _timerText;
    Ref<PriceButton> _refreshButton;
};

} // namespace zezuvuro
