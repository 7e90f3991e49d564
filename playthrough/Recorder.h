#pragma once

#include "device/Device.h"

#include <filesystem>
#include <fstream>

namespace zezuvuro {

using namespace base;

/// The loudspeaker of a device without one: it writes what is to be heard into a WAV file, and beside it a text file of
/// which sound played from when to when, as sound editors read it. It ends after ten minutes.
class Recorder : public device::SoundOutput {
public:
    /// The caller puts it in the place of the device's own output. `file` is the one that ends with ".wav".
    Recorder(device::Device& device, const std::filesystem::path& file);
    ~Recorder() override { writeHeader(); }

    /// Lists the sounds that play to their end, until the game ends.
    void listenToGame(const Ref<Object>& listener);

    bool isFull() const { return _frames >= maxFrames; }

protected:
    bool isHeard() const override { return true; }

private:
    static constexpr int maxFrames = 600 * framesPerSecond;

    void record(double seconds);
    void writeHeader();

    std::ofstream _file;
    std::ofstream _list;
    int _frames = 0;
};

} // namespace zezuvuro
