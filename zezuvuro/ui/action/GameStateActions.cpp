/*
 * Changes the player's state so that a script can set up its next lesson: flags, gifts, plots,
 * level and coins. The instant steps do their work within perform. Two steps wait instead: a gift
 * until it is granted or its placement is settled, and asset loading until its callback. A gift
 * goes through the reward dialog, through placement on the map, or straight to the player.
 */
#include "zezuvuro/ui/action/GameStateActions.h"

#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialManager.h"
#include "zezuvuro/data/rewards/RewardKind.h"
#include "zezuvuro/data/serialization/growOp/GrowOpFloorInfo.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/rules/RewardDelivery.h"
#include "zezuvuro/ui/dialog/rewards/RewardDialog.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotPanel.h"

#include <algorithm>

namespace zezuvuro {

namespace {

// Shared by the dialog, the direct award and the gift box, so a gift is booked under the same
// source whichever way it takes.
constexpr std::string_view grantSource = "grantItemAction";

} // namespace

SetTutorialFlagAction::SetTutorialFlagAction(std::string key, const Value& value) : _key(std::move(key)), _value(value)
{
    saves("key", _key);
    saves("value", _value);
}

void SetTutorialFlagAction::perform()
{
    TutorialManager::instance()->setTutorialFlag(_key, _value);
}

// Gifts

GrantItemAction::GrantItemAction(std::string type, std::string item, int quantity, std::string subSource,
    bool showDialog, std::string dialogTitleLoc, std::string dialogContentLoc)
    : _type(std::move(type))
    , _item(std::move(item))
    , _quantity(quantity)
    , _subSource(std::move(subSource))
    , _showDialog(showDialog)
    , _dialogTitleLoc(std::move(dialogTitleLoc))
    , _dialogContentLoc(std::move(dialogContentLoc))
{
    saves("type", _type);
    saves("item", _item);
    saves("quantity", _quantity);
    saves("subSource", _subSource);
    saves("showDialog", _showDialog);
    saves("dialogTitleLoc", _dialogTitleLoc);
    saves("dialogContentLoc", _dialogContentLoc);
}

// Each run takes one of three ways to complete: the dialog's onGranted, onPlaced once placement is
// settled, or the last line here. Adding a second completion to one of them would finish the step
// twice.
void GrantItemAction::begin()
{
    const auto reward = make<AwardData>(_type, _item, _quantity);
    if (_showDialog)
        return RewardDialog::open({.title = _dialogTitleLoc,
            .message = _dialogContentLoc,
            .delivery = RewardDelivery::of({.rewards = {reward},
                .source = std::string(grantSource),
                .subSource = _subSource,
                .onGranted = method<&GrantItemAction::complete>(this)})});

    // Both conditions are needed to wait for a placement. If either is false, no callback is set,
    // and the step has to complete right after the award.
    const bool needsPlace = reward->type()->place && reward->exists();
    PlayerRewards::AwardOptions options;
    // The callback holds its own reference to the reward, since this method may have returned by
    // the time the player decides.
    if (needsPlace)
        options.onGranted = {this, [this, reward](bool isPlaced) { onPlaced(*reward, isPlaced); }};
    CoreEngine::playerInfo()->award(reward, {.source = grantSource, .subSource = _subSource}, options);
    if (!needsPlace)
        complete();
}

/// What the player did not place on the map waits in the gift box.
void GrantItemAction::onPlaced(const AwardData& reward, bool isPlaced)
{
    // The gift box is filled before the step completes, so the next step already finds the item
    // there.
    if (!isPlaced)
        CoreEngine::playerInfo()->addGiftItem(
            reward.type(), _item, _quantity, {.source = grantSource, .subSource = _subSource});
    complete();
}

void GrantGizmoUpgradeCurrencyAction::perform()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    std::vector<Ref<GizmoData>> gizmos = GizmoData::getAvailableGizmos();
    // The stable sort keeps gizmos of equal rank in the order they were listed, so the choice
    // among them does not vary.
    std::ranges::stable_sort(gizmos, &GizmoData::gizmoSort);
    for (const Ref<GizmoData>& gizmo : gizmos) {
        // The requirements for level 0 are taken as the price of unlocking.
        const std::optional<RarityCostData> unlock = gizmo->getUpgradeRequirementsForLevel(0);
        // Passes over gizmos that the player owns, that cannot be unlocked yet, or that have no
        // price. If the first is owned, the second is locked and the third costs 20, the player
        // gets 20 of the third one's currency.
        if (player->gizmos()->getByDataId(gizmo->key()) || !gizmo->canUnlock() || !unlock || !unlock->currency)
            continue;
        const InputResourceData& price = *unlock->currency;
        // Returning from the loop limits the grant to a single gizmo's price.
        return player->award(make<AwardData>(price.type(), price.item, toInt32(price.quantity)),
            {.source = "GrantGizmoUpgradeCurrencyAction", .subSource = _subSource});
    }
    Debugger::logWarning(this, "No gizmo can be unlocked for a price.");
}

// Plants

PlantAction::PlantAction(int floorIndex, int plotIndex, std::string action)
    : _floorIndex(floorIndex), _plotIndex(plotIndex), _action(std::move(action))
{
    saves("floorIndex", _floorIndex);
    saves("plotIndex", _plotIndex);
    saves("action", _action);
}

void PlantAction::perform()
{
    const Ref<PlotInfo> plot = CoreEngine::playerInfo()->getPlotInfo(FloorIndex{_floorIndex}, _plotIndex);
    // A wrong index stops here with its numbers, before the plot is used.
    if (!plot)
        throw Error("Floor ", _floorIndex, " has no plot ", _plotIndex, ".");
    // Words are compared whole, so one that matches nothing leaves the plot as it is.
    if (_action == "GROW")
        plot->forceGrow();
    if (_action == "READY_TO_WATER")
        plot->forceReadyToWater();
    // "PAUSE" matches both tests of the first pair and stops both timers. "UNPAUSE_WATER" matches
    // only the second test of the second pair, so it releases watering and leaves growth alone.
    for (const auto& [word, isPaused] : {std::pair("PAUSE", true), std::pair("UNPAUSE", false)}) {
        if (_action == word || _action == concat({word, "_GROW"}))
            plot->setGrowPaused(isPaused);
        if (_action == word || _action == concat({word, "_WATER"}))
            plot->setWaterPaused(isPaused);
    }
}

void SetMysterySeedAction::perform()
{
    // Does nothing if the panel is not found or shows no plot, unlike PlantAction, which throws.
    if (const Ref<PlotPanel> panel = find<PlotPanel>(_plotName); panel && panel->plotInfo())
        panel->plotInfo()->setMysterySeedOverride(_plantId);
}

// Progress

ForceLevelUpAction::ForceLevelUpAction(int level) : _level(level)
{
    saves("level", _level);
}

void ForceLevelUpAction::perform()
{
    CoreEngine::playerInfo()->setLevel(_level);
    CoreEngine::playerInfo()->resetExperience();
}

ResetTutorialStateAction::ResetTutorialStateAction(std::string subSource, std::string resetPlant)
    : _subSource(std::move(subSource)), _resetPlant(std::move(resetPlant))
{
    saves("subSource", _subSource);
    saves("resetPlant", _resetPlant);
}

void ResetTutorialStateAction::perform()
{
    constexpr int coinsAfterReset = 100;
    constexpr const char* source = "resetTutorialStateAction";
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    // Works by the difference, so the change is booked as a gain or a loss. With 30 coins, missing
    // is 70 and 70 are added; with 250 it is -150 and 150 are removed. Exactly 100 goes to the
    // second case with an amount of zero.
    if (const double missing = coinsAfterReset - player->coins(); missing > 0)
        player->addCurrency(
            "coins", toInt32(missing), {.source = source, .subSource = _subSource, .itemName = "tutorial"});
    else
        player->removeCurrency("coins", -missing, {.source = source, .subSource = _subSource});
    player->clearStash();
    player->resetLevel();
    player->resetPlantMastery(_resetPlant);
    // Only the first floor is reset; further floors stay as they are, and a player without floors
    // is left alone.
    if (!player->growOpFloors().empty())
        player->growOpFloors().front()->resetToOneEmptyPlot();
}

void LoadAssetsAction::begin()
{
    load(loadList, [this] { complete(); });
}

} // namespace zezuvuro
