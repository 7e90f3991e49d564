#include "zezuvuro/ui/flow/LevelUpQueue.h"

#include "corvex/core/GameLoop.h"
#include "stage/DelayedCall.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"
#include "zezuvuro/ui/hud/FloatingRewardManager.h"

namespace zezuvuro {

namespace {

constexpr double SECONDS_PER_WAIT = 0.1;
constexpr int MAX_WAITS = 80;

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
    _waits = 0;
    openDialog();
}

void LevelUpQueue::openDialog()
{
    if (CoreEngine::isRestarting()) // It began while rewards were flying. The saved player gains the level again.
        return;
    if (FloatingRewardManager::isAnyFlying() && ++_waits < MAX_WAITS)
        return GameLoop::instance()->addAnimatable(
            own(make<DelayedCall>(method<&LevelUpQueue::openDialog>(this), SECONDS_PER_WAIT)));
    LevelUpRewardsDialog::open({.level = _levels.front(), .onCollected = method<&LevelUpQueue::onCollected>(this)});
}

void LevelUpQueue::onCollected()
{
    _levels.pop_front();
    _isShowing = false;
    showNextLevelUpDialog();
}

} // namespace zezuvuro
