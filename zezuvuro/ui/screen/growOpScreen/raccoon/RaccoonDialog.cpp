#include "zezuvuro/ui/screen/growOpScreen/raccoon/RaccoonDialog.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/Runtime.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/TimeUtils.h"
#include "stage/Quad.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/contraption/productCosts.h"
#include "zezuvuro/data/serialization/player/PlayerWallet.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/ItemObject.h"
#include "zezuvuro/data/static/AwardableData.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/ContraptionData.h"
#include "zezuvuro/data/static/MysteryBoxData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/Shortfall.h"
#include "zezuvuro/ui/dialog/contraption/offerMissingInputs.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/hud/HudState.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/buttons/PriceButton.h"
#include "zezuvuro/ui/widget/CellInset.h"
#include "zezuvuro/ui/widget/costs/InputResourceDisplay.h"
#include "zezuvuro/ui/widget/MarkedText.h"

namespace zezuvuro {

namespace {

constexpr SlotId ERRAND{0};

} // namespace

void RaccoonDialog::open()
{
    const Ref<ContraptionInfo> raccoon = CoreEngine::playerInfo()->getContraption("raccoon");
    openScreen<RaccoonDialog>("raccoonDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [raccoon](RaccoonDialog& dialog) { dialog.setup(raccoon); }, {.owner = raccoon});
}

Ref<DisplayObject> RaccoonDialog::generateModal()
{
    const Rectangle screen = ScreenManager::instance()->bounds();
    const auto backdrop = make<Quad>(screen.width, screen.height);
    backdrop->setAlpha(0);
    return backdrop;
}

void RaccoonDialog::setup(const Ref<ContraptionInfo>& raccoon)
{
    _raccoon = raccoon;
    own(Hud::holdState(HudState::hidden));
    showOutput();
    requireLayoutItem<MarkedText>("time")->setText(TimeUtils::durationText(raccoon->getSlotRuntime(ERRAND)));
    const auto inputs = requireLayoutItem<CellInset>("inputPanel");
    const std::vector<InputResourceData> costs = productCosts(*raccoon, ERRAND);
    for (const InputResourceData& cost : costs)
        inputs->addCell<InputResourceDisplay>("inputResourceCell")->setupWithInputResource(cost);
    inputs->arrange();

    const bool hasInputs = raccoon->hasResourcesToRunProductSlot(ERRAND);
    const auto start = onTap("startButton", method<&RaccoonDialog::sendOff>(this));
    start->setVisible(hasInputs);
    start->setEnabled(raccoon->canMakeProduct(ERRAND));
    const auto buy = onTap<PriceButton>("instantStartButton", method<&RaccoonDialog::offerMissingInputs>(this));
    buy->setVisible(!hasInputs);
    buy->setPrice(Shortfall(costs).zizazuviNeeded(), PlayerWallet::CURRENCY_ZIZAZUVI);
}

void RaccoonDialog::showOutput()
{
    const Ref<ContraptionData> data = _raccoon->data();
    requireLayoutItem<TextField>("description")->setTextId(data->getProductTextIdForProductSlot(ERRAND.value));

    // A box with several things in it keeps its secret.
    const Ref<ItemObject> output = _raccoon->getSlotOutput(ERRAND);
    std::string icon = output ? output->icon() : "";
    if (const auto box = output ? MysteryBoxPoolData::getPoolDataById(output->id) : nullptr) {
        const auto pool = make<MysteryBoxPool>(box);
        if (const auto entries = pool->getAllAvailableEntryIds(); entries.size() == 1)
            icon = pool->getIconForID(entries.front());
    }
    requireLayoutItem<AwardIcon>("icon")->showImage(AssetManager::instance()->hasTexture(icon) ? icon : "raccoon_sack");
    if (output)
        requireLayoutItem<TextField>("output")->setTextId("HELP_FRIEND_REWARD",
            Value::record({{"amount", output->quantity},
                {"name", AwardableData::getNounForAward(typeOfItem(output->id), output->id, output->quantity)}}));
}

void RaccoonDialog::offerMissingInputs()
{
    zezuvuro::offerMissingInputs(*_raccoon, ERRAND, method<&RaccoonDialog::sendOff>(this));
}

void RaccoonDialog::sendOff()
{
    if (_raccoon->isIdle() && _raccoon->hasResourcesToRunProductSlot(ERRAND)) {
        _raccoon->startProduction(ERRAND);
        globalEvents()->dispatch(Events::RACCOON_SENT_OFF);
    }
    dismiss();
}

} // namespace zezuvuro
