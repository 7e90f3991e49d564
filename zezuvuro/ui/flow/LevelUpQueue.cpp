#include "zezuvuro/ui/flow/LevelUpQueue.h"

#include "corvex/core/LayoutManager.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"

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
    const Ref<ScreenBase> dialog = LayoutManager::instance()->createScreen("levelUpRewardsDialog");
    const auto onAvailable = [this](const Ref<ScreenBase>& screen) {
        const int level = _levels.front();
        _levels.pop_front();
        dynamic_cast<ILevelUpDialog&>(*screen).setLevel(level, method<&LevelUpQueue::onClosed>(this));
    };
    _isShowing = true;
    ScreenManager::instance()->queueScreen(SCREEN_LAYER_CONFIRMATION, dialog,
        {.onAvailable = {this, onAvailable}, .onUnavailable = {this, [this] { _isShowing = false; }}});
}

void LevelUpQueue::onClosed()
{
    _isShowing = false;
    showNextLevelUpDialog();
}

} // namespace zezuvuro
