#pragma once

#include "corvex/core/Runtime.h"
#include "corvex/ui/tooltips/Tooltip.h"

namespace corvex {

class ScreenLayer;

/// Shows a text beside whatever the mouse hovers over, if it was registered. Layouts register their items with the keys
/// "tooltip", "tooltipMode" and "tooltipPosition".
class TooltipManager : public Object {
public:
    static constexpr Life life = Life::untilFullRestart;
    static Ref<TooltipManager> instance() { return Runtime::current().service<TooltipManager>(); }

    /// Where tooltips are shown, and the layout that they are made of. Has to come before the first registration.
    void init(const Ref<ScreenLayer>& screenLayer, const std::string& tooltipLayoutName);

    /// Replaces what the target had. Ends with the target.
    void registerTooltip(const Ref<DisplayObject>& target, const TooltipData& tooltip);
    void unRegisterTooltip(const Ref<DisplayObject>& target);
    /// Without it, registrations are ignored.
    bool isAvailable() const { return _isAvailable; }
    void setIsAvailable(bool isAvailable) { _isAvailable = isAvailable; }

    double fadeDelay = 0; ///< Seconds.
    double fadeTime = 0;  ///< 0 shows it at once.
    int padding = 10;     ///< To the target, the pointer and the edges of the screen.
    bool enabled = true;

protected:
    void onDispose() override;

private:
    struct Entry {
        WeakRef<DisplayObject> target;
        TooltipData data;
    };

    void onTouch(Event& event);
    void onFrame();
    void show(const Entry& entry);
    void hide();
    void place();

    Ref<ScreenLayer> _screenLayer;
    std::string _tooltipLayoutName;
    std::vector<Entry> _tooltips;
    Ref<Tooltip> _currentTooltip; // While it shows.
    WeakRef<DisplayObject> _currentTarget;
    Point _touchCoords;
    bool _isAvailable = true;
};

} // namespace corvex
