#pragma once

#include "base/OrderedMap.h"
#include "corvex/ui/SpriteBase.h"

namespace corvex {

/// A background with depth: its items move with a target, those of each layer by their own part of its way. "layers" is
/// [{"items": ["hills", …], "ratio": 0.5}, …]; at ratio 0 they go all the way, at 1 they stand still. "orientation"
/// keeps them to "horizontal" or "vertical".
class ParallaxSprite : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    /// Remembers where the items are. Those that are not there stay out of it.
    void init() override;
    void onUpdateAfterChildren(double millis) override;

    WeakRef<DisplayObject> target;
    /// Added to the items' places when these are remembered.
    double offsetX = 0;
    double offsetY = 0;

protected:
    Value _layers;
    std::string _orientation;

private:
    OrderedMap<Point> _starts; // By the items' names.
};

} // namespace corvex
