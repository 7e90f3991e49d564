#include "device/desktop/SdlSoundOutput.h"

#include <SDL.h>

#include <fcntl.h>
#include <unistd.h>

namespace device {

namespace {

/// Keeps the system's sound libraries from filling the console with the reasons why there is no sound card.
class QuietConsole {
public:
    QuietConsole() : _console(::dup(STDERR_FILENO))
    {
        const int nowhere = ::open("/dev/null", O_WRONLY | O_CLOEXEC);
        if (_console >= 0 && nowhere >= 0)
            ::dup2(nowhere, STDERR_FILENO);
        ::close(nowhere);
    }
    ~QuietConsole()
    {
        if (_console >= 0)
            ::dup2(_console, STDERR_FILENO);
        ::close(_console);
    }
    QuietConsole(const QuietConsole&) = delete;

private:
    int _console;
};

} // namespace

SdlSoundOutput::SdlSoundOutput(Ref<Clock> clock) : SoundOutput(std::move(clock))
{
    const QuietConsole quiet;
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) != 0)
        return;
    SDL_AudioSpec wanted{};
    wanted.freq = framesPerSecond;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 2048;
    wanted.userdata = this;
    wanted.callback = [](void* self, Uint8* into, int length) {
        static_cast<SdlSoundOutput*>(self)->mix(
            reinterpret_cast<float*>(into), length / static_cast<int>(2 * sizeof(float)));
    };
    _card = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
    if (_card)
        SDL_PauseAudioDevice(_card, 0);
    else
        SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

SdlSoundOutput::~SdlSoundOutput()
{
    closeCard();
}

void SdlSoundOutput::onDispose()
{
    closeCard();
    SoundOutput::onDispose();
}

void SdlSoundOutput::closeCard()
{
    if (!_card)
        return;
    SDL_CloseAudioDevice(std::exchange(_card, 0)); // Waits for a mix() that is running.
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

} // namespace device
