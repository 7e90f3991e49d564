#pragma once

#include "base/OrderedMap.h"
#include "corvex/puppeteer/AnimationGuide.h"
#include "corvex/puppeteer/SharedMatrix.h"

#include <map>

namespace corvex {

class ByteReader;

/// The state of one part from one frame on, until its next keyframe. One that was just made hides the part.
struct AnimationFrame {
    int frameIndex = -1;
    int layer = 0; ///< Parts on higher ones are drawn in front.
    bool hidden = true;
    Ref<const SharedMatrix> matrix = nullptr; ///< None where nothing moves the part.
    Color colorMultiplier = 0;                ///< 0xAARRGGBB, like the next.
    Color colorOffset = 0;
    int userData = 0; ///< The frame that a puppet in the puppet shows.
    Ref<AnimationGuide> guide = nullptr;

    /// With what the guide makes of it.
    Matrix fullMatrix() const
    {
        const Matrix own = matrix ? matrix->matrix : Matrix();
        return guide ? guide->applyTo(own) : own;
    }
};

/// What happens when an animation passes a frame.
struct AnimationMarker {
    enum Type { MARKER_HOLD, MARKER_EVENT };
    static constexpr int indefinitely = -1;

    Type type;
    int length = 0;        ///< Of a hold, in frames.
    std::string name = {}; ///< Of an event.

    /// "@hold:12" and "@hold" stop the animation for some frames or until it is told to go on; any other word is an
    /// event. The "@" may be missing. Nothing for a text without a word.
    static std::optional<AnimationMarker> parse(std::string_view text);
};

/// One animation of a puppet: a track of keyframes for each part that takes part in it.
class Animation : public Object {
public:
    enum class Format { v1, v2 };
    static constexpr int COMPONENT_INDEX_NONE = -1;

    Animation(ByteReader& file, Format format);

    const std::string& name() const { return _name; }
    int frameCount() const { return _frameCount; }
    /// The frames that are repeated when the animation plays on, both included.
    int loopStart() const { return _loopStart; }
    int loopEnd() const { return _loopEnd; }

    const std::map<int, AnimationMarker>& markers() const { return _markers; }
    /// None when the animation has none of that name.
    Ref<AnimationGuide> getGuide(std::string_view name) const;

    /// Each track is that of the component with its name.
    struct Track {
        std::string componentName;
        std::vector<AnimationFrame> frames;
    };
    const std::vector<Track>& tracks() const { return _tracks; }
    /// COMPONENT_INDEX_NONE when no track is for this component.
    int getComponentIndex(std::string_view name) const;

    /// The last keyframe up to this frame; before the first one, the first. None for a track without any.
    const AnimationFrame* getFrameForComponentIndex(int frame, int index) const;

private:
    Track readTrack(ByteReader& file, Format format) const;
    AnimationFrame readFrame(ByteReader& file, Format format) const;

    std::string _name;
    int _frameCount;
    int _loopStart;
    int _loopEnd;
    std::map<int, AnimationMarker> _markers;
    OrderedMap<Ref<AnimationGuide>> _guides;
    std::vector<Track> _tracks;
    OrderedMap<int> _componentNameIndices;
};

} // namespace corvex
