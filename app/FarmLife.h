#pragma once

#include "corvex/ui/isometric/IsometricGrid.h"

/// What moves on the farm by itself, above all that stands there: smoke from the bakery, butterflies at the flowers,
/// and the shadows of clouds. It also turns the mill's sails.
class FarmLife : public corvex::SpriteBase {
public:
    /// The grid is built already; `land` is where clouds come and go.
    FarmLife(corvex::IsometricGrid& grid, const stage::Rectangle& land);

    void onUpdateBeforeChildren(double millis) override;

private:
    struct Butterfly {
        base::Ref<stage::Image> picture;
        stage::Point home;
    };

    base::Ref<stage::Image> add(const std::string& picture);

    double _seconds = 0;
    stage::Rectangle _land;
    std::vector<base::Ref<stage::Image>> _clouds;
    std::vector<base::Ref<stage::Image>> _smoke;
    stage::Point _chimney;
    std::vector<Butterfly> _butterflies;
    base::Ref<stage::DisplayObject> _sails;
};
