#pragma once

#include "device/Sound.h"

namespace device {

/// The sound card. Where there is none, or none that works, the game goes on in silence.
class SdlSoundOutput : public SoundOutput {
public:
    explicit SdlSoundOutput(Ref<Clock> clock);
    ~SdlSoundOutput() override;

    bool isHeard() const override { return _card != 0; }

protected:
    void onDispose() override;

private:
    void closeCard();

    std::uint32_t _card = 0;
};

} // namespace device
