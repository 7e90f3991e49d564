#pragma once

#include "corvex/ui/widget/NativeVideoPlayer.h"

namespace corvex {

/// Shows a film like any other picture on the stage: it moves, fades and is covered with what it lies in.
class IntegratedVideoPlayer : public NativeVideoPlayer {
public:
    using NativeVideoPlayer::NativeVideoPlayer;

    /// Nothing to do: the film moves with the stage.
    void resize() override {}

protected:
    void showPicture(const Ref<Image>& picture) override;
};

} // namespace corvex
