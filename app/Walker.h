#pragma once

#include "corvex/ui/isometric/IsometricTile.h"

/// Someone who follows a path over the map, around and around. The pictures are "walkerSW0" to "walkerSW5" and the same
/// for the other directions, or a single "duck", which looks to the left.
class Walker : public corvex::IsometricTile {
public:
    /// {"who": "walker", "speed": cells a second, "points": [[row, column], …]}
    Walker(const base::Value& walk, double tileWidth, double tileHeight);

    void onUpdateBeforeChildren(double millis) override;

private:
    void goTo(double distance);
    void show(stage::Point direction);
    base::Ref<stage::Texture> picture(const std::string& name) const;

    std::string _who;
    double _speed;
    std::vector<stage::Point> _path;
    double _length = 0;
    double _distance = 0;
    base::Ref<stage::Image> _picture;
};
