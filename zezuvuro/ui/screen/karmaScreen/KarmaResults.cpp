/*
 * Leads the player through the finished contests, one result at a time. Each result runs through
 * the steps actions, rewards and trophy, where rewards are left out if there are none, and
 * claiming it brings up the next result or ends the show. The step in _step and the motion in
 * _closing together decide what a tap on fast forward does. The hold in _saveBlock keeps saving
 * blocked and also tells whether the overlay is showing.
 */
#include "zezuvuro/ui/screen/karmaScreen/KarmaResults.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaActionRow.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaAwards.h"
#include "zezuvuro/ui/screen/karmaScreen/TierText.h"
#include "zezuvuro/ui/widget/CelebrationBurst.h"
#include "zezuvuro/ui/widget/fitInBox.h"

#include <algorithm>

namespace zezuvuro {

namespace {

// The scale is set to 0 at once, so that the sprite stays unseen during the delay.
void popIn(Motion& motion, const Ref<SpriteBase>& sprite, double delaySeconds, double seconds = 0.4)
{
    sprite->setScale(0);
    motion.play(sprite, {Motion::wait(delaySeconds), {seconds, "easeOutBack", {.scale = 1}}});
}

} // namespace

void KarmaResults::setupFromLayout(const Value& itemDescriptor)
{
    _actionsArea = LayoutUtil::getRectValue(itemDescriptor, "actionsArea").value();
    _actionSpacing = LayoutUtil::getNumberValue(itemDescriptor, "actionSpacing");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void KarmaResults::init()
{
    SpriteBase::init();
    onTap(*this, "FFButton", method<&KarmaResults::fastForward>(this));
    onTap(*this, "claimButton", method<&KarmaResults::claim>(this));
}

void KarmaResults::onDispose()
{
    // Lets saving go on if the overlay is disposed of before the last claim.
    _saveBlock = nullptr;
    SpriteBase::onDispose();
}

void KarmaResults::show(WeakCallback<> onAllClaimed)
{
    _onAllClaimed = std::move(onAllClaimed);
    _saveBlock = SaveManager::instance()->blockSaving();
    setVisible(true);
    showNextResult();
}

void KarmaResults::showNextResult()
{
    // Takes a copy of the first result, which the steps use until the claim; after a claim the
    // next result is expected in first place. Ranks count from 0, so rank 0 reads as first.
    _result = KarmaManager::instance()->contestResults().at(0);
    requireLayoutItem<TextField>("positionText")
        ->setTextId("KARMA_POSITION_TEXT", Value::record({{"position", NumberUtils::makeOrdinal(_result->rank + 1)}}));
    requireLayoutItem<TierText>("tierText")->showTier(_result->tier);
    buildActions();
    playActions();
}

void KarmaResults::showOnly(std::initializer_list<std::string_view> ids)
{
    for (const char* id : {"resultActions", "duffleBag", "rewards", "bgRays", "trophy", "FFButton", "claimButton"})
        item(id)->setVisible(std::ranges::count(ids, id) > 0);
}

void KarmaResults::fastForward()
{
    // The first tap completes the deeds, the second moves on to the rewards, or straight to the
    // trophy if there are none. In the rewards step it again takes one tap to complete and one to
    // go on.
    if (_step == Step::actions && _closing.isPlaying())
        completeActions();
    else if (_step == Step::actions && _result->rewards.size() > 0)
        playRewards();
    else if (_step == Step::rewards && _closing.isPlaying())
        completeRewards();
    else
        playTrophy();
}

// The deeds

void KarmaResults::buildActions()
{
    const Ref<SpriteBase> list = item("resultActions");
    list->removeChildren(0, -1, Then::dispose);
    const auto addLine = [&](const Ref<SpriteBase>& line) {
        line->setY(list->numChildren() * _actionSpacing);
        list->addChild(line);
    };
    _rows.clear();
    for (const Value& action : _result->actions.items()) {
        _rows.push_back(buildLayout<KarmaActionRow>("karmaResultAction"));
        _rows.back()->setupWithResult(action);
        addLine(_rows.back());
    }
    // The tally takes the line after the last deed: with three deeds and a spacing of 40 it lies
    // at 120.
    _tally = buildLayout<SpriteBase>("finalKarmaTally");
    _tally->requireLayoutItem<TextField>("karmaCount")->setText("= " + NumberUtils::formatNumber(_result->karma));
    addLine(_tally);
    // Measured before playActions() shrinks the tally to 0, and with all lines in place.
    fitInBox(list, _actionsArea, 1);
}

void KarmaResults::playActions()
{
    _step = Step::actions;
    showOnly({"resultActions", "FFButton"});
    popIn(_place, item("positionText"), 0.2); // When the screen has come in.
    popIn(_opening, item("tierText"), 0.6);
    // Three rows start at 1.1, 1.35 and 1.6 seconds, which leaves 1.85, so the tally follows at
    // 2.15. It has to start last, as fast forward takes the step as moving for as long as _closing
    // plays.
    double delaySeconds = 1.1;
    for (const Ref<KarmaActionRow>& row : _rows)
        row->popIn(std::exchange(delaySeconds, delaySeconds + 0.25));
    popIn(_closing, _tally, delaySeconds + 0.3);
}

void KarmaResults::completeActions()
{
    // The motions stop first and the final scales are set by hand, since a motion may be stopped
    // at any point, even during its wait.
    _place.stop();
    _opening.stop();
    _closing.stop();
    item("positionText")->setScale(1);
    item("tierText")->setScale(1);
    _tally->setScale(1);
    for (const Ref<KarmaActionRow>& row : _rows)
        row->showAtOnce();
}

// The rewards

void KarmaResults::playRewards()
{
    _step = Step::rewards;
    showOnly({"bgRays", "duffleBag", "rewards", "FFButton"});
    requireLayoutItem<CelebrationBurst>("bgRays")->throwConfetti();
    const Ref<SpriteBase> bag = item("duffleBag");
    if (const std::string image = _result->tier + "DuffleBag"; AssetManager::instance()->hasTexture(image))
        bag->setImage(image);
    // An earlier result may have left the bag enlarged and faded out, so both values are set anew.
    bag->setScale(0);
    bag->setAlpha(1);
    _opening.play(
        bag, {Motion::wait(0.2), {0.4, "easeOutBack", {.scale = 1.3}}, Motion::wait(1), {0.3, "linear", {.alpha = 0}}});

    const auto rewards = requireLayoutItem<KarmaRewardRow>("rewards");
    rewards->show(_result->rewards);
    rewards->setAlpha(0);
    // The wait of 1.9 seconds is the length of the bag's whole motion, 0.2 + 0.4 + 1 + 0.3, so the
    // rewards appear when the bag has gone. Change the two together.
    _closing.play(rewards, {Motion::wait(1.9), {0.3, "linear", {.alpha = 1}}});
}

void KarmaResults::completeRewards()
{
    _opening.stop();
    _closing.stop();
    item("duffleBag")->setVisible(false);
    item("rewards")->setAlpha(1);
}

// The trophy and the claim

void KarmaResults::playTrophy()
{
    // Set before the tier is checked, because claim() does nothing in any other step.
    _step = Step::trophy;
    if (_result->tier == KarmaManager::TIER_NONE)
        return claim(); // There is no trophy to collect.
    showOnly({"bgRays", "trophy", "claimButton"});
    requireLayoutItem<CelebrationBurst>("bgRays")->throwConfetti();
    item("trophy")->setImage(_result->tier + "Trophy");
    popIn(_opening, item("trophy"), 0.4, 1);
    // It grows from nothing, so that one tap too many on fast forward does not claim.
    const bool isFirstOfTier = !CoreEngine::playerInfo()->karmaTrophies.contains(_result->tier);
    // For a first trophy the button is complete at 1.4 seconds, together with the trophy (0.4 +
    // 1). Otherwise it is ready at 0.4, when the trophy only begins to grow.
    popIn(_closing, item("claimButton"), isFirstOfTier ? 1.2 : 0.2, 0.2);
}

void KarmaResults::claim()
{
    // The step stays at trophy after the last claim, so it takes isShowing() as well to stop a
    // second one.
    if (_step != Step::trophy || !isShowing())
        return;
    const Ref<Hold> saveBlock = std::exchange(_saveBlock, nullptr); // Ends here if the claim throws.
    const Ref<KarmaManager> karma = KarmaManager::instance();
    karma->claimResult();
    if (karma->hasContestResults()) {
        // Handing the same hold back leaves no moment between two results in which a save could
        // slip in.
        _saveBlock = saveBlock;
        showNextResult();
    } else {
        setVisible(false);
        _onAllClaimed();
    }
}

} // namespace zezuvuro
