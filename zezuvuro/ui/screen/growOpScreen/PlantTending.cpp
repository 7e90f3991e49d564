// The plant's side of its tool's drags, the harvest among them.

#include "zezuvuro/ui/screen/growOpScreen/Plant.h"

#include "base/Convert.h"
#include "corvex/core/Runtime.h"
#include "stage/DragDrop.h"
#include "stage/Stage.h"
#include "stage/Touch.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/growOp/PendingSpiderMiteRewardData.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/friendHelp.h"
#include "zezuvuro/rules/harvest.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/ui/flow/offerMoreRoom.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/screen/growOpScreen/dialog/HelpRewardDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/GrownPlant.h"
#include "zezuvuro/ui/screen/growOpScreen/growRoom.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/offerSeed.h"
#include "zezuvuro/ui/screen/growOpScreen/PlantSigns.h"
#include "zezuvuro/ui/screen/growOpScreen/Seedling.h"
#include "zezuvuro/ui/screen/growOpScreen/sparkle.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/BouncingReward.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/DraggableTendingToolIcon.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/HappinessBar.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/TendingTool.h"
#include "zezuvuro/ui/screen/growOpScreen/tending/ToolDrag.h"
#include "zezuvuro/ui/widget/PuppetView.h"

#include <algorithm>

namespace zezuvuro {

namespace {

/// Where the splat lands in its own animation.
constexpr Point SPLAT_CENTER{170, 180};
constexpr Point MITE_REWARD_LANDING{240, 1060};
/// After another tool has done its work. A second pull of the can would spend the guano that hangs in its place.
constexpr double GUANO_DELAY = 0.5;

} // namespace

void Plant::listenToTool()
{
    _tendingTool->listen(TendingTool::TENDING_TOOL_DRAG_START,
        {this, [this](Event& event) { startDrag(event.data()["touch"].as<Touch>()); }});
    globalEvents()->listen(Events::PLANT_GUANOED, method<&Plant::onGuanoed>(this)); // Upgrades tend it, too.
    listen(DragEvent::dragEnter, method<&Plant::onDragEnter>(this));
    listen(DragEvent::dragExit, method<&Plant::unHighlight>(this));
    listen(DragEvent::dragComplete, method<&Plant::onDragComplete>(this));
}

ToolId Plant::wantedTool() const
{
    if (!_enabled || _isToolSuppressed || plantFading())
        return TOOL_NONE;
    const ToolId tool = chooseTool(*_plotInfo, _harvestDialogDisplayed);
    return tool == TOOL_GUANO && _secondsWithoutGuano > 0 ? TOOL_NONE : tool;
}

void Plant::updateTool(double seconds)
{
    _secondsWithoutGuano = _tendingAnimationPlaying ? GUANO_DELAY : std::max(0.0, _secondsWithoutGuano - seconds);
    const ToolId tool = wantedTool();
    _tendingTool->setTool(tool, tool == TOOL_GUANO ? _plotInfo->getGuanoRequiredToFinish() : 0);
    if (_drag && tool == TOOL_NONE) // The plant has ripened under the finger.
        cancelDrag();
    else if (_drag)
        _drag->update(tool, seconds);

    const bool isWanted = tool != TOOL_NONE && !_drag;
    if (isWanted && !_tendingTool->isShowing())
        _tendingTool->show();
    else if (!isWanted && _tendingTool->isShowing())
        _tendingTool->hide(false);
}

// The drag

void Plant::startDrag(const Ref<Touch>& touch)
{
    stage()->dragDrop()->cancel();
    _tendingTool->hide(true);
    if (_grownPlant)
        _grownPlant->liftTool();
    const Point home = _tendingTool->requireLayoutItem<SpriteBase>("toolIcon")->localToGlobal({});
    _drag = make<ToolDrag>(this, _plotInfo, _tendingTool->tool(), globalToLocal(home));
    _drag->start(touch);
    countRoomAction("harvest_plant"); // Whatever the tool: the counter has always meant drags.
    dispatch(TENDING_TOOL_START_DRAG);
}

void Plant::cancelDrag()
{
    if (_drag)
        _drag->cancel();
}

void Plant::onDragEnter(Event& event)
{
    if (!_drag || event.data()["plotInfo"].as<PlotInfo>() != _plotInfo)
        return;
    static_cast<DragEvent&>(event).accept();
    highlight();
}

void Plant::onDragComplete(Event& event)
{
    const Ref<ToolDrag> drag = std::exchange(_drag, nullptr);
    if (!drag)
        return;
    const bool isDropped = static_cast<DragEvent&>(event).isDropped();
    const bool isTap = drag->isTap();
    drag->flyBack(isDropped);
    unHighlight();
    dispatch(TENDING_TOOL_STOP_DRAG);
    if (isDropped && hasLivePlot())
        useTool(_tendingTool->tool());
    else if (isTap && hasLivePlot())
        dispatch(TENDING_TOOL_TAPPED);
}

void Plant::highlight()
{
    const int target = _plotInfo->targetYield();
    if (_tendingTool->tool() == TOOL_WATER)
        _happinessBar->showPotentialHappiness(_plotInfo->currentYield() + 1, target);
    else if (_tendingTool->tool() == TOOL_GUANO)
        _happinessBar->showPotentialHappiness(target, target);
}

void Plant::unHighlight()
{
    if (hasLivePlot() && _plotInfo->hasPlant())
        _happinessBar->showPotentialHappiness(_plotInfo->currentYield(), _plotInfo->targetYield());
}

// What the tools do

void Plant::useTool(ToolId tool)
{
    _secondsWithoutGuano = GUANO_DELAY;
    switch (tool) {
    case TOOL_WATER:
        if (!waterPlant(_plotInfo))
            return;
        showWatering();
        countRoomAction("water_plant");
        return dispatch(Events::PLANT_WATERED);
    case TOOL_GUANO: return finishWithGuano(_plotInfo);
    case TOOL_SPIDER_MITE: return squashSpiderMite();
    case TOOL_HELP:
        if (helpWithPlant(_plotInfo))
            showWatering();
        return;
    case TOOL_ACCEPT_HELP: return acceptHelp();
    case TOOL_MYSTERY_SEED: return offerMysterySeed(_plotInfo);
    case TOOL_HARVEST: // Works during its drag.
    case TOOL_HELP_DISABLED:
    case TOOL_NONE: return;
    }
}

void Plant::showWatering()
{
    playEffect(ZeZuvuroSounds::plantWater);
    playTendingAnimation("Water");
}

void Plant::onGuanoed(Event& event)
{
    if (!stage() || event.data()["plotInfo"].as<PlotInfo>() != _plotInfo)
        return;
    playEffect(ZeZuvuroSounds::plantGuano);
    playTendingAnimation("Guano");
    countRoomAction("guano_plant");
    _harvestDialogPending = toText(event.data()["guanoSource"]) == "upgrade";
}

void Plant::acceptHelp()
{
    const bool wasGrowing = isGrowing(*_plotInfo);
    if (!acceptFriendsHelp(_plotInfo))
        return;
    if (wasGrowing) {
        showWatering();
    } else if (_plotInfo->harvestedAmount() == 0) { // It shows its new yield.
        if (const Ref<GrownPlant> plant = std::exchange(_grownPlant, nullptr))
            plant->removeFromParent(Then::dispose);
        _tendingAnimationPlaying = false;
    }
    refresh();
}

void Plant::squashSpiderMite()
{
    if (!zezuvuro::squashSpiderMite(_plotInfo))
        return;
    const auto target = _seedling->part<DisplayObject>("splatTarget");
    const Point place = target ? target->localToGlobal({}) : _signs->pendingRewardPosition();
    playEffect(ZeZuvuroSounds::spiderMiteSquish);
    playSparkle(*this, "Splat", globalToLocal(place) - SPLAT_CENTER);
    countRoomAction("squash_spider_mite");
    takeMiteReward(place);
}

void Plant::takeMiteReward(Point from)
{
    const Ref<PendingSpiderMiteRewardData> reward = _plotInfo->potentialSpiderMiteReward();
    if (!reward)
        return;
    if (!hasRoomForMiteReward(*_plotInfo))
        return HelpRewardDialog::openNoRoom(
            reward, {_plotInfo, [plot = _plotInfo] { plot->setPotentialSpiderMiteReward(nullptr); }});
    BouncingReward::launch(flightOf(*reward->awardData, from), MITE_REWARD_LANDING, BouncingReward::DIRECTION_LEFT);
    zezuvuro::takeMiteReward(_plotInfo);
}

// The harvest

void Plant::sweep()
{
    if (!_drag || _drag->icon()->tool() != TOOL_HARVEST || !_grownPlant || !_grownPlant->hasAppeared()
        || !_plotInfo->canHarvestPlant())
        return;
    if (!_grownPlant->sweep(_drag->icon()->harvestArea(_grownPlant)))
        return;
    if (!canPickBud(*_plotInfo)) {
        cancelDrag();
        return offerMoreRoom("stash");
    }
    _drag->icon()->snip();
    _grownPlant->pickBud();
    if (hasLivePlot() && _plotInfo->harvestedAmount() >= _plotInfo->finalYield()) {
        cancelDrag();
        showEndOfHarvest();
        endHarvest(_plotInfo);
    }
}

void Plant::showEndOfHarvest()
{
    _harvestDialogDisplayed = false;
    _fadingPlant = std::exchange(_grownPlant, nullptr);
    playSparkle(*_plantContainer, "DialogSparklesYield", _fadingPlant->bounds().center());
    _fadingPlant->fadeAway(method<&Plant::removeFadingPlant>(this));
    _glowFade.play(_ripeGlow, {{1, "easeIn", {.alpha = 0}}});
}

} // namespace zezuvuro
