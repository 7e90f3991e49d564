/*
 * Turns a tree of display objects into vertices: quads in runs that share their textures, and runs
 * in passes that share a target. draw() combines an object's look with that of its ancestors and
 * lets the object render itself, which calls back into the drawing methods; these read the
 * combined state through _state. Quads go straight into the list, or through addClipped() where a
 * mask applies. A run stays open until endRun() writes it, which a new pass, a new texture or the
 * destructor may bring about.
 */
#include "stage/Painter.h"

#include "stage/DisplayObject.h"
#include "stage/Filter.h"
#include "stage/gpu/Gpu.h"
#include "stage/gpu/TextureData.h"
#include "stage/Outline.h"

#include "base/Error.h"

#include <algorithm>
#include <cmath>

namespace stage {

/// Where masks let things be seen: inside the upright box, and on the right side of each line of the turned ones.
struct Painter::Clip {
    // One half of the plane. The direction need not have a length of 1, as only the sign of
    // inside() and the ratio of two results are used.
    struct Line {
        double x, y, distance;
        double inside(double pointX, double pointY) const { return x * pointX + y * pointY - distance; }
    };
    Rectangle box;
    std::vector<Line> lines;
};

/// Matrix, colours and clipping of the object that is drawn, combined with those of its ancestors.
struct Painter::State {
    Matrix matrix;
    float red = 1, green = 1, blue = 1, alpha = 1;
    bool isWhite = true; // Red, green and blue are 1: the usual case.
    Color addColor = 0;
    float saturation = 1;
    float brightness = 1; // Of the additive colour; the others have it already.
    const Clip* clip = nullptr;

    bool hasEffects() const { return addColor != 0 || saturation != 1; }
    // Multiplies the colour by the opacity and puts red into the lowest byte, although a Color has
    // it above green and blue: 0xFF8000 at full opacity becomes 0xFF0080FF.
    std::uint32_t colorOf(Tint tint) const
    {
        const float opacity = alpha * static_cast<float>(tint.alpha);
        if (tint.color == white && isWhite)
            return 0x01010101 * channel(opacity * 255);
        return channel(red * opacity * static_cast<float>(tint.color >> 16 & 255))
            | channel(green * opacity * static_cast<float>(tint.color >> 8 & 255)) << 8
            | channel(blue * opacity * static_cast<float>(tint.color & 255)) << 16 | channel(opacity * 255) << 24;
    }
    // The top byte holds the slot in its low three bits and the saturation above them: slot 3 and
    // a scaled saturation of 16 give 131. So slots must stay below 8.
    std::uint32_t effectsOf(unsigned slot) const
    {
        const std::uint32_t code = (slot + 8 * channel(saturation * Vertex::fullSaturation)) << 24;
        if (addColor == 0)
            return code;
        return code | channel(brightness * static_cast<float>(addColor >> 16 & 255))
            | channel(brightness * static_cast<float>(addColor >> 8 & 255)) << 8
            | channel(brightness * static_cast<float>(addColor & 255)) << 16;
    }
    // Rounds to the nearest, so 127.5 becomes 128. The value must fit a byte, or it would spill
    // into the next channel.
    static std::uint32_t channel(float value) { return static_cast<std::uint32_t>(static_cast<int>(value + 0.5f)); }
};

/// The texture that quads are drawn with, and the part that they may read.
struct Painter::Source {
    float left = 0, top = 0, across = 1, down = 1;
    std::uint32_t effects = 0;
    std::uint64_t texels = Vertex::anyTexels;
};

/// A picture that was drawn on the way. Goes back to the GPU's store when it is no longer needed.
struct Painter::Layer {
    // The target may be larger than the layer, so width and height say which part of it is used.
    Layer(Gpu& gpu, int w, int h) : target(gpu.borrowTarget(w, h)), width(w), height(h) {}
    ~Layer() { target.isInUse = false; }
    // A copy would release the target a second time, perhaps when another layer has it.
    Layer(const Layer&) = delete;

    DrawList::Pass pass(const Rectangle& area) const
    {
        return {.framebuffer = target.framebuffer, .width = width, .height = height, .area = area, .isClearing = true};
    }

    RenderTarget& target;
    int width;
    int height;
};

namespace {

Color largerChannels(Color a, Color b)
{
    // Compares each channel in its place: 0x102030 and 0x201040 give 0x202040. Unlike a sum, this
    // cannot overflow.
    return std::max(a & 0xFF0000, b & 0xFF0000) | std::max(a & 0xFF00, b & 0xFF00) | std::max(a & 0xFF, b & 0xFF);
}

} // namespace

/// How a layer is drawn: as it is, or its light alone, blurred in one direction.
struct Painter::LayerLook {
    Color color = white;
    Point blurStep{};
    double strength = 1;
    const Clip* clip = nullptr;
};

Painter::Painter(Gpu& gpu, DrawList& list)
    : _gpu(gpu), _list(list), _outside(std::make_unique<const State>()), _state(_outside.get())
{
}

// The last run is still open, so the list must outlive the painter and is complete only after it.
Painter::~Painter()
{
    endRun();
}

void Painter::beginPass(DrawList::Pass pass)
{
    endRun();
    pass.firstRun = _list.runs.size();
    _list.passes.push_back(pass);
}

void Painter::endRun()
{
    // A run without quads is dropped, so a second call in a row adds nothing.
    _run.quads = _list.quads - _run.firstQuad;
    if (_run.quads)
        _list.runs.push_back(_run);
    _run = {.firstQuad = _list.quads};
    _lastSlot = 0;
}

// May end the run and start another, so it has to be called before the quad is added and before
// anything else is noted in _run.
inline unsigned Painter::slotOf(const DrawList::TextureUse& use)
{
    if (_run.textureCount && _run.textures[_lastSlot] == use)
        return _lastSlot;
    for (unsigned slot = 0; slot < _run.textureCount; ++slot)
        if (_run.textures[slot] == use)
            return _lastSlot = slot;
    // Each texture of a run makes all its pixels dearer where there is no graphics card. So a long run ends rather than
    // take a new one, and only short ones, or those that use textures in turn, come to have many.
    constexpr std::size_t longRun = 16;
    // With 20 quads in the run, a new texture starts another run at slot 0; with 3 it takes the
    // next slot, if one is left.
    const bool isLong = _run.textureCount && _list.quads - _run.firstQuad >= longRun;
    if (_run.textureCount == DrawList::maxTextures || isLong)
        endRun();
    _run.textures[_run.textureCount] = use;
    return _lastSlot = static_cast<unsigned>(_run.textureCount++);
}

inline bool Painter::findSource(Source& source, const Texture* texture, bool isRepeating, Smoothing smoothing)
{
    // Without a texture, a white pixel leaves the tint as it is.
    const GpuTexture* pixels = texture ? texture->_data->on(_gpu) : &_gpu.whitePixel();
    if (!pixels)
        return false;
    if (texture) {
        source.left = texture->_left;
        source.top = texture->_top;
        source.across = texture->_across;
        source.down = texture->_down;
        // A repeating texture has to read beyond its edges, so it keeps the default, which sets no
        // limit.
        if (!isRepeating)
            source.texels = texture->_texels;
    }
    const unsigned sampler = _gpu.sampler(static_cast<int>(smoothing), pixels->hasMipmaps, isRepeating);
    // slotOf() comes first: it may open a new run, and the mark below must go to that one.
    source.effects = _state->effectsOf(slotOf({pixels->name, sampler}));
    _run.hasEffects |= _state->hasEffects();
    return true;
}

inline bool Painter::isMaskedAway(const Rectangle& place) const
{
    // Compares upright boxes only, so something may pass here and still be cut away wholly by
    // addClipped().
    return _state->clip && !_state->clip->box.intersects(_state->matrix.transform(place));
}

void Painter::drawRectangle(const Texture* texture, const Rectangle& place, Tint tint, Smoothing smoothing)
{
    if (isMaskedAway(place)) {
        if (texture)
            texture->_data->on(_gpu); // Now, and not in the middle of the scroll that brings it into view.
        return;
    }
    // A background has a run to itself, for the reason that slotOf() gives.
    constexpr double largeArea = 500 * 500;
    // Measured in the object's own points, before scaling: 600 by 300 is not large, 1024 by 768
    // is.
    const bool isLarge = texture && place.width * place.height >= largeArea;
    if (isLarge)
        endRun();
    Source source;
    if (!findSource(source, texture, false, smoothing))
        return;
    const Vertex::Look look{_state->colorOf(tint), source.effects, source.texels};
    const Matrix& matrix = _state->matrix;
    // One corner is transformed in full. The others follow by adding the two sides, since the
    // matrix keeps opposite sides parallel.
    const float left = static_cast<float>(matrix.a * place.x + matrix.c * place.y + matrix.tx);
    const float top = static_cast<float>(matrix.b * place.x + matrix.d * place.y + matrix.ty);
    const float acrossX = static_cast<float>(matrix.a * place.width);
    const float acrossY = static_cast<float>(matrix.b * place.width);
    const float downX = static_cast<float>(matrix.c * place.height);
    const float downY = static_cast<float>(matrix.d * place.height);
    const float right = source.left + source.across;
    const float bottom = source.top + source.down;

    Vertex clipped[4];
    // A clipped quad can become none or several, so it is built aside first.
    Vertex* quad = _state->clip ? clipped : _list.addQuad();
    quad[0] = {left, top, source.left, source.top, look};
    quad[1] = {left + acrossX, top + acrossY, right, source.top, look};
    quad[2] = {left + downX, top + downY, source.left, bottom, look};
    quad[3] = {left + acrossX + downX, top + acrossY + downY, right, bottom, look};
    if (_state->clip)
        addClipped(quad);
    if (isLarge)
        endRun();
}

void Painter::drawOutlined(
    const Texture& texture, const Outline& outline, const Rectangle& place, Tint tint, Smoothing smoothing)
{
    if (isMaskedAway(place))
        return;
    _corners.clear();
    // With v in the outer loop and u in the inner one, the corners come in the order of a quad. A
    // strip that begins at 0.25, on a place at 20 that is 100 wide, starts at 45.
    for (const Outline::Strip& strip : outline.strips())
        for (const float v : {strip.top, strip.bottom})
            for (const float u : {strip.left, strip.right})
                _corners.push_back({static_cast<float>(place.x + place.width * u),
                    static_cast<float>(place.y + place.height * v), u, v});
    drawQuads(&texture, _corners, tint, smoothing);
}

void Painter::drawQuads(const Texture* texture, std::span<const Corner> corners, Tint tint, Smoothing smoothing)
{
    drawQuads(texture, corners, {&tint, 1}, smoothing);
}

void Painter::drawQuads(
    const Texture* texture, std::span<const Corner> corners, std::span<const Tint> tints, Smoothing smoothing)
{
    if (corners.empty())
        return;
    if (tints.size() != 1 && tints.size() < corners.size())
        throw ArgumentError("There are ", corners.size(), " corners, but ", tints.size(), " tints for them.");
    // Part of a larger texture must not repeat, as it would show what lies beside it. One corner
    // beyond the edge makes the whole call repeat.
    const bool isRepeating = texture && texture->_isWhole && std::ranges::any_of(corners, [](const Corner& corner) {
        return corner.u < 0 || corner.u > 1 || corner.v < 0 || corner.v > 1;
    });
    Source source;
    if (!findSource(source, texture, isRepeating, smoothing))
        return;

    const Matrix& matrix = _state->matrix;
    const float a = static_cast<float>(matrix.a), b = static_cast<float>(matrix.b), c = static_cast<float>(matrix.c),
                d = static_cast<float>(matrix.d), tx = static_cast<float>(matrix.tx),
                ty = static_cast<float>(matrix.ty);
    Vertex::Look look{_state->colorOf(tints[0]), source.effects, source.texels};
    Vertex clipped[4];
    // Up to three corners left over at the end are ignored.
    for (std::size_t i = 0; i + 4 <= corners.size(); i += 4) {
        Vertex* quad = _state->clip ? clipped : _list.addQuad();
        for (std::size_t at = 0; at < 4; ++at) {
            const Corner& corner = corners[i + at];
            if (tints.size() > 1)
                look.color = _state->colorOf(tints[i + at]);
            quad[at] = {a * corner.x + c * corner.y + tx, b * corner.x + d * corner.y + ty,
                source.left + source.across * corner.u, source.top + source.down * corner.v, look};
        }
        if (_state->clip)
            addClipped(quad);
    }
}

void Painter::addClipped(const Vertex* quad)
{
    const auto [left, right] = std::minmax({quad[0].x, quad[1].x, quad[2].x, quad[3].x});
    const auto [top, bottom] = std::minmax({quad[0].y, quad[1].y, quad[2].y, quad[3].y});
    const Rectangle& box = _state->clip->box;
    if (right <= box.x || left >= box.right() || bottom <= box.y || top >= box.bottom())
        return;
    // Sides of the box join the lines only where the quad crosses them, so one that lies inside an
    // upright mask is copied uncut.
    std::vector<Clip::Line> lines = _state->clip->lines;
    if (left < box.x)
        lines.push_back({1, 0, box.x});
    // Turned round so that inside is positive: with a right edge of 90, an x of 95 gives -5.
    if (right > box.right())
        lines.push_back({-1, 0, -box.right()});
    if (top < box.y)
        lines.push_back({0, 1, box.y});
    if (bottom > box.bottom())
        lines.push_back({0, -1, -box.bottom()});
    if (lines.empty()) {
        std::copy_n(quad, 4, _list.addQuad());
        return;
    }

    const auto mix = [](const Vertex& from, const Vertex& to, double part) {
        const auto between = [part](auto a, auto b) { return static_cast<decltype(a)>(a + (b - a) * part); };
        Vertex mixed = from;
        mixed.x = between(from.x, to.x);
        mixed.y = between(from.y, to.y);
        mixed.u = between(from.u, to.u);
        mixed.v = between(from.v, to.v);
        mixed.look.color = 0;
        // Byte by byte and as doubles, since an unsigned difference would wrap where a channel
        // falls.
        for (const int shift : {0, 8, 16, 24})
            mixed.look.color |=
                static_cast<std::uint32_t>(
                    std::lround(between(double(from.look.color >> shift & 255), double(to.look.color >> shift & 255))))
                << shift;
        return mixed;
    };
    // Goes round the edge, where the quad's own order jumps across.
    std::vector<Vertex> outline{quad[0], quad[1], quad[3], quad[2]};
    for (const Clip::Line& line : lines) {
        std::vector<Vertex> kept;
        for (std::size_t i = 0; i < outline.size(); ++i) {
            const Vertex& from = outline[i];
            const Vertex& to = outline[(i + 1) % outline.size()];
            const double fromInside = line.inside(from.x, from.y);
            const double toInside = line.inside(to.x, to.y);
            if (fromInside >= 0)
                kept.push_back(from);
            // Strictly on opposite sides, as a vertex on the line is kept already. From 6 inside
            // to 2 outside, the cut is at 6 / 8 of the way.
            if ((fromInside > 0 && toInside < 0) || (fromInside < 0 && toInside > 0))
                kept.push_back(mix(from, to, fromInside / (fromInside - toInside)));
        }
        outline = std::move(kept);
    }
    // Five vertices give the quad 0, 1, 3, 2 and the triangle 0, 3, 4, 4. Fewer than three add
    // nothing.
    for (std::size_t i = 1; i + 1 < outline.size(); i += 2) { // A fan of quads; the last one may be a triangle.
        const Vertex& last = outline[std::min(i + 2, outline.size() - 1)];
        const Vertex fan[] = {outline[0], outline[i], last, outline[i + 1]};
        std::ranges::copy(fan, _list.addQuad());
    }
}

double Painter::pixelsPerPoint() const
{
    const DrawList::Pass& pass = _list.passes.back();
    return pass.width / pass.area.width;
}

Point Painter::toWholePixel(Point place) const
{
    const Matrix& matrix = _state->matrix;
    if (matrix.a != 1 || matrix.b != 0 || matrix.c != 0 || matrix.d != 1)
        return place;
    const double scale = pixelsPerPoint();
    // With 2 pixels per point, the picture at 0 and the object at 0.3, a place of 5 lies at pixel
    // 10.6. It moves to 5.2, which shows at 5.5, and that is pixel 11.
    const Point corner{_list.passes.back().area.x - matrix.tx, _list.passes.back().area.y - matrix.ty};
    const Point pixel = (place - corner) * scale;
    return corner + Point{std::round(pixel.x), std::round(pixel.y)} * (1 / scale);
}

void Painter::draw(DisplayObject& object)
{
    if (!object._isVisible || !object._hasVisibleArea || object._alpha == 0 || object.isDisposed())
        return;
    // A copy, so that siblings find the state as it was.
    State state = *_state;
    state.matrix = object.matrix() * _state->matrix;
    state.alpha *= static_cast<float>(object._alpha);
    if (object._hasLook)
        drawSpecially(object, state);
    else
        drawContent(object, state);
}

void Painter::drawContent(DisplayObject& object, const State& state)
{
    // A render() that draws children hands them this state. The outer one has to come back for the
    // siblings that follow.
    const State* outer = std::exchange(_state, &state);
    guard([&] { object.render(*this); });
    _state = outer;
}

void Painter::drawSpecially(DisplayObject& object, State& state)
{
    const DisplayObject::Rare& look = object.rare();
    const Color multiplier = look.colorMultiplier;
    state.alpha *= static_cast<float>(multiplier >> 24 & 255) / 255;
    state.red *= static_cast<float>(multiplier >> 16 & 255) / 255;
    state.green *= static_cast<float>(multiplier >> 8 & 255) / 255;
    state.blue *= static_cast<float>(multiplier & 255) / 255;
    // Has to follow the multiplier, as colorOf() skips red, green and blue for white while this is
    // set.
    state.isWhite = state.isWhite && (multiplier & white) == white;
    state.addColor = largerChannels(look.addColor, state.addColor);

    // Must live until the drawing below is done, as the state keeps a pointer to it.
    Clip clip;
    if (look.mask) {
        const Rectangle mask = look.mask->bounds();
        // For a turned mask this is only the box around it; the lines below do the exact cutting.
        clip.box = state.matrix.transform(mask);
        if (state.clip) {
            clip.box = clip.box.intersection(state.clip->box);
            clip.lines = state.clip->lines;
        }
        if (mask.isEmpty() || clip.box.isEmpty())
            return;
        if (!state.matrix.isUpright()) {
            const Point corners[] = {
                {mask.x, mask.y}, {mask.right(), mask.y}, {mask.right(), mask.bottom()}, {mask.x, mask.bottom()}};
            const Point center = state.matrix.transform(mask.center());
            for (std::size_t i = 0; i < 4; ++i) {
                const Point from = state.matrix.transform(corners[i]);
                const Point to = state.matrix.transform(corners[(i + 1) % 4]);
                // A direction across the edge: from (0, 0) to (10, 0) it is (0, 10). Whether it
                // points inward depends on the way round, which a mirrored matrix reverses, so the
                // mask's center decides.
                Clip::Line line{from.y - to.y, to.x - from.x, 0};
                line.distance = line.x * from.x + line.y * from.y;
                if (line.inside(center.x, center.y) < 0)
                    line = {-line.x, -line.y, -line.distance};
                clip.lines.push_back(line);
            }
        }
        state.clip = &clip;
    }
    const Ref<Filter> filter = look.filter; // Drawing may replace the object's filter.
    if (const auto* colors = dynamic_cast<const ColorFilter*>(filter.get())) {
        const float brightness = static_cast<float>(colors->brightness());
        state.saturation *= static_cast<float>(colors->saturation());
        state.brightness *= brightness;
        state.isWhite = state.isWhite && brightness == 1;
        state.red *= brightness;
        state.green *= brightness;
        state.blue *= brightness;
    } else if (const auto* glow = dynamic_cast<const GlowFilter*>(filter.get()); glow && glow->alpha() > 0) {
        drawGlow(object, state, *glow);
        return;
    }
    drawContent(object, state);
}

void Painter::drawGlow(DisplayObject& object, const State& state, const GlowFilter& filter)
{
    // A copy, as beginPass() adds to the passes and may move them in memory.
    const DrawList::Pass outer = _list.passes.back();
    const double scale = outer.width / outer.area.width; // Pixels for each point.
    const double reach = std::max(filter.blur(), 1.0) + 1;
    // The outer picture is widened as well, since an object just outside it can still cast light
    // into it.
    const auto widened = [&](const Rectangle& area) {
        return Rectangle{area.x - reach, area.y - reach, area.width + 2 * reach, area.height + 2 * reach};
    };
    // What can be seen of it, in whole pixels of the outer picture, so that the object comes out as it would without.
    const Rectangle seen = widened(state.matrix.transform(object.getBounds(&object))).intersection(widened(outer.area));
    // Outward to whole pixels: with 2 pixels per point and the outer area at 0, 10.3 is pixel
    // 20.6, which goes down to 20, and the area begins at 10.
    const int left = static_cast<int>(std::floor((seen.x - outer.area.x) * scale));
    const int top = static_cast<int>(std::floor((seen.y - outer.area.y) * scale));
    const int width = static_cast<int>(std::ceil((seen.right() - outer.area.x) * scale)) - left;
    const int height = static_cast<int>(std::ceil((seen.bottom() - outer.area.y) * scale)) - top;
    if (seen.isEmpty())
        return;
    const Rectangle area{outer.area.x + left / scale, outer.area.y + top / scale, width / scale, height / scale};

    const Layer sharp(_gpu, width, height);
    beginPass(sharp.pass(area));
    drawContent(object, state);

    // A wide blur works on a smaller picture: halving it again and again costs little and loses nothing that is seen.
    constexpr double stepsOfBlur = 6;
    // The distance between samples, in pixels. A blur of 12 at 2 pixels per point gives 4, so the
    // picture is halved twice and the step ends at 1.
    double step = std::max(1.0, filter.blur() * scale / stepsOfBlur);
    // Held by pointer, so that source stays valid while the vector grows.
    std::vector<std::unique_ptr<Layer>> smaller;
    const Layer* source = &sharp;
    for (; step > 1.5; step /= 2) {
        smaller.push_back(std::make_unique<Layer>(_gpu, (source->width + 1) / 2, (source->height + 1) / 2));
        beginPass(smaller.back()->pass(area));
        drawLayer(*source, area, {});
        source = smaller.back().get();
    }
    const Layer across(_gpu, source->width, source->height);
    const Layer down(_gpu, source->width, source->height);
    beginPass(across.pass(area));
    // Divided by the target's width and not the layer's, as texture coordinates span the whole
    // target.
    drawLayer(*source, area, {.blurStep = {step / source->target.width, 0}});
    beginPass(down.pass(area));
    drawLayer(across, area,
        {.color = filter.color(), .blurStep = {0, step / across.target.height}, .strength = filter.alpha()});

    DrawList::Pass again = outer;
    // What the outer pass has drawn so far must stay.
    again.isClearing = false;
    beginPass(again);
    // The light goes under the object. It needs the mask again, as blurring has spread it beyond.
    drawLayer(down, area, {.clip = state.clip});
    drawLayer(sharp, area, {.clip = state.clip});
}

void Painter::drawLayer(const Layer& layer, const Rectangle& place, const LayerLook& layerLook)
{
    endRun(); // Blurring needs a run of its own, and the layer's texture may hold something else later.
    _run.textures[0] = {layer.target.texture, _gpu.sampler(static_cast<int>(Smoothing::bilinear), false, false)};
    _run.textureCount = 1;
    _run.blurStep = layerLook.blurStep;
    _run.strength = layerLook.strength;

    const float width = static_cast<float>(layer.width) / static_cast<float>(layer.target.width);
    const float height = static_cast<float>(layer.height) / static_cast<float>(layer.target.height);
    // A fresh state: the object's colours and opacity are in the layer already and must not count
    // twice.
    State state;
    state.clip = layerLook.clip;
    const auto corner = [&](double x, double y, float u, float v) {
        // The middle of the last pixel that belongs to the layer, as a 16-bit part of the target:
        // 300 of 512 pixels give 38335. Half a pixel more would let smoothing mix in what lies
        // beyond.
        const std::uint64_t lastX = static_cast<std::uint64_t>((layer.width - 0.5) / layer.target.width * 0xFFFF);
        const std::uint64_t lastY = static_cast<std::uint64_t>((layer.height - 0.5) / layer.target.height * 0xFFFF);
        return Vertex{static_cast<float>(x), static_cast<float>(y), u, v,
            {state.colorOf({layerLook.color, 1}), state.effectsOf(0), lastX << 32 | lastY << 48}};
    };
    const Vertex quad[] = {corner(place.x, place.y, 0, 0), corner(place.right(), place.y, width, 0),
        corner(place.x, place.bottom(), 0, height), corner(place.right(), place.bottom(), width, height)};
    if (state.clip) {
        const State* before = std::exchange(_state, &state);
        addClipped(quad);
        _state = before;
    } else {
        std::ranges::copy(quad, _list.addQuad());
    }
    // Blur and strength belong to the run, so later quads must not join it.
    endRun();
}

} // namespace stage
