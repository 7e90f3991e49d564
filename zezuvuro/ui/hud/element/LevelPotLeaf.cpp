#include "zezuvuro/ui/hud/element/LevelPotLeaf.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/ThreeSliceProgressBar.h"
#include "corvex/utils/NumberUtils.h"
#include "stage/Quad.h"
#include "stage/Tween.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PlayerLevelData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr double secondsToFill = 0.4;

/// Null at the last level.
Ref<PlayerLevelData> nextLevel()
{
    return PlayerLevelData::getLevelDataForLevel(CoreEngine::playerInfo()->level() + 1);
}

/// Experience may exceed what is needed while level-ups are held back.
double progressTowards(const PlayerLevelData& level)
{
    return level.xp > 0 ? std::clamp(CoreEngine::playerInfo()->experience() / level.xp, 0.0, 1.0) : 0;
}

} // namespace

void LevelPotLeaf::setupFromLayout(const Value& itemDescriptor)
{
    _fillBottom = LayoutUtil::getNumberValue(itemDescriptor, "fillBottom");
    _fillTop = LayoutUtil::getNumberValue(itemDescriptor, "fillTop");
    RewardButton::setupFromLayout(itemDescriptor);
}

void LevelPotLeaf::init()
{
    RewardButton::init();
    _levelText = _panel->requireLayoutItem<TextField>("levelText");
    _oneDigitFontSize = _levelText->fontSize();
    const auto fill = _panel->requireLayoutItem<SpriteBase>("fill");
    _fillMask = make<Quad>(fill->width(), fill->height(), 0xFFFFFF);
    fill->setMask(_fillMask);
    refresh();
}

void LevelPotLeaf::refresh()
{
    if (_isRewardAnnounced)
        return;
    if (const int level = CoreEngine::playerInfo()->level(); level != _shownLevel) {
        showLevel(level);
        setFillRatio(0);
    }
    const Ref<PlayerLevelData> next = nextLevel();
    const auto filling = make<Tween>(this, secondsToFill, "easeOut");
    filling->animate<&LevelPotLeaf::fillRatio, &LevelPotLeaf::setFillRatio>(next ? progressTowards(*next) : 0);
    if (_filling)
        removeAnimatable(_filling.lock());
    addAnimatable(filling);
    _filling = filling;
}

void LevelPotLeaf::showLevel(int level)
{
    _shownLevel = level;
    _levelText->setFontSize(std::round(_oneDigitFontSize * (level < 10 ? 90 : level < 100 ? 77 : 65) / 90));
    _levelText->setTextId("HUD_LEVEL", Value::record({{"amount", level}}));
}

void LevelPotLeaf::setFillRatio(double ratio)
{
    _fillRatio = ratio;
    _fillMask->setY(std::lerp(_fillBottom, _fillTop, ratio));
}

void LevelPotLeaf::onFloatingRewardCreated(RewardType /*type*/, int /*amount*/)
{
    _isRewardAnnounced = true;
}

void LevelPotLeaf::onFloatingRewardHit(RewardType /*type*/, int /*amount*/, Callback<> onComplete)
{
    std::vector<Motion::Step> steps = {{0.33, "easeOut", {.scale = 1.27}}, {0.5, "easeOutBack", {.scale = 1}}};
    if (!_isPersistent)
        steps.push_back({0.5, "easeInBack", {.scale = 0}});
    _scaling.play(_panel, steps);
    _isRewardAnnounced = false;
    refresh();
    onComplete.callOnce();
}

void LevelSpeechBubble::refresh()
{
    const Ref<PlayerLevelData> next = nextLevel();
    requireLayoutItem<ThreeSliceProgressBar>("content.xpProgressBar")->setProgress(next ? progressTowards(*next) : 1);
    // Experience goes on counting at the top: a new version may bring more levels.
    textBox()->setTextId(next ? "HUD_XP_SPEECH_BUBBLE_PROGRESS" : "HUD_SPEECH_BUBBLE_MAX_LEVEL",
        Value::record({{"current", NumberUtils::formatNumber(CoreEngine::playerInfo()->experience())},
            {"target", NumberUtils::formatNumber(next ? next->xp : 0)}}));
}

} // namespace zezuvuro
