#pragma once

#include "zezuvuro/ui/screen/FullScreen.h"
#include "zezuvuro/ui/screen/workers/population/population.h"

namespace corvex {
class TextInput;
}

namespace zezuvuro {

class PopulationOverlay;
class PriceButton;

/// The population board close up. The player renames the farm by tapping its name, which closes the screen when it is
/// done, or buys the people that are missing until the next slacker slot.
///
/// Layout "populationSignScreen". Items: "populationOverlay", "farmNameTouch", "farmNameInput",
/// "speedBuyPopulationButton" and "closeButton".
class PopulationSignScreen : public FullScreen {
public:
    static void open();

    void init() override;

private:
    void startEditing();
    void finishEditing();

    void updateBuyButton();
    void onBought(PopulationGrowth growth);
    void onPurchaseShown();

    Ref<PopulationOverlay> _overlay;
    Ref<ButtonBase> _farmNameTouch;
    Ref<TextInput> _farmNameInput;
    Ref<PriceButton> _buyButton;
};

} // namespace zezuvuro
