#include "zezuvuro/ui/hud/element/EmeraldPotButton.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/ads/VideoAdManager.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/ui/hud/element/TimerPill.h"

namespace zezuvuro {

void EmeraldPotButton::setupFromLayout(const Value& itemDescriptor)
{
    const auto number = [&](std::string_view key) { return LayoutUtil::getNumberValue(itemDescriptor, key); };
    _homePosition = {number("homeX"), number("homeY")};
    _growOpPosition = {number("growOpX"), number("growOpY")};
    AnimatedButton::setupFromLayout(itemDescriptor);
}

void EmeraldPotButton::init()
{
    AnimatedButton::init();
    _pill = requireLayoutItem<TimerPill>("animationPanel.timerPill");
    _isFeatureEnabled = TweakableData::getEmeraldPotEnabled();
    _unlockLevel = TweakableData::getEmeraldPotUnlockLevel();
    _homeDisplaySeconds = TweakableData::getEmeraldPotHudMinDisplayTime() * 60;
    setDoUpdate(_isFeatureEnabled);
}

void EmeraldPotButton::setButtonLocation(HudState state)
{
    _hudState = state;
    setPosition(state == HudState::growOp ? _growOpPosition : _homePosition);
    updateState();
}

void EmeraldPotButton::onUpdateAfterChildren(double millis)
{
    updateState();
    AnimatedButton::onUpdateAfterChildren(millis);
}

bool EmeraldPotButton::isOffered(int secondsLeft) const
{
    if (!_isFeatureEnabled || CoreEngine::isVisiting() || CoreEngine::playerInfo()->level() < _unlockLevel)
        return false;
    if (_hudState == HudState::homeScreen)
        return secondsLeft > 0 && secondsLeft <= _homeDisplaySeconds;
    return _hudState == HudState::growOp && _isClayPotInView
        && (secondsLeft > 0 || VideoAdManager::instance()->isAdAvailable(EMERALD_POT_PLACEMENT));
}

void EmeraldPotButton::updateState()
{
    const int secondsLeft = CoreEngine::playerInfo()->emeraldPotSecondsLeft();
    setVisible(isOffered(secondsLeft));
    _pill->setVisible(secondsLeft > 0);
    if (visible())
        _pill->setSeconds(secondsLeft);
}

} // namespace zezuvuro
