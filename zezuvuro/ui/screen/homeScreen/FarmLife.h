#pragma once

#include "corvex/ui/SpriteBase.h"

// What moves on the farm by itself. Layouts put these where they belong; none takes touches.

namespace zezuvuro {

using namespace corvex;

/// How far a plant at this place of the map leans now, for setSkewX(). Gusts cross the farm, and between them each
/// plant sways in its own time.
double leanInWind(Point place);

/// A plant: its content leans in the wind, about this sprite's origin.
class WindblownPlant : public SpriteBase {
public:
    void init() override;
    void onUpdateBeforeChildren(double millis) override;
};

/// The head of a cow that grazes: now and then it goes down to the grass, and chews. Layout keys: "reach", the point
/// {x, y} where it gets to from its place, and "turn", how many degrees it turns on the way.
class GrazingHead : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void onUpdateBeforeChildren(double millis) override;

private:
    Point _place;
    Point _reach;
    double _turn = 0;
    double _seconds = 0;
};

/// The base: it poses its children, which are pictures with their pivot in the middle, for each moment.
class AmbientSprite : public SpriteBase {
public:
    void init() override;
    void onUpdateBeforeChildren(double millis) override;

protected:
    virtual void pose(DisplayObject& picture, int index, double seconds) = 0;

private:
    double _seconds = 0;
};

/// Its children rise from its origin one after the other. Nothing is seen while it is paused.
class ChimneySmoke : public AmbientSprite {
public:
    void setPaused(bool isPaused) override;

protected:
    void pose(DisplayObject& puff, int index, double seconds) override;
};

/// Its children flutter around its origin.
class Butterflies : public AmbientSprite {
protected:
    void pose(DisplayObject& butterfly, int index, double seconds) override;
};

/// Its children turn slowly.
class Windwheel : public AmbientSprite {
protected:
    void pose(DisplayObject& wheel, int index, double seconds) override;
};

/// Its children drift across the rectangle of the layout key "area", each at a height of its own.
class CloudShadows : public AmbientSprite {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

protected:
    void pose(DisplayObject& cloud, int index, double seconds) override;

private:
    Rectangle _area;
};

struct Sparkle {
    std::string file = "sharedEffects";
    std::string animation;
    Point place;
    double scale = 1;
    bool isBehind = false; ///< Under what the parent has already: where that is text.
};

/// Plays an effect once in `parent`, and takes it away.
void playSparkle(Container& parent, const Sparkle& sparkle);

} // namespace zezuvuro
