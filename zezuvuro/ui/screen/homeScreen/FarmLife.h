#pragma once

#include "corvex/ui/isometric/IsometricGrid.h"

namespace zezuvuro {

using namespace corvex;

/// What moves on the farm by itself, above all that stands there: smoke from the bakery, butterflies at the flowers,
/// and the shadows of clouds. It also turns the mill's sails.
class FarmLife : public SpriteBase {
public:
    /// The grid is built already; `land` is where clouds come and go.
    FarmLife(IsometricGrid& grid, const Rectangle& land);

    void onUpdateBeforeChildren(double millis) override;

private:
    struct Butterfly {
        Ref<Image> picture;
        Point home;
    };

    Ref<Image> add(const std::string& picture);

    double _seconds = 0;
    Rectangle _land;
    std::vector<Ref<Image>> _clouds;
    std::vector<Ref<Image>> _smoke;
    Point _chimney;
    std::vector<Butterfly> _butterflies;
    Ref<DisplayObject> _sails;
};

} // namespace zezuvuro
