#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// The round bubble over something on the map that wants a tap. It pops up when it becomes visible, bobs, and
/// shrinks away when it is hidden. Its place is the tip of its tail.
///
/// Layouts "tileBubble" (white) and "tileBubbleReady" (yellow). Items: "body", and "icon" in it.
class TileBubble : public SpriteBase {
public:
    void init() override;
    void setVisible(bool isVisible) override;
    /// A square picture. It takes the size of the layout's icon.
    void setIcon(const std::string& picture);

    void onUpdateBeforeChildren(double millis) override;

private:
    Ref<SpriteBase> _body;
    WeakRef<SpriteBase> _leaving; // What is seen of it after it was hidden.
    double _shownSeconds = 0;
};

} // namespace zezuvuro
