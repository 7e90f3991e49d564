/*
 * Plays a film through a stage::Video and shows its texture in an Image on the display's overlay.
 * play() opens the video and listens to it: the start brings the picture, each picture shown
 * releases the cue points that are due, and a failure or the end closes the stream. The picture
 * outlives the stream, and a transparent quad keeps the size for it.
 */
#include "corvex/ui/widget/NativeVideoPlayer.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/core/AudioManager.h"
#include "corvex/Corvex.h"
#include "corvex/events/CuePointEvent.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"
#include "stage/Display.h"
#include "stage/FrameClock.h"
#include "stage/Image.h"
#include "stage/Video.h"

namespace corvex {

NativeVideoPlayer::NativeVideoPlayer(const std::string& path, bool loop)
    : _path(path.empty() ? "" : AssetManager::instance()->getCleanedAssetPath(path))
    , _loop(loop)
    , _quad(make<Quad>(1, 1, 0))
{
    _readsAsset = false;
    // The quad is not seen; fitPicture() reads the size from it once the film starts.
    _quad->setAlpha(0);
    SpriteBase::addChildAt(_quad, 0);
}

void NativeVideoPlayer::setupFromLayout(const Value& itemDescriptor)
{
    _path = AssetManager::instance()->getCleanedAssetPath(LayoutUtil::getStringValue(itemDescriptor, "video"));
    _loop = LayoutUtil::getBooleanValue(itemDescriptor, "loop", false);
    if (_path.empty())
        throw Error("The \"video\" attribute must be set in the layout.");
    setWidth(LayoutUtil::getNumberValue(itemDescriptor, "width", 1));
    setHeight(LayoutUtil::getNumberValue(itemDescriptor, "height", 1));
    SpriteBase::setupFromLayout(itemDescriptor);
}

std::string NativeVideoPlayer::findFile() const
{
    const std::string cached = AssetManager::instance()->cacheManager()->getAssetPathByName(_path);
    return cached.empty() ? Runtime::current().device().resources->address(_path) : cached;
}

void NativeVideoPlayer::play()
{
    if (isDisposed())
        return;
    // A film that is still running is closed first, so a second play() starts over.
    closeStream();
    const device::Device& device = Runtime::current().device();
    const Ref<AudioManager> audio = AudioManager::instance();
    const bool isMuted = audio->getMuteState(AudioManager::GROUP_SFX);
    const std::string file = findFile();
    _cuePoints = readFlvCuePoints(file);
    _nextCuePoint = 0;
    // The volume is read once for each play(); a muted GROUP_SFX gives 0.
    _video = make<stage::Video>(
        device.workers, device.sound, file, isMuted ? 0 : audio->getSoundVolume(AudioManager::GROUP_SFX));
    _video->listen(stage::Video::started, method<&NativeVideoPlayer::onStarted>(this));
    _video->listen(stage::Video::pictureShown, method<&NativeVideoPlayer::onPictureShown>(this));
    _video->listen(stage::Video::failed, method<&NativeVideoPlayer::onFailed>(this));
    _video->listen(stage::Video::completed, method<&NativeVideoPlayer::onEnded>(this));
    Corvex::current()->display()->frameClock()->add(_video);
}

void NativeVideoPlayer::closeStream()
{
    // _video is null before the disposal begins, so a call that comes back in here meanwhile finds
    // nothing left to close.
    if (const Ref<stage::Video> video = std::exchange(_video, nullptr)) {
        Corvex::current()->display()->frameClock()->remove(video);
        video->dispose();
    }
}

void NativeVideoPlayer::stop(bool dispose)
{
    if (isDisposed())
        return;
    closeStream();
    // Comes before the disposal, so the callback gets a player that still has its last picture.
    _callback(this);
    if (dispose)
        this->dispose();
}

void NativeVideoPlayer::pause()
{
    if (_video)
        _video->pause();
}

void NativeVideoPlayer::resume()
{
    if (_video)
        _video->resume();
}

void NativeVideoPlayer::onDispose()
{
    closeStream();
    // A picture in the overlay is not among the player's children, so it has to be removed here.
    if (const Ref<Image> picture = std::exchange(_picture, nullptr))
        picture->removeFromParent(Then::dispose);
    SpriteBase::onDispose();
}

// The film's events

void NativeVideoPlayer::onStarted()
{
    // The old picture stays until the new film has begun, so a loop keeps something on show
    // between two runs.
    if (const Ref<Image> old = std::exchange(_picture, make<Image>(_video->texture())))
        old->removeFromParent(Then::dispose);
    showPicture(_picture);
    fitPicture();
    dispatch(Events::VIDEO_STARTED);
}

void NativeVideoPlayer::onPictureShown()
{
    // More than one point can fall between two pictures: with points at 1.00 and 1.02 seconds, a
    // picture at 1.05 announces both. _video is tested each time because a listener may stop the
    // film.
    while (_video && _nextCuePoint < _cuePoints.size() && _cuePoints[_nextCuePoint].seconds <= _video->seconds()) {
        // Copied and counted before the dispatch, since a listener that calls play() replaces the
        // list and sets the index to 0.
        const CuePoint point = _cuePoints[_nextCuePoint++];
        CuePointEvent event(this, point.name, point.type, point.seconds, point.parameters);
        dispatch(event);
    }
}

void NativeVideoPlayer::onFailed(Event& event)
{
    closeStream();
    Debugger::logError(this, "Video stream not found: ", toText(event.data()));
    dispatch(Events::VIDEO_ERROR);
}

void NativeVideoPlayer::onEnded()
{
    if (_loop)
        play();
    else
        stop(false);
}

// Place and size

void NativeVideoPlayer::showPicture(const Ref<Image>& picture)
{
    picture->setTouchable(false);
    Corvex::current()->display()->overlay()->addChild(picture);
    resize();
}

void NativeVideoPlayer::resize()
{
    if (!_picture || !parent())
        return;
    // The player's own x and y are used as they are; the places of its parents do not count.
    _picture->setX(x());
    _picture->setY(y());
}

void NativeVideoPlayer::fitPicture()
{
    if (_picture)
        _picture->setUnscaledSize(_quad->width(), _quad->height());
}

void NativeVideoPlayer::setWidth(double width)
{
    _quad->setUnscaledSize(width, _quad->height());
    fitPicture();
    SpriteBase::setWidth(width);
}

void NativeVideoPlayer::setHeight(double height)
{
    _quad->setUnscaledSize(_quad->width(), height);
    fitPicture();
    SpriteBase::setHeight(height);
}

} // namespace corvex
