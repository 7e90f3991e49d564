#pragma once

#include "corvex/ui/SpriteBase.h"

namespace corvex {

/// An item of a scrolling grid that needs more (or less) height than it shows: layout key "heightOffset". For the
/// game's item classes to derive from.
class ScrollingGridContent : public SpriteBase {
public:
    static constexpr std::string_view PROP_HEIGHT_OFFSET = "heightOffset";

    void setupFromLayout(const Value& itemDescriptor) override;

    double heightOffset() const { return _heightOffset; }
    /// Not-a-number changes nothing.
    void setHeightOffset(double heightOffset);

private:
    double _heightOffset = 0;
};

} // namespace corvex
