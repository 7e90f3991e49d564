#include "corvex/puppeteer/Animation.h"

#include "corvex/data/puppet/ByteReader.h"

#include <algorithm>

namespace corvex {

std::optional<AnimationMarker> AnimationMarker::parse(std::string_view text)
{
    const std::size_t colon = text.find(':');
    std::string word(text.substr(0, colon));
    if (const std::size_t sign = word.find('@'); sign != word.npos)
        word.erase(sign, 1);
    if (word.empty())
        return {};
    if (word != "hold")
        return AnimationMarker{.type = MARKER_EVENT, .name = std::move(word)};
    if (colon == text.npos)
        return AnimationMarker{.type = MARKER_HOLD, .length = indefinitely};
    const std::string_view length = text.substr(colon + 1);
    return AnimationMarker{.type = MARKER_HOLD, .length = toInt32(textToNumber(length.substr(0, length.find(':'))))};
}

Animation::Animation(ByteReader& file, Format format) : _name(file.readText())
{
    constexpr int unset = 65535;
    inside(concat({"animation \"", _name, "\""}), [&] {
        _frameCount = file.readShort();
        _loopStart = file.readShort();
        _loopEnd = file.readShort();
        if (_loopStart == unset)
            _loopStart = 0;
        if (_loopEnd == unset)
            _loopEnd = _frameCount - 1;

        for (int left = file.readByte(); left > 0; --left) {
            const int frame = file.readShort();
            _markers.erase(frame);
            if (auto marker = AnimationMarker::parse(file.readText()))
                _markers.emplace(frame, std::move(*marker));
        }
        for (int left = format == Format::v2 ? file.readShort() : 0; left > 0; --left) {
            const std::string name = file.readText();
            const double startX = file.readFloat();
            const double startY = file.readFloat();
            const double endX = file.readFloat();
            const double endY = file.readFloat();
            auto guide = make<AnimationGuide>(Point{startX, startY}, Point{endX, endY});
            guide->maintainObjectTranslationX = file.readFlag();
            guide->maintainObjectTranslationY = file.readFlag();
            guide->maintainObjectScaleX = file.readFlag();
            guide->maintainObjectScaleY = file.readFlag();
            guide->maintainObjectRotation = file.readFlag();
            _guides.set(name, guide);
        }
        for (int left = file.readShort(); left > 0; --left) {
            _tracks.push_back(readTrack(file, format));
            _componentNameIndices.set(_tracks.back().componentName, static_cast<int>(_tracks.size()) - 1);
        }
    });
}

Animation::Track Animation::readTrack(ByteReader& file, Format format) const
{
    Track track{file.readText(), {}};
    inside(concat({"component \"", track.componentName, "\""}), [&] {
        for (int left = file.readShort(); left > 0; --left)
            track.frames.push_back(readFrame(file, format));
    });
    track.frames.shrink_to_fit();
    return track;
}

AnimationFrame Animation::readFrame(ByteReader& file, Format format) const
{
    AnimationFrame frame;
    frame.frameIndex = file.readShort();
    frame.layer = file.readShort();
    frame.hidden = file.readFlag();
    Matrix matrix;
    for (double* value : {&matrix.a, &matrix.b, &matrix.c, &matrix.d, &matrix.tx, &matrix.ty})
        *value = file.readFloat();
    frame.matrix = SharedMatrix::of(matrix);
    frame.colorMultiplier = file.readColor();
    frame.colorOffset = file.readColor();
    frame.userData = file.readShort();
    if (format == Format::v2)
        frame.guide = getGuide(file.readText());
    return frame;
}

Ref<AnimationGuide> Animation::getGuide(std::string_view name) const
{
    const Ref<AnimationGuide>* guide = _guides.find(name);
    return guide ? *guide : nullptr;
}

int Animation::getComponentIndex(std::string_view name) const
{
    const int* index = _componentNameIndices.find(name);
    return index ? *index : COMPONENT_INDEX_NONE;
}

const AnimationFrame* Animation::getFrameForComponentIndex(int frame, int index) const
{
    const std::vector<AnimationFrame>& frames = _tracks.at(static_cast<std::size_t>(index)).frames;
    if (frames.empty())
        return nullptr;
    if (frame <= 0)
        return &frames.front();
    const auto next = std::ranges::lower_bound(frames, frame, {}, &AnimationFrame::frameIndex);
    if (next != frames.end() && next->frameIndex == frame)
        return &*next;
    return next == frames.begin() ? &*next : &*(next - 1);
}

} // namespace corvex
