#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/rules/tending.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

using namespace corvex;

/// The tool under the finger; its origin is the finger's place. Layout "draggableTendingToolIcon".
///
/// Items: "waterTool", "guanoTool", "harvestTool" (with "harvestQuad", the area that picks, and the blades "leftBlade"
/// and "rightBlade"), "spiderMiteTool", "helpTool", "mysterySeedTool", and "speechBubble" with "text".
/// Keys: the can and the swatter tilt by up to "rotatingToolMaxRotation" degrees, over "rotatingToolDistance" points
/// below "rotatingToolOriginY". "pouringPlace" is where can and bag are held over the plant, in its space.
class DraggableTendingToolIcon : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

    ToolId tool() const { return _tool; }
    void setup(ToolId tool);
    void showSpeechBubble(const std::string& text, Color textColor);
    Rectangle harvestArea(const Space& space) const;
    /// Closes the shears for a moment.
    void snip() { _secondsSinceSnip = 0; }
    /// The drag carries the icon outside of all screens, where there are no ticks: its owner calls this.
    void advance(double seconds);
    /// Shrinks back into the tool's button at `home`. What was dropped on its plant is emptied there first, if it is a
    /// can or a bag. For an icon that lies in the plant again. It disposes itself at the end.
    void flyHome(Point home, bool isDropped);

private:
    double _originY = 0;
    double _distance = 0;
    double _maxRotation = 0;
    ToolId _tool = TOOL_NONE;
    Ref<SpriteBase> _picture;
    double _secondsSinceSnip = 1;
    Point _pouringPlace;
    Motion _flight;
};

} // namespace zezuvuro
