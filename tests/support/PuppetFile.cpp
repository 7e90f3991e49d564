#include "tests/support/PuppetFile.h"

#include <bit>
#include <cstdint>

namespace {

struct Writer {
    std::string bytes;

    void number(std::uint32_t value, int length)
    {
        while (length-- > 0)
            bytes += static_cast<char>(value >> 8 * length);
    }
    void byte(int value) { number(static_cast<std::uint32_t>(value), 1); }
    void count(std::size_t value) { number(static_cast<std::uint32_t>(value), 2); }
    void whole(int value) { count(static_cast<std::size_t>(value)); }
    void real(double value) { number(std::bit_cast<std::uint32_t>(static_cast<float>(value)), 4); }
    void text(const std::string& value)
    {
        count(value.size());
        bytes += value;
    }
};

} // namespace

std::string PuppetFile::animationBytes() const
{
    Writer file;
    file.byte(0);
    file.text("crvAnimV1");
    file.text(key);
    file.count(animations.size());
    for (const Animation& animation : animations) {
        file.text(animation.name);
        file.whole(animation.frameCount);
        file.whole(animation.loopStart);
        file.whole(animation.loopEnd);
        file.byte(static_cast<int>(animation.markers.size()));
        for (const Marker& marker : animation.markers) {
            file.whole(marker.frame);
            file.text(marker.text);
        }
        file.count(animation.tracks.size());
        for (const Track& track : animation.tracks) {
            file.text(track.component);
            file.count(track.frames.size());
            for (const Keyframe& frame : track.frames) {
                file.whole(frame.frame);
                file.whole(frame.layer);
                file.byte(frame.hidden);
                const stage::Matrix& matrix = frame.matrix;
                for (const double value : {matrix.a, matrix.b, matrix.c, matrix.d, matrix.tx, matrix.ty})
                    file.real(value);
                file.number(frame.colorMultiplier, 4);
                file.number(frame.colorOffset, 4);
                file.whole(frame.userData);
            }
        }
    }
    return file.bytes;
}

std::string PuppetFile::componentBytes() const
{
    Writer file;
    file.byte(0);
    file.text("crvCompsV1");
    file.text(key);
    file.byte(static_cast<int>(requiredFiles.size()));
    for (const std::string& required : requiredFiles)
        file.text(required);
    file.count(components.size());
    for (const Component& component : components) {
        file.text(component.key);
        file.byte(component.kind);
        if (component.kind == sprite || component.kind == slavePuppet)
            file.text(component.name);
        if (component.kind == sprite) {
            file.real(0.5);
            file.real(0.5);
        }
        if (component.kind == pixel) {
            file.number(0xFF000080, 4); // Red, half transparent: here alpha stands last.
            file.real(0.25);
        }
    }
    file.count(components.size());
    for (const Component& component : components) {
        file.text(component.key);
        file.text(component.key);
    }
    return file.bytes;
}
