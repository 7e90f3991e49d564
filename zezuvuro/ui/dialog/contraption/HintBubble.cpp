#include "zezuvuro/ui/dialog/contraption/HintBubble.h"

#include "corvex/core/ScreenManager.h"
#include "stage/Stage.h"

namespace zezuvuro {

namespace {

constexpr double bubbleWidth = 360;
constexpr double tailMargin = 60;

} // namespace

void HintBubble::showAt(Point stagePoint, std::string_view textId, const Value& inserts)
{
    // The further right it points, the further right is its tail: so the body stays on the stage.
    const double share = stagePoint.x / ScreenManager::instance()->bounds().width;
    const Point place = parent()->globalToLocal(stagePoint);
    Value settings = Value::record({{"x", place.x}, {"y", place.y}, {"width", bubbleWidth}, {"invertTail", false},
        {"tailXPosition", std::lerp(tailMargin, bubbleWidth - tailMargin, share)}, {"autoScale", true},
        {"locId", textId}});
    if (inserts.isRecord())
        settings.set("inserts", inserts);
    setVisible(true);
    show({}, settings);
    _nextTouch.wait({this, [this] { hide(); }});
}

void HintBubble::showOver(const DisplayObject& button, std::string_view textId, const Value& inserts)
{
    const Rectangle box = button.getBounds(stage());
    showAt({box.center().x, box.y + box.height / 4}, textId, inserts);
}

} // namespace zezuvuro
