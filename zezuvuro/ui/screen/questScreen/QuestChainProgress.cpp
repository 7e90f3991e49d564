#include "zezuvuro/ui/screen/questScreen/QuestChainProgress.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/TimeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/ui/flow/buildLayout.h"

namespace zezuvuro {

namespace {

using State = QuestChainProgressIcon::State;

State stateOfOpenStep(QuestChainInfo& chain, int questIndex, int step)
{
    if (questIndex != chain.currentQuestDataListIndex())
        return questIndex < chain.currentQuestDataListIndex() ? State::complete : State::avalible;
    const Ref<QuestInfo> quest = chain.getQuestInfo(questIndex);
    if (step != quest->currentStepNum())
        return step < quest->currentStepNum() ? State::complete : State::avalible;
    return quest->isReadyToClaim() ? State::activeAttract : State::active;
}

} // namespace

// QuestTimer

void QuestTimer::setupFromLayout(const Value& itemDescriptor)
{
    _alarmColor = LayoutUtil::getColorValue(itemDescriptor, "timeAlarmColor", 0xFF3F3F);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void QuestTimer::init()
{
    SpriteBase::init();
    _timerText = requireLayoutItem<TextField>("timerText");
    _alarmSeconds = TweakableData::getLimitedTimeQuestAlarmTime();
}

void QuestTimer::setCountdown(const Ref<Countdown>& countdown)
{
    _countdown = countdown;
    setVisible(countdown != nullptr);
    showTime();
}

void QuestTimer::setExpired()
{
    _countdown = nullptr;
    _timerText->setTextId("LIMITED_TIME_QUEST_TIMER_EXPIRED");
}

void QuestTimer::onUpdateAfterChildren(double millis)
{
    SpriteBase::onUpdateAfterChildren(millis);
    showTime();
}

void QuestTimer::showTime()
{
    if (!_countdown)
        return;
    if (_countdown->finished())
        return setExpired();
    const int seconds = secondsLeft(_countdown);
    if (std::exchange(_shownSeconds, seconds) == seconds)
        return;
    _timerText->setText(TimeUtils::countdownText(seconds));
    if (seconds <= _alarmSeconds)
        _timerText->setColor(_alarmColor);
}

// QuestChainProgressIcon

void QuestChainProgressIcon::setupFromLayout(const Value& itemDescriptor)
{
    const auto color = [&](const char* key, Color otherwise) {
        return LayoutUtil::getColorValue(itemDescriptor, key, otherwise);
    };
    const Color active = color("colorActive", 0xFFFFFF);
    _colors = {
        color("colorLocked", 0), color("colorComplete", 0xEBB201), active, active, color("colorAvalible", 0xCC6D00)};
    _spacingDots = LayoutUtil::getIntValue(itemDescriptor, "spacingDots", 11);
    _spacingRibbons = LayoutUtil::getIntValue(itemDescriptor, "spacingRibbons", 22);
    _popOutSeconds = LayoutUtil::getNumberValue(itemDescriptor, "animPopOutTime", 0.7);
    _popInSeconds = LayoutUtil::getNumberValue(itemDescriptor, "animPopInTime", 0.7);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void QuestChainProgressIcon::show(State state, bool isRibbon)
{
    if (_state && _state != state && _isRibbon == isRibbon)
        _pop.play(this, {{_popOutSeconds, "easeOut", {.scale = 0}}, {_popInSeconds, "easeOutElastic", {.scale = 1}}});
    _state = state;
    _isRibbon = isRibbon;

    const Color color = _colors.at(static_cast<std::size_t>(state));
    const auto dot = requireLayoutItem<SpriteBase>("dotIcon");
    dot->setVisible(!isRibbon);
    dot->setColor(color);
    getLayoutItem("questChainRibbon")->setVisible(isRibbon);
    getLayoutItem("questChainRibbon.on")->setVisible(state == State::complete || state == State::activeAttract);
    requireLayoutItem<SpriteBase>("questChainRibbon.off")->setColor(color);
    if (!_pulse.isPlaying())
        pulse();
}

void QuestChainProgressIcon::pulse()
{
    if (_isRibbon && _state == State::activeAttract)
        _pulse.play(requireLayoutItem<SpriteBase>("questChainRibbon"),
            {{0.4, "easeInOut", {.scale = 1.25}}, {0.4, "easeInOut", {.scale = 1}}},
            method<&QuestChainProgressIcon::pulse>(this));
}

// QuestChainProgressTile

void QuestChainProgressTile::setupFromLayout(const Value& itemDescriptor)
{
    _iconBarPadding = LayoutUtil::getIntValue(itemDescriptor, "iconBarPadding", 0);
    _minWidth = LayoutUtil::getIntValue(itemDescriptor, "minWidth", 0);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void QuestChainProgressTile::updateInfo(QuestChainInfo& chain)
{
    const auto timer = requireLayoutItem<QuestTimer>("limitedTimeQuestTimer");
    const Ref<DisplayObject> iconHolder = getLayoutItem("iconHolder");
    iconHolder->setVisible(!chain.isExpired());
    getLayoutItem("timerExpiredText")->setVisible(chain.isExpired());
    if (chain.isExpired())
        return timer->setExpired();

    timer->setCountdown(chain.countdownEnd());
    const int iconsWidth = updateProgressIcons(chain);
    const int width = std::max(iconsWidth + _iconBarPadding, _minWidth);
    getLayoutItem("backgroundNineSlice")->setWidth(width);
    iconHolder->setX((width - iconsWidth) / 2.0);
}

int QuestChainProgressTile::updateProgressIcons(QuestChainInfo& chain)
{
    bool isLocked = false; // One locked quest locks all that follow it.
    std::size_t slot = 0;
    int x = 0;
    for (int questIndex = 0; const Ref<QuestData>& quest : chain.questDataList()) {
        isLocked |= quest->playerLevel > CoreEngine::playerInfo()->level();
        for (int step = 0; step < quest->numSteps(); ++step) {
            const Ref<QuestChainProgressIcon> icon = iconAt(slot++);
            icon->show(
                isLocked ? State::locked : stateOfOpenStep(chain, questIndex, step), step == quest->numSteps() - 1);
            icon->setX(x + icon->getIconSpacing());
            x += 2 * icon->getIconSpacing();
        }
        ++questIndex;
    }
    return x;
}

Ref<QuestChainProgressIcon> QuestChainProgressTile::iconAt(std::size_t slot)
{
    if (slot == _icons.size()) {
        _icons.push_back(buildLayout<QuestChainProgressIcon>("questChainProgressIcon"));
        requireLayoutItem<SpriteBase>("iconHolder")->addChild(_icons.back());
    }
    return _icons.at(slot);
}

} // namespace zezuvuro
