#pragma once

#include "corvex/ui/SpriteBase.h"

namespace zezuvuro {

using namespace corvex;

/// Darkens the stage, but for a round place. Layout "spotlight": "hole", which is clear in its middle, and the quads
/// "above", "below", "left" and "right" around it.
class Spotlight : public SpriteBase {
public:
    /// The area lies on the stage, as this sprite's origin does.
    void lightUp(const Rectangle& area);

private:
    void cover(std::string_view item, const Rectangle& area);
};

} // namespace zezuvuro
