#pragma once

#include "corvex/data/parser/FlvCuePoints.h"
#include "corvex/ui/SpriteBase.h"
#include "corvex/ui/widget/IVideoPlayer.h"

namespace stage {
class Video;
}

namespace corvex {

/// Shows a film above everything else in the window. Its x and y count in pixels of the window, whatever it lies in.
///
/// It announces Events::VIDEO_STARTED, VIDEO_ERROR when there is nothing to show, and a CuePointEvent for each place
/// that is marked in an FLV file. A film that cannot be shown does not complete.
class NativeVideoPlayer : public SpriteBase, public IVideoPlayer {
public:
    /// A looping film completes only with stop().
    explicit NativeVideoPlayer(const std::string& path = "", bool loop = false);

    void setupFromLayout(const Value& itemDescriptor) override;

    void setOnComplete(WeakCallback<void(const Ref<NativeVideoPlayer>&)> callback) override
    {
        _callback = std::move(callback);
    }
    /// From the start.
    void play() override;
    /// Completes. The last picture stays for as long as the player does.
    void stop(bool dispose = true) override;
    void pause() override;
    void resume() override;
    /// Brings the film back to the player's place.
    void resize() override;

    void setWidth(double width) override;
    void setHeight(double height) override;

protected:
    void onDispose() override;
    virtual void showPicture(const Ref<Image>& picture);

    std::string _path;
    bool _loop = false;
    Ref<stage::Video> _video; ///< Only while it plays.
    Ref<Image> _picture;      ///< Null before the film has begun.
    Ref<Quad> _quad;          ///< Gives the player its size.
    WeakCallback<void(const Ref<NativeVideoPlayer>&)> _callback;

private:
    std::string findFile() const;
    void closeStream();
    void onStarted();
    void onPictureShown();
    void onFailed(Event& event);
    void onEnded();
    void fitPicture();

    std::vector<CuePoint> _cuePoints;
    std::size_t _nextCuePoint = 0;
};

} // namespace corvex
