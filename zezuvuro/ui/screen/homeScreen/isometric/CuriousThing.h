#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/StaticTile.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

/// Scenery that everybody taps, such as a treasure chest. It hops and makes a remark.
///
/// Item: the button "thing", with the "picture". Keys: "remarks", a list of text ids that take turns, and
/// "remarkBubbleSettings".
class CuriousThing : public StaticTile {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

protected:
    bool answersVisitors() const override { return true; }
    void onButtonTouch() override;

private:
    Value _remarks;
    Value _bubbleSettings;
    std::size_t _nextRemark = 0;
    Ref<SpriteBase> _picture;
    Point _restingPlace;
    Motion _hop;
};

} // namespace zezuvuro
