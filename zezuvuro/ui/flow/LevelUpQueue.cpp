#include "zezuvuro/ui/flow/LevelUpQueue.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"

namespace zezuvuro {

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
    LevelUpRewardsDialog::open({.level = _levels.front(), .onCollected = method<&LevelUpQueue::onCollected>(this)});
}

void LevelUpQueue::onCollected()
{
    _levels.pop_front();
    _isShowing = false;
    showNextLevelUpDialog();
}

} // namespace zezuvuro
