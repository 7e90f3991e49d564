#include "zezuvuro/ui/dialog/contraption/ProductPanel.h"

#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/contraption/productCosts.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/Shortfall.h"
#include "zezuvuro/rules/Staffing.h"
#include "zezuvuro/ui/dialog/contraption/ContraptionProductButton.h"
#include "zezuvuro/ui/dialog/contraption/HintBubble.h"
#include "zezuvuro/ui/dialog/contraption/offerMissingInputs.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"
#include "zezuvuro/ui/widget/costs/InputResourceDisplay.h"

namespace zezuvuro {

void ProductPanel::init()
{
    SpriteBase::init();
    for (int i = 0; i < MAX_BUTTONS; ++i) {
        const auto button =
            onTap<ContraptionProductButton>(*this, concat({"productButton", i}), {this, [this, i] { select(i); }});
        const auto explain = [this, i] { explainDisabledProduct(_firstVisibleProduct + i, *_buttons[i]); };
        button->listen(ButtonBase::triggeredDisabled, {this, explain});
        _buttons.push_back(button);
    }
    onTap(*this, "productArrowLeft", {this, [this] { page(-1); }});
    onTap(*this, "productArrowRight", {this, [this] { page(1); }});
    for (const Ref<ButtonBase>& button : {onTap(*this, "completeButton", method<&ProductPanel::start>(this)),
             onTap(*this, "instantCompleteButton", method<&ProductPanel::offerMissingInputs>(this))})
        button->listen(ButtonBase::triggeredDisabled, method<&ProductPanel::explainDisabledStart>(this));
}

void ProductPanel::setup(Ref<ContraptionInfo> contraption, Ref<HintBubble> hint, WeakCallback<> onStarted)
{
    _contraption = std::move(contraption);
    _hint = std::move(hint);
    _onStarted = std::move(onStarted);
    _contraption->listen(ContraptionInfo::EVENT_MAINTENANCE_ENDED, method<&ProductPanel::updateProductSlots>(this));
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&ProductPanel::updateProductSlots>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&ProductPanel::updateProductSlots>(this));
    updateProductSlots();
}

bool ProductPanel::isBusy() const
{
    const UpgradeBuildingIdentifier building(_contraption->data()->key());
    return !_contraption->isIdle() || CoreEngine::playerInfo()->upgradeInfo()->isCurrentlyUpgrading(building);
}

bool ProductPanel::isOffered(int product) const
{
    return product < _contraption->numWorkers() && _contraption->canMakeProduct(SlotId{product});
}

// Showing

void ProductPanel::updateProductSlots()
{
    showStrip();
    showRecipe();
    showStartButtons();
}

void ProductPanel::showStrip()
{
    requireLayoutItem<ButtonBase>("productArrowLeft")->setEnabled(_firstVisibleProduct > 0);
    requireLayoutItem<ButtonBase>("productArrowRight")->setEnabled(_firstVisibleProduct + MAX_BUTTONS < productCount());
    const ContraptionData& data = *_contraption->data();
    int product = _firstVisibleProduct;
    for (const Ref<ContraptionProductButton>& button : _buttons) {
        button->setVisible(product < productCount());
        if (button->visible())
            button->setup({.icon = data.getProductIconIdForProductSlot(product),
                .count = data.getCountForProductSlot(product),
                .isEnabled = isOffered(product),
                .isSelected = product == _selectedProduct});
        ++product;
    }
}

void ProductPanel::showRecipe()
{
    const ContraptionData& data = *_contraption->data();
    const int experience = data.getXpBonusForProductSlot(_selectedProduct) + calculateBonusValue(*_contraption);
    requireLayoutItem<TextField>("title")->setTextId(data.getProductNameIdForProductSlot(_selectedProduct));
    requireLayoutItem<MarkedText>("experienceText")->setText(concat({"+", experience}));
    requireLayoutItem<MarkedText>("timerText")
        ->setText(TimeUtils::durationText(_contraption->getSlotRuntime(SlotId{_selectedProduct})));

    const auto container = requireLayoutItem<SpriteBase>("requirementContainer");
    const std::vector<InputResourceData> inputs = productCosts(*_contraption, SlotId{_selectedProduct});
    double hiddenWidth = 0;
    for (int i = 0; i < MAX_INPUTS; ++i) {
        const auto cell = container->requireLayoutItem<InputResourceDisplay>(concat({"inputItem", i}));
        cell->setVisible(std::cmp_less(i, inputs.size()));
        if (cell->visible())
            cell->setupWithInputResource(inputs[i]);
        else
            hiddenWidth += container->getLayoutItem("inputItem1")->x();
    }
    container->setPivotX(-hiddenWidth / 2);
}

void ProductPanel::showStartButtons()
{
    const Shortfall shortfall(productCosts(*_contraption, SlotId{_selectedProduct}));
    const auto complete = requireLayoutItem<ButtonBase>("completeButton");
    const auto instant = requireLayoutItem<PriceButton>("instantCompleteButton");
    complete->setVisible(shortfall.isEmpty());
    instant->setVisible(!shortfall.isEmpty());
    instant->setPrice(shortfall.zizazuviNeeded(), PlayerInfo::CURRENCY_ZIZAZUVI);
    const bool canStart = isOffered(_selectedProduct) && !isBusy();
    complete->setEnabled(canStart);
    instant->setEnabled(canStart);
}

// Taps

void ProductPanel::page(int step)
{
    _firstVisibleProduct = std::clamp(_firstVisibleProduct + step, 0, std::max(0, productCount() - MAX_BUTTONS));
    showStrip();
}

void ProductPanel::select(int button)
{
    _selectedProduct = _firstVisibleProduct + button;
    updateProductSlots();
}

void ProductPanel::explainDisabledProduct(int product, const DisplayObject& anchor)
{
    const int workers = product + 1;
    const int unlockLevel = _contraption->data()->getServingLevel(workers)->unlockLevel;
    if (!_contraption->canMakeProduct(SlotId{product}))
        _hint->showOver(anchor, "RECIPE_WITHDRAWN");
    else if (workers > _contraption->level() && unlockLevel > CoreEngine::playerInfo()->level())
        _hint->showOver(anchor, "UPGRADE_LEVEL_LOCKED", Value::record({{"level", unlockLevel}}));
    else
        _hint->showOver(
            anchor, workers == 1 ? "WORKER_REQUIRED" : "WORKER_REQUIRED_PLURAL", Value::record({{"amount", workers}}));
}

void ProductPanel::explainDisabledStart()
{
    const Ref<DisplayObject> button = getLayoutItem("completeButton");
    if (isBusy())
        _hint->showOver(*button, "CONTRAPTION_BUSY");
    else
        explainDisabledProduct(_selectedProduct, *button);
}

void ProductPanel::start()
{
    if (isBusy() || !_contraption->hasResourcesToRunProductSlot(SlotId{_selectedProduct}))
        return;
    globalEvents()->unlisten(Events::PLAYER_INFO_UPDATED, method<&ProductPanel::updateProductSlots>(this));
    _contraption->startProduction(SlotId{_selectedProduct});
    _onStarted();
}

void ProductPanel::offerMissingInputs()
{
    zezuvuro::offerMissingInputs(*_contraption, SlotId{_selectedProduct}, method<&ProductPanel::start>(this));
}

} // namespace zezuvuro
