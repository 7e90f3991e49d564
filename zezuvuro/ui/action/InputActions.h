#pragma once

#include "stage/DelayedCall.h"
#include "zezuvuro/ui/action/ScriptAction.h"
#include "zezuvuro/ui/action/TapFilterOverlay.h"

namespace zezuvuro {

/// Swallows all touches but those on the named objects. With a `waitTime` it waits that many seconds. Without one it
/// completes at once, and the block lasts until `name` is removed from the scope.
class BlockTapAction : public ScriptAction {
public:
    static constexpr double NO_WAIT = -1;

    explicit BlockTapAction(std::string name = "", double waitTime = NO_WAIT, std::vector<std::string> filterList = {});

    void pause() override;

private:
    void begin() override;
    void resume() override;
    void end() override;
    Ref<TapFilterOverlay> makeOverlay() const;

    std::string _name;
    double _waitTime;
    std::vector<std::string> _filterList;
    Ref<TapFilterOverlay> _overlay;
    Ref<DelayedCall> _timer;
};

/// Makes an object untouchable and fades it out while a finger is down; with `show` it is seen only then. That lasts
/// until `actionName` is removed from the scope.
class TouchHideAction : public InstantAction {
public:
    explicit TouchHideAction(std::string toHideName = "", std::string actionName = "", bool show = false);

private:
    void perform() override;

    std::string _toHideName;
    std::string _actionName;
    bool _show;
};

} // namespace zezuvuro
