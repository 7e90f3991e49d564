#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/rules/tending.h"

namespace stage {
class DragDrop;
class Touch;
} // namespace stage

namespace zezuvuro {

using namespace corvex;

class DraggableTendingToolIcon;
class PlotInfo;

/// One drag of a tending tool, from the press to its end. It locks the HUD's buttons, and a harvest outside the
/// tutorials also holds back saving, so that a sweep is saved as one. Both end with this object, however the drag does.
class ToolDrag : public Object {
public:
    /// `source` gets the drag's events, with its plot under "plotInfo". The icon starts at `home` in the source.
    ToolDrag(const Ref<SpriteBase>& source, const Ref<PlotInfo>& plot, ToolId tool, Point home);

    void start(const Ref<Touch>& touch);
    /// The source has got its "dragComplete" when this returns.
    void cancel();
    /// For every tick. The tool may change under the finger.
    void update(ToolId tool, double seconds);
    /// Ends this object. The icon goes back into the tool's button, which may be pressed meanwhile.
    void flyBack(bool isDropped);

    /// The finger has only touched the tool, and is up again.
    bool isTap() const;

    const Ref<DraggableTendingToolIcon>& icon() const { return _icon; }

protected:
    void onDispose() override;

private:
    WeakRef<SpriteBase> _source;
    WeakRef<DragDrop> _dragDrop;
    Ref<PlotInfo> _plot;
    Ref<Touch> _touch;
    Point _touchStart; // On the stage.
    Point _home;
    Ref<DraggableTendingToolIcon> _icon;
};

} // namespace zezuvuro
