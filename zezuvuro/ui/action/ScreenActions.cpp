#include "zezuvuro/ui/action/ScreenActions.h"

#include "corvex/core/ScreenManager.h"
#include "zezuvuro/ui/flow/openScreen.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"

namespace zezuvuro {

SwitchScreenAction::SwitchScreenAction(std::string targetScreenName, std::string layerName)
    : _screenName(std::move(targetScreenName)), _layerName(std::move(layerName))
{
    saves("screenName", _screenName);
    saves("layerName", _layerName);
}

void SwitchScreenAction::begin()
{
    const Callback<> done = method<&SwitchScreenAction::complete>(this);
    if (_screenName == ZeScreenManager::GROW_OP_SCREEN)
        ZeScreenManager::instance()->openGrowOpScreen({}, done);
    else
        openScreen<ScreenBase>(_screenName, _layerName, [done](ScreenBase&) { done(); }, {.onFailed = done});
}

ForceExitScreenAction::ForceExitScreenAction(std::string layerName) : _layerName(std::move(layerName))
{
    saves("layerName", _layerName);
}

void ForceExitScreenAction::perform()
{
    ScreenManager::instance()->popScreen(_layerName);
}

} // namespace zezuvuro
