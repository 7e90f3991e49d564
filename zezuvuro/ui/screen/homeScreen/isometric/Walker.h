#pragma once

#include "zezuvuro/ui/screen/homeScreen/isometric/ZeIsometricTile.h"

namespace zezuvuro {

/// Someone who follows a path over the map, around and around. The pictures are "walkerSW0" to "walkerSW11" and the
/// same for the other directions, or a single "duck", which looks to the left.
class Walker : public ZeIsometricTile {
public:
    /// {"who": "walker", "speed": cells a second, "points": [[row, column], …]}
    Walker(const Value& walk, double tileWidth, double tileHeight);

    void onUpdateBeforeChildren(double millis) override;

private:
    void goTo(double distance);
    void show(Point direction);
    Ref<Texture> picture(const std::string& name) const;

    std::string _who;
    double _speed;
    std::vector<Point> _path;
    double _length = 0;
    double _distance = 0;
    Ref<Image> _picture;
};

} // namespace zezuvuro
