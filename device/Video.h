#pragma once

#include "device/Image.h"

#include <array>
#include <memory>

namespace device {

struct VideoPicture {
    double seconds = 0; ///< When it is shown, from the film's start.
    Image image;
};

/// Reads a film from its start to its end. On any thread, one at a time.
class VideoReader {
public:
    virtual ~VideoReader() = default;
    /// The next picture; false at the end.
    virtual bool read(VideoPicture& picture) = 0;
    /// The whole sound, left and right, SoundOutput::framesPerSecond of them a second. Empty for a silent film.
    virtual std::vector<std::array<std::int16_t, 2>> readSound() = 0;
};

/// Throws an Error with the reason why the film cannot be shown: there is no such file, it is none that we can read, or
/// this game came without its video module.
std::unique_ptr<VideoReader> openVideo(const std::string& path);

/// What the video module exports under this name. The caller owns the reader. Throws a std::exception.
using OpenVideoFunction = VideoReader*(const char* path);
constexpr const char* openVideoName = "openVideoWithFfmpeg";

} // namespace device
