#include "zezuvuro/ui/flow/LevelUpQueue.h"

#include "corvex/core/GameLoop.h"
#include "stage/DelayedCall.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/dialog/levelUp/afterLevelUp.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpUnlocksDialog.h"
#include "zezuvuro/ui/flow/ScreenBlock.h"
#include "zezuvuro/ui/hud/FloatingRewardManager.h"

namespace zezuvuro {

namespace {

constexpr double secondsPerWait = 0.1;
constexpr int maxWaitsBeforeRewards = 80;
constexpr int maxWaitsBeforeUnlocks = 20; // Meanwhile the player can do nothing.

} // namespace

void LevelUpQueue::add(int level)
{
    _levels.push_back(level);
    showNextLevelUpDialog();
}

void LevelUpQueue::showNextLevelUpDialog()
{
    if (_isShowing || _levels.empty() || CoreEngine::startupInProgress())
        return;
    _isShowing = true;
    afterFlights(maxWaitsBeforeRewards, method<&LevelUpQueue::openRewards>(this));
}

void LevelUpQueue::afterFlights(int maxWaits, WeakCallback<> next)
{
    if (!CoreEngine::isPlaying()) // It began while rewards were flying. The saved player gains the level again.
        return;
    if (!FloatingRewardManager::isAnyFlying() || maxWaits == 0)
        return next();
    GameLoop::instance()->addAnimatable(own(make<DelayedCall>(
        Callback<>(this, [this, maxWaits, next] { afterFlights(maxWaits - 1, next); }), secondsPerWait)));
}

void LevelUpQueue::openRewards()
{
    LevelUpRewardsDialog::open({.level = _levels.front(), .onCollected = method<&LevelUpQueue::onCollected>(this)});
}

void LevelUpQueue::onCollected()
{
    if (CoreEngine::playerInfo()->hasUnlocksForLevel(_levels.front()))
        _screenBlock = blockScreen();
    afterFlights(maxWaitsBeforeUnlocks, method<&LevelUpQueue::openUnlocks>(this));
}

void LevelUpQueue::openUnlocks()
{
    const int level = _levels.front();
    _levels.pop_front();
    _screenBlock = nullptr;
    if (CoreEngine::playerInfo()->hasUnlocksForLevel(level))
        LevelUpUnlocksDialog::open(level);
    else
        askForRatingAfterLevelUp();
    _isShowing = false;
    showNextLevelUpDialog();
}

} // namespace zezuvuro
