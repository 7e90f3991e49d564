#pragma once

#include "device/Sound.h"
#include "device/Video.h"
#include "device/Workers.h"
#include "stage/Animatable.h"

#include <deque>

namespace stage {

class Texture;

/// A film that plays once: one texture that shows its pictures in turn, and its sound. It moves on with the clock that
/// lists it. It is decoded on other threads; if they are late, it waits for them.
class Video final : public Animatable {
public:
    // Announced here.
    static constexpr const char* started = "started";           ///< The first picture shows.
    static constexpr const char* pictureShown = "pictureShown"; ///< For every picture, the first one included.
    static constexpr const char* completed = "complete";
    static constexpr const char* failed = "failed"; ///< With the reason.

    /// Begins as soon as the file is open.
    Video(Ref<device::Workers> workers, Ref<device::SoundOutput> output, std::string path, double volume = 1);

    /// Outlives the video with its last picture. None before the first one.
    const Ref<Texture>& texture() const { return _texture; }
    double seconds() const { return _seconds; }
    void pause();
    void resume() { _isPaused = false; }

    void advanceTime(double seconds) override;

protected:
    void onConstruct() override;
    void onDispose() override;

private:
    struct Opened;
    struct Pictures;

    void onOpened(device::Workers::Outcome<Opened>& outcome);
    void onRead(device::Workers::Outcome<Pictures>& outcome);
    void readAhead();
    void show(device::VideoPicture& picture);
    void playSound();
    void stopSound();

    Ref<device::Workers> _workers;
    Ref<device::SoundOutput> _output;
    std::string _path;
    double _volume;
    Ref<device::WorkerTask> _task; // Only one at a time works with the reader.
    std::shared_ptr<device::VideoReader> _reader;
    std::deque<device::VideoPicture> _ahead;
    Ref<Texture> _texture;
    Ref<device::Sound> _sound;
    Ref<device::SoundChannel> _channel;
    double _seconds = 0;
    double _lastPicture = 0; // When the last picture began to show,
    double _end = 0;         // and when it has been shown as long as the picture before it.
    bool _isPaused = false;
    bool _isAtEnd = false; // Everything is decoded.
};

} // namespace stage
