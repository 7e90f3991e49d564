#include "zezuvuro/ui/screen/growOpScreen/tending/HappinessBar.h"

#include "corvex/ui/widget/ThreeSliceProgressBar.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

namespace zezuvuro {

void HappinessBar::setupFromLayout(const Value& itemDescriptor)
{
    _smileys.read(itemDescriptor);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void HappinessBar::init()
{
    SpriteBase::init();
    setAlpha(0);
}

void HappinessBar::showPotentialHappiness(int level, int maxLevel)
{
    requireLayoutItem<ThreeSliceProgressBar>("progressBar")->setProgress(maxLevel > 0 ? double(level) / maxLevel : 1);
    if (const std::string& face = _smileys.forHappiness(level, maxLevel); std::exchange(_face, face) != face)
        requireLayoutItem<AwardIcon>("smiley.face")->showImage(face);
}

void HappinessBar::setHappiness(int level, int maxLevel, bool animate)
{
    showPotentialHappiness(level, maxLevel);
    const bool wasFull = std::exchange(_isFull, level == maxLevel);
    if (animate && _isFull && !wasFull)
        celebrate();
}

void HappinessBar::celebrate()
{
    _innerFlash.play(
        requireLayoutItem<SpriteBase>("innerGlow"), {{0.16, "linear", {.alpha = 1}}, {0.2, "easeOut", {.alpha = 0}}});
    _flash.play(requireLayoutItem<SpriteBase>("glow"),
        {Motion::wait(0.16), {0.06, "linear", {.alpha = 1}}, {0.33, "easeOut", {.alpha = 0}}});
    _bounce.play(requireLayoutItem<SpriteBase>("smiley"),
        {{0.06, "easeIn", {.scale = 0.93}}, {0.1, "easeOut", {.scale = 1.24}}, {0.23, "easeIn", {.scale = 0.84}},
            {0.13, "easeOut", {.scale = 1}}});
}

void HappinessBar::setShown(bool isShown)
{
    if (std::exchange(_isShown, isShown) != isShown)
        _fade.play(this, {{0.5, isShown ? "easeOut" : "easeIn", {.alpha = isShown ? 1 : 0}}});
}

} // namespace zezuvuro
