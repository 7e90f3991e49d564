#pragma once

#include "corvex/ui/isometric/IsometricGrid.h"

namespace zezuvuro {

using namespace corvex;

/// What moves on the farm by itself, above all that stands there. The layouts of the tiles ask for it with their items:
/// smoke rises from a "chimney", a butterfly stays near a "butterfly", and "sails.wheel" turns.
class FarmLife : public SpriteBase {
public:
    /// The grid is built already.
    explicit FarmLife(const IsometricGrid& grid);

    void onUpdateBeforeChildren(double millis) override;

private:
    struct Flier {
        Ref<Image> picture;
        Point home;
    };

    Ref<Image> add(const std::string& picture);

    double _seconds = 0;
    std::vector<Flier> _smoke;
    std::vector<Flier> _butterflies;
    std::vector<Ref<DisplayObject>> _wheels;
};

} // namespace zezuvuro
