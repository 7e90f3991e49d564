#pragma once

#include "corvex/ui/widget/ButtonBase.h"
#include "zezuvuro/rules/tending.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace stage {
class Texture;
}

namespace zezuvuro {

using namespace corvex;

/// The button above a plant. It shows the one tool that the plot needs now; its plant runs the drag.
///
/// Items: "toolIcon" with one picture for each tool, named as in TendingTool.cpp, and the badge "notificationIcon" with
/// its "label". The picture "mysterySeed" has "freeIcon", and "zizazuviIcon" and "countIcon" with a "label" each.
/// Keys: "activeAsset" and "inactiveAsset", the bubble behind the picture.
class TendingTool : public ButtonBase {
public:
    static constexpr const char* TENDING_TOOL_DRAG_START = "TENDING_TOOL_DRAG_START"; ///< {touch, tool}
    // These bubble up.
    static constexpr const char* DISABLED_WATERING_CAN_DRAG_STARTED = "DISABLED_WATERING_CAN_DRAG_STARTED";
    static constexpr const char* SPIDER_MITE_APPEARED = "SPIDER_MITE_APPEARED";

    /// For a badge: "999", "1.9k", "10k+".
    static std::string shortenCount(int count);

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    ToolId tool() const { return _tool; }
    /// Cheap while nothing changes. TOOL_NONE leaves the last picture, for the button to shrink with. The badge names
    /// the needed guano if the player has less.
    void setTool(ToolId tool, int neededGuano = 0);

    void show();
    /// `hideIcon`: the picture is gone at once, since the finger carries it.
    void hide(bool hideIcon);
    bool isShowing() const { return _isShowing; }
    /// The picture of the tool, to show it elsewhere. Null for none.
    Ref<Texture> picture() const;

private:
    void showPicture();
    void updateBadges();
    std::string badgeText() const;
    void onClick();

    std::string _activeAsset;
    std::string _inactiveAsset;
    Ref<SpriteBase> _toolIcon;
    Motion _pop;
    ToolId _tool = TOOL_NONE;
    int _neededGuano = 0;
    bool _isShowing = false;
};

} // namespace zezuvuro
