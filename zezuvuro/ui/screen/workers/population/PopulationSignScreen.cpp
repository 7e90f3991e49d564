#include "zezuvuro/ui/screen/workers/population/PopulationSignScreen.h"

#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/TextInput.h"
#include "stage/text/InputField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/dialog/slacker/SlackerCapacityIncreaseDialog.h"
#include "zezuvuro/ui/screen/workers/population/PopulationOverlay.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"

namespace zezuvuro {

namespace {

/// They come by bus, as gifts and out of boxes.
bool hasMetSlackers()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    return player->busStopLevel() > 0 || player->getNumSlackers() + player->getNumWorkersInStorage() > 0;
}

} // namespace

void PopulationSignScreen::open()
{
    openScreen<PopulationSignScreen>("populationSignScreen", SCREEN_LAYER_SCREENS, [](PopulationSignScreen& screen) {
        screen._overlay->show(CoreEngine::playerInfo()->population());
        screen._overlay->getLayoutItem("slackerIncreaseProgress")->setVisible(hasMetSlackers());
        screen.updateBuyButton();
    });
}

void PopulationSignScreen::init()
{
    _overlay = requireLayoutItem<PopulationOverlay>("populationOverlay");
    _farmNameInput = requireLayoutItem<TextInput>("farmNameInput");
    _farmNameTouch = onTap("farmNameTouch", method<&PopulationSignScreen::startEditing>(this));
    _buyButton = onTap<PriceButton>(
        "speedBuyPopulationButton", {this, [this] { offerPopulation(method<&PopulationSignScreen::onBought>(this)); }});
    addPurchaseGlow(*_buyButton);
    FullScreen::init();
}

// The name

void PopulationSignScreen::startEditing()
{
    _overlay->farmNameText()->setVisible(false);
    _farmNameTouch->setVisible(false);
    _farmNameInput->setVisible(true);
    _farmNameInput->setTextString(CoreEngine::playerInfo()->farmName());
    const Ref<InputField> field = _farmNameInput->textInput();
    field->setFocus();
    field->selectAll();
    for (const char* end : {InputField::focusOut, InputField::entered})
        field->listen(end, method<&PopulationSignScreen::finishEditing>(this));
}

void PopulationSignScreen::finishEditing()
{
    const auto commit = [this] {
        const Ref<PlayerInfo> player = CoreEngine::playerInfo();
        const std::string name = _farmNameInput->getText();
        if (name != player->farmName())
            player->renameFarm(name);
        _farmNameInput->textInput()->clearFocus();
    };
    answer({this, commit});
}

// The purchase

void PopulationSignScreen::updateBuyButton()
{
    _buyButton->setVisible(populationPrice() > 0 && hasMetSlackers());
    _buyButton->setPrice(populationPrice(), PlayerInfo::CURRENCY_ZIZAZUVI);
}

void PopulationSignScreen::onBought(PopulationGrowth growth)
{
    _buyButton->setTouchable(false);
    updateBuyButton();
    _overlay->play(growth, method<&PopulationSignScreen::onPurchaseShown>(this));
}

void PopulationSignScreen::onPurchaseShown()
{
    _buyButton->setTouchable(true);
    if (isOpen())
        SlackerCapacityIncreaseDialog::open({});
}

} // namespace zezuvuro
