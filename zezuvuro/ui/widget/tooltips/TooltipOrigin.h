#pragma once

#include "corvex/ui/widget/QuadSprite.h"
#include "zezuvuro/data/tooltips/TooltipDataSource.h"

namespace zezuvuro {

using namespace corvex;

/// Makes its parent explain itself: a tap anywhere on the parent shows the tooltip bubble, which points at this quad.
///
///     {"id": "tooltipOrigin", "layout": "tooltipOrigin", "width": 96, "height": 96}
///
/// Layout keys: "titleLocId" and "bodyLocId", both or none; "enabled" (true).
class TooltipOrigin : public QuadSprite {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    bool enabled() const { return _enabled; }
    void setEnabled(bool isEnabled) { _enabled = isEnabled; }
    /// Without one, taps show nothing.
    void setupDataSource(Ref<TooltipDataSource> source) { _dataSource = std::move(source); }

private:
    void onParentTouched(Event& event);

    bool _enabled = true;
    Ref<TooltipDataSource> _dataSource;
    Point _pressedAt;
};

} // namespace zezuvuro
