#include "playthrough/Recorder.h"

#include "corvex/core/AudioManager.h"
#include "corvex/events/Events.h"
#include "tests/support/ProjectFiles.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

namespace {

/// Of all that the app carries; and of the buttons' sounds, which layouts know by other names.
std::string nameOf(const Ref<device::Sound>& sound)
{
    const Ref<corvex::AudioManager> audio = corvex::AudioManager::instance();
    for (const char* name : {"ui_button_click", "ui_button_subclick", "ui_button_back", "ui_dialog_open", "ui_refusal"})
        if (audio->playSound("", name) == sound) // Plays nothing, since there is no such group.
            return name;
    for (const auto& file : std::filesystem::directory_iterator(projectFile("content/embedded/sounds"))) {
        const std::string path = "embedded/sounds/" + file.path().filename().string();
        if (audio->playSound("", corvex::SoundClass{path}) == sound)
            return file.path().stem().string().substr(4);
    }
    return "?";
}

} // namespace

Recorder::Recorder(device::Device& device, const std::filesystem::path& file)
    : SoundOutput(device.clock)
    , _file(file, std::ios::binary)
    , _list(std::filesystem::path(file).replace_extension("txt"))
{
    if (!_file || !_list)
        throw Error("\"", file.string(), "\" cannot be written.");
    writeHeader();
    device.frame.listen(method<&Recorder::record>(this));
}

void Recorder::listenToGame(const Ref<Object>& listener)
{
    corvex::globalEvents()->listen(corvex::Events::SOUND_COMPLETE,
        {listener, [this](Event& event) {
             const auto sound = event.data()["sound"].as<device::Sound>();
             const double end = double(_frames) / framesPerSecond;
             _list << end - sound->lengthMillis() / 1000 << '\t' << end << '\t' << nameOf(sound) << '\n';
         }});
}

void Recorder::record(double seconds)
{
    const int count = std::min(static_cast<int>(std::lround(seconds * framesPerSecond)), maxFrames - _frames);
    std::vector<float> samples(static_cast<std::size_t>(2 * count));
    mix(samples.data(), count);
    _frames += count;
    std::vector<std::int16_t> rounded(samples.size());
    std::ranges::transform(
        samples, rounded.begin(), [](float sample) { return static_cast<std::int16_t>(std::lround(sample * 32767)); });
    _file.write(reinterpret_cast<const char*>(rounded.data()), std::ssize(rounded) * 2);
}

/// Left and right in turn, with 16 bits each.
void Recorder::writeHeader()
{
    const auto write = [this](std::string_view text, std::initializer_list<std::uint32_t> numbers) {
        _file << text;
        for (const std::uint32_t number : numbers)
            _file.write(reinterpret_cast<const char*>(&number), 4);
    };
    const auto bytes = static_cast<std::uint32_t>(4 * _frames);
    _file.seekp(0);
    write("RIFF", {36 + bytes});
    write("WAVEfmt ", {16, 1 | 2 << 16, framesPerSecond, 4 * framesPerSecond, 4 | 16 << 16});
    write("data", {bytes});
    _file.seekp(0, std::ios::end);
}

} // namespace zezuvuro
