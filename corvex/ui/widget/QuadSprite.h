#pragma once

#include "corvex/ui/widget/UntexturedSprite.h"

namespace corvex {

/// A rectangle of one colour: a backing, or with "quadAlpha" 0 an invisible area that has a size and takes touches.
class QuadSprite : public UntexturedSprite {
public:
    QuadSprite() : UntexturedSprite(1, 1) {}

    void setupFromLayout(const Value& itemDescriptor) override;
    void setColor(Color color) override;
};

} // namespace corvex
