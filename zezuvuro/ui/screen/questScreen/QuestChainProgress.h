#pragma once

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/data/serialization/quests/QuestChainInfo.h"
#include "zezuvuro/ui/widget/Motion.h"

#include <array>

namespace zezuvuro {

/// The time that a chain has left. Layout "limitedTimeQuestTimer"; child "timerText"; layout key "timeAlarmColor".
class QuestTimer : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void onUpdateAfterChildren(double millis) override;

    /// Null hides the timer.
    void setCountdown(const Ref<Countdown>& countdown);
    void setExpired();

private:
    void showTime();

    Ref<TextField> _timerText;
    Ref<Countdown> _countdown;
    Color _alarmColor = 0;
    int _alarmSeconds = 0;
    int _shownSeconds = -1;
};

/// One step in a chain's bar: a dot, or a star for the last step of a quest. It pops when its state changes.
///
/// Layout "questChainProgressIcon". Children: "dotIcon", and "questChainRibbon" with "on" and "off". Layout keys:
/// "colorLocked", "colorComplete", "colorActive", "colorAvalible"; "spacingDots" and "spacingRibbons", which are half
/// the width that it takes; "animPopOutTime", "animPopInTime".
class QuestChainProgressIcon : public SpriteBase {
public:
    enum class State { locked, complete, active, activeAttract, avalible };

    void setupFromLayout(const Value& itemDescriptor) override;

    void show(State state, bool isRibbon);
    std::optional<State> state() const { return _state; }
    int getIconSpacing() const { return _isRibbon ? _spacingRibbons : _spacingDots; }

private:
    void pulse();

    std::optional<State> _state;
    bool _isRibbon = false;
    std::array<Color, 5> _colors = {}; // By state.
    int _spacingDots = 0;
    int _spacingRibbons = 0;
    double _popOutSeconds = 0;
    double _popInSeconds = 0;
    Motion _pop;
    Motion _pulse;
};

/// The bar in a chain's row: an icon for each step of each quest, and the timer.
///
/// Children: "backgroundNineSlice", "iconHolder", "timerExpiredText", "limitedTimeQuestTimer". Layout keys:
/// "iconBarPadding", "minWidth".
class QuestChainProgressTile : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

    void updateInfo(QuestChainInfo& chain);

private:
    /// Returns the width that the icons take.
    int updateProgressIcons(QuestChainInfo& chain);
    Ref<QuestChainProgressIcon> iconAt(std::size_t slot);

    std::vector<Ref<QuestChainProgressIcon>> _icons;
    int _iconBarPadding = 0;
    int _minWidth = 0;
};

} // namespace zezuvuro
