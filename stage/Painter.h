#pragma once

#include "stage/Geometry.h"
#include "stage/gpu/DrawList.h"
#include "stage/Texture.h"

#include <span>

namespace stage {

class DisplayObject;
class GlowFilter;
class Gpu;
class Outline;

/// One corner of something drawn: where it lies in the object's own space, and which point of the texture it shows,
/// from 0, 0 at the top left of the texture's own pixels to 1, 1 at their bottom right.
struct Corner {
    float x = 0, y = 0;
    float u = 0, v = 0;
};

/// Colours are multiplied by it.
struct Tint {
    Color color = white;
    double alpha = 1;
};

/// Draws one frame. Display objects get it in their render() and draw themselves with it, in their own space: what the
/// objects around them do to place, colour and visible part is applied here.
///
/// Four corners make a quad, in the order top left, top right, bottom left, bottom right. For a triangle the last one
/// stands twice. Neighbours go to the GPU in one draw where that is cheaper, with up to eight textures.
class Painter {
public:
    Painter(const Painter&) = delete;

    /// The whole texture in this place, or plain colour without one.
    void drawRectangle(
        const Texture* texture, const Rectangle& place, Tint tint, Smoothing smoothing = Smoothing::bilinear);
    /// The same without what lies outside the outline.
    void drawOutlined(
        const Texture& texture, const Outline& outline, const Rectangle& place, Tint tint, Smoothing smoothing);
    /// Any quads.
    void drawQuads(
        const Texture* texture, std::span<const Corner> corners, Tint tint, Smoothing smoothing = Smoothing::bilinear);
    /// With a tint for each corner.
    void drawQuads(const Texture* texture, std::span<const Corner> corners, std::span<const Tint> tints,
        Smoothing smoothing = Smoothing::bilinear);

    /// How finely a picture is drawn that should come out sharp.
    double pixelsPerPoint() const;
    /// The nearest place from which a picture lies on whole pixels, unless the object is scaled or turned.
    Point toWholePixel(Point place) const;

    /// Draws an object with all that is in it, as a child of the one that is being drawn. If it fails, that is reported
    /// and it is left out.
    void draw(DisplayObject& object);

private:
    friend class Display;

    struct Clip;
    struct State;
    struct Source;

    /// Draws into these passes, the first of which shows `area`.
    Painter(Gpu& gpu, DrawList& list);
    ~Painter();

    void beginPass(DrawList::Pass pass);
    void endRun();
    unsigned slotOf(const DrawList::TextureUse& use);
    bool findSource(Source& source, const Texture* texture, bool isRepeating, Smoothing smoothing);
    bool isMaskedAway(const Rectangle& place) const;
    void addClipped(const Vertex* quad);

    void drawSpecially(DisplayObject& object, State& state);
    void drawContent(DisplayObject& object, const State& state);
    void drawGlow(DisplayObject& object, const State& state, const GlowFilter& filter);
    struct Layer;
    struct LayerLook;
    void drawLayer(const Layer& layer, const Rectangle& place, const LayerLook& layerLook);

    Gpu& _gpu;
    DrawList& _list;
    std::unique_ptr<const State> _outside;
    const State* _state; // Of the object that is drawn now.
    DrawList::Run _run;  // The one that grows now.
    unsigned _lastSlot = 0;
    std::vector<Corner> _corners; // Reused by drawOutlined().
};

} // namespace stage
