#pragma once

#include "corvex/ui/SpriteBase.h"

namespace stage {
class FrameClip;
}

namespace corvex {

/// Plays pictures that are loaded one by one, with names that end in a number: setImage("Smoke0001") shows all that
/// begin with "Smoke"; those of an atlas need its name and a colon before. In layouts "assetArray" holds that name.
///
/// It runs with the frames of the display, not with the ticks of its screen, over and over until it is stopped.
class AnimatedSprite : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

    /// One of the frames' names. Throws when no such textures are loaded.
    void setImage(const std::string& imageName) override;
    void setImages(const std::vector<Ref<Texture>>& textures);

    /// Null before setImage(). All functions below need it.
    Ref<FrameClip> movieClip() const;
    int totalFrames() const;
    /// At 0 it stands still.
    void setFps(double fps);
    void setPaused(bool isPaused) override;
    void play();
    void pause();
    /// Goes back to the first frame, which is 0.
    void stop();
    void gotoAndPlay(int frame);
    void gotoAndStop(int frame);

    /// Called each time that the last frame has been shown.
    void setOnCompleteCallback(WeakCallback<> callback) { _onCompleteCallback = std::move(callback); }

protected:
    void onDispose() override;

    int _fps = 30;
    int _numDigitsInFrameIndex = 4;
    WeakCallback<> _onCompleteCallback;
    std::vector<Ref<AssetReference>> _assetReferences; ///< One for each frame.

private:
    void onClipComplete() { _onCompleteCallback(); }
};

} // namespace corvex
