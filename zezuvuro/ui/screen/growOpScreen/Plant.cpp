#include "zezuvuro/ui/screen/growOpScreen/Plant.h"

#include "base/Text.h"
#include "corvex/core/Runtime.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/core/tutorial/TutorialScope.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HarvestPlantDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/PlantInfoDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/GrownPlant.h"
#include "zezuvuro/ui/screen/growOpScreen/PlantSigns.h"
#include "zezuvuro/ui/screen/growOpScreen/Seedling.h"
#include "zezuvuro/ui/screen/growOpScreen/sparkle.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/HappinessBar.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/TendingTool.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/ToolDrag.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

namespace {

/// From the soil to the middle of a sparkle around a young plant, with the place that the sparkle has in its animation.
constexpr Point SPARKLE_OFFSET{-80, -245};

} // namespace

void Plant::init()
{
    SpriteBase::init();
    _pot = onTap(*this, "pot", method<&Plant::onClick>(this));
    _seedling = _pot->requireLayoutItem<Seedling>("seedlingContainer");
    _plantContainer = _pot->requireLayoutItem<SpriteBase>("plantContainer");
    _ripeGlow = _pot->requireLayoutItem<SpriteBase>("ripeGlow");
    _tendingTool = requireLayoutItem<TendingTool>("tendingTool");
    _happinessBar = requireLayoutItem<HappinessBar>("happinessBar");
    _signs = requireLayoutItem<PlantSigns>("signs");
    _seedling->setVisible(false);
    _seedlingScale = _seedling->scaleX();
    setTouchable(false);
    listenToTool();
}

void Plant::onDispose()
{
    if (const Ref<ToolDrag> drag = std::exchange(_drag, nullptr))
        drag->dispose();
    _plotInfo = nullptr;
    SpriteBase::onDispose();
}

void Plant::setup(const Ref<PlotInfo>& plotInfo)
{
    _plotInfo = plotInfo;
    refresh();
}

bool Plant::hasLivePlot() const
{
    return _plotInfo && !_plotInfo->isDisposed();
}

void Plant::activate()
{
    _enabled = true;
    setTouchable(true);
}

void Plant::deactivate()
{
    _enabled = false;
    setTouchable(false);
    cancelDrag();
}

void Plant::refresh()
{
    if (!hasLivePlot())
        return;
    _signs->refresh(*_plotInfo);
    if (_plotInfo->hasPlant())
        _happinessBar->setHappiness(_plotInfo->currentYield(), _plotInfo->targetYield(), _hasRefreshed);
    _hasRefreshed = true;

    if (std::exchange(_wasEmpty, !_plotInfo->hasPlant()) && isGrowing(*_plotInfo)) {
        removeFadingPlant();
        _stage = _plotInfo->getCurrentSeedlingState();
        if (_seedling->puppet() && _seedling->puppet()->hasAnimation(concat({_stage, "Plant"})))
            playTendingAnimation("Plant");
    }
    if (_plotInfo->canHarvestPlant())
        globalEvents()->dispatch(Events::GROW_OP_NOTIFICATION);
}

void Plant::onUpdateAfterChildren(double millis)
{
    if (hasLivePlot()) {
        _signs->updateTimer(*_plotInfo);
        sweep();
        updatePlantVisual();
        updateTool(millis / 1000);
        _happinessBar->setShown(_enabled && _plotInfo->hasPlant() && !CoreEngine::isVisiting() && !_dialog.isOpen());
    }
    SpriteBase::onUpdateAfterChildren(millis);
}

// The display

bool Plant::isAnimating() const
{
    if (!hasLivePlot())
        return false;
    const bool isRipening = _plotInfo->canHarvestPlant() && !(_grownPlant && _grownPlant->hasAppeared());
    return _tendingAnimationPlaying || plantFading() || (isRipening && seedlingAnimation().empty());
}

std::string Plant::seedlingAnimation() const
{
    const PlotInfo& plot = *_plotInfo;
    if (plot.canHarvestPlant()) {
        if (plot.potentialSpiderMiteReward())
            return std::string(PlotInfo::SEEDLING_STATE_SAPLING);
        if (plot.spiderMiteSpawned)
            return concat({PlotInfo::SEEDLING_STATE_SAPLING, "SpiderMites"});
        return isUnrevealedMysterySeed(plot) ? std::string(PlotInfo::MYSTERY_SEED_STATE_READY) : "";
    }
    const bool isPromised = _drag && (_tendingTool->tool() == TOOL_WATER || _tendingTool->tool() == TOOL_GUANO);
    return concat({plot.getCurrentSeedlingState(), plot.spiderMiteSpawned ? "SpiderMites" : isPromised ? "Shine" : ""});
}

void Plant::updatePlantVisual()
{
    if (_grownPlant && (!_plotInfo->canHarvestPlant() || _grownPlant->plantId() != _plotInfo->plantId())) {
        std::exchange(_grownPlant, nullptr)->removeFromParent(Then::dispose); // A script or a cheat has taken it.
        _harvestDialogDisplayed = _tendingAnimationPlaying = false;
        _glowFade.play(_ripeGlow, {{0.3, "linear", {.alpha = 0}}});
    }
    if (!_plotInfo->hasPlant()) {
        _seedling->setVisible(false);
        return;
    }
    if (_tendingAnimationPlaying)
        return;
    const std::string animation = seedlingAnimation();
    if (animation.empty())
        return showGrownPlant();
    _seedling->setPlant(_plotInfo->plantData()->nameLocId());
    const std::string stage(_plotInfo->getCurrentSeedlingState());
    if (const std::string before = std::exchange(_stage, stage); before != stage && _seedling->visible())
        springUp();
    _seedling->setVisible(true);
    if (_grownPlant)
        _grownPlant->setVisible(false);
    if (animation != _seedling->animation()) {
        _seedling->showStage(animation);
        _signs->refresh(*_plotInfo);
    }
}

/// The next stage of growth comes out of the soil, and not in one frame.
void Plant::springUp()
{
    _seedling->setScale(0.45 * _seedlingScale);
    _growth.play(_seedling, {{0.45, "easeOutBack", {.scale = _seedlingScale}}});
    playSparkle(*_plantContainer, "SmallSparkle", SPARKLE_OFFSET);
}

void Plant::showGrownPlant()
{
    if (_plotInfo->finalYield() == 0) // Not settled yet.
        return;
    if (!_grownPlant) {
        removeFadingPlant();
        _grownPlant = make<GrownPlant>(_plotInfo, addToTutorialScope(concat({"ripe_", _plotInfo->plantId()}), this));
        _plantContainer->addChild(_grownPlant);
    }
    _grownPlant->setVisible(_grownPlant->isReady());
    if (!_grownPlant->isReady())
        return;
    _seedling->setVisible(false);
    if (_grownPlant->hasAppeared())
        return;

    _tendingAnimationPlaying = true;
    _harvestDialogDisplayed = _harvestDialogDisplayed || _plotInfo->harvestedAmount() > 0;
    if (!CoreEngine::isVisiting()) {
        _plotInfo->removeHelpRequest();
        _glowFade.play(_ripeGlow, {{1, "easeOut", {.alpha = 1}}});
    }
    _signs->refresh(*_plotInfo);
    _grownPlant->appear(method<&Plant::onRipe>(this));
}

void Plant::onRipe()
{
    _tendingAnimationPlaying = false;
    globalEvents()->dispatch(Events::PLANT_READY_TO_HARVEST, _plotInfo->describePlant());
}

void Plant::removeFadingPlant()
{
    if (const Ref<GrownPlant> plant = std::exchange(_fadingPlant, nullptr))
        plant->removeFromParent(Then::dispose);
}

void Plant::endFading()
{
    if (!_fadingPlant)
        return;
    removeFadingPlant();
    while (_plantContainer->numChildren() > 0)
        _plantContainer->getChildAt(0)->removeFromParent(Then::dispose);
    _glowFade.stop();
    _ripeGlow->setAlpha(0);
}

void Plant::playTendingAnimation(std::string_view ending)
{
    _tendingAnimationPlaying = true;
    _seedling->setVisible(true);
    _seedling->playOnce(concat({_stage, ending}), method<&Plant::onTendingAnimationEnd>(this));
}

void Plant::onTendingAnimationEnd()
{
    _tendingAnimationPlaying = false;
    if (std::exchange(_harvestDialogPending, false) && hasLivePlot() && _plotInfo->canHarvestPlant())
        showHarvestDialog();
}

// Taps

void Plant::onClick()
{
    if (CoreEngine::isVisiting() || !hasLivePlot())
        return;
    cancelDrag();
    const bool skipsSummary = isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_HARVESTING_DIALOG);
    if (!_plotInfo->hasPlant()) {
        if (!plantFading())
            dispatch(ButtonBase::triggered);
    } else if (_plotInfo->potentialSpiderMiteReward()) {
        takeMiteReward(_signs->pendingRewardPosition());
    } else if (_plotInfo->spiderMiteSpawned) {
        return;
    } else if (_plotInfo->hasHelpOffer()) {
        acceptHelp();
    } else if (_tendingAnimationPlaying && !(_grownPlant && _grownPlant->hasAppeared())) {
        _tendingAnimationPlaying = skipsSummary;
    } else if (_plotInfo->canHarvestPlant() && _plotInfo->harvestedAmount() == 0 && !_harvestDialogDisplayed) {
        if (skipsSummary && !isUnrevealedMysterySeed(*_plotInfo))
            onSummaryClosed();
        else
            showHarvestDialog();
    } else if (!isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_PLANT_INFO_DIALOG) && !_dialog.isOpen()) {
        _dialog = PlantInfoDialog::open(_plotInfo);
    }
}

void Plant::showHarvestDialog()
{
    _harvestDialogPending = false;
    if (isUnrevealedMysterySeed(*_plotInfo)) {
        _plotInfo->setMysterySeedRevealed(true);
        playSparkle(*_plantContainer, "DialogSparklesYield", _seedling->getBounds(_plantContainer).center());
        playEffect(RewardSounds::sparkle);
    } else if (!_dialog.isOpen()) {
        _dialog = HarvestPlantDialog::open(_plotInfo,
            {.onConfirm = method<&Plant::onSummaryClosed>(this), .onShearsTaken = method<&Plant::onShearsTaken>(this)});
    }
}

void Plant::onSummaryClosed()
{
    _harvestDialogDisplayed = hasLivePlot() && _plotInfo->canHarvestPlant();
}

void Plant::onShearsTaken(const Ref<Touch>& touch)
{
    onSummaryClosed();
    if (!_harvestDialogDisplayed)
        return;
    _tendingTool->setTool(TOOL_HARVEST);
    startDrag(touch);
}

} // namespace zezuvuro
