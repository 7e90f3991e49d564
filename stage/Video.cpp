#include "stage/Video.h"

#include "device/Video.h"
#include "stage/Texture.h"

namespace stage {

namespace {

/// How many pictures are decoded ahead: a third of a second of most films.
constexpr std::size_t picturesAhead = 8;
constexpr std::size_t picturesAtOnce = 4;

} // namespace

struct Video::Pictures {
    std::vector<device::VideoPicture> pictures;
    bool isEnd = false;

    static Pictures readFrom(device::VideoReader& reader)
    {
        Pictures read;
        while (read.pictures.size() < picturesAtOnce && !read.isEnd)
            if (device::VideoPicture picture; reader.read(picture))
                read.pictures.push_back(std::move(picture));
            else
                read.isEnd = true;
        return read;
    }
};

struct Video::Opened {
    std::shared_ptr<device::VideoReader> reader;
    std::shared_ptr<const device::SoundData> sound; // None for a silent film.
};

Video::Video(Ref<device::Workers> workers, Ref<device::SoundOutput> output, std::string path, double volume)
    : _workers(std::move(workers)), _output(std::move(output)), _path(std::move(path)), _volume(volume)
{
}

void Video::onConstruct()
{
    const auto open = [path = _path] {
        Opened opened;
        opened.reader = device::openVideo(path);
        if (auto sound = opened.reader->readSound(); !sound.empty())
            opened.sound = device::soundOf(std::move(sound));
        return opened;
    };
    _task = _workers->run<Opened>(open, method<&Video::onOpened>(this));
}

void Video::onDispose()
{
    if (_task)
        std::exchange(_task, nullptr)->dispose();
    stopSound();
    _reader = nullptr;
    _ahead.clear();
    Animatable::onDispose();
}

void Video::onOpened(device::Workers::Outcome<Opened>& outcome)
{
    _task = nullptr;
    if (!outcome.result)
        return dispatch(failed, outcome.error);
    _reader = outcome.result->reader;
    if (outcome.result->sound)
        _sound = make<device::Sound>(outcome.result->sound);
    readAhead();
}

void Video::readAhead()
{
    if (_task || _isAtEnd || _ahead.size() > picturesAhead - picturesAtOnce)
        return;
    _task = _workers->run<Pictures>(
        [reader = _reader] { return Pictures::readFrom(*reader); }, method<&Video::onRead>(this));
}

void Video::onRead(device::Workers::Outcome<Pictures>& outcome)
{
    _task = nullptr;
    if (!outcome.result)
        return dispatch(failed, outcome.error);
    _isAtEnd = outcome.result->isEnd;
    for (device::VideoPicture& picture : outcome.result->pictures)
        _ahead.push_back(std::move(picture));
    readAhead();
}

void Video::pause()
{
    _isPaused = true;
    stopSound();
}

void Video::advanceTime(double seconds)
{
    if (_isPaused || !_reader)
        return;
    if (_ahead.empty() && !_isAtEnd)
        return stopSound();
    playSound();
    _seconds += seconds;

    std::optional<device::VideoPicture> due;
    while (!_ahead.empty() && _ahead.front().seconds <= _seconds) {
        due = std::move(_ahead.front());
        _ahead.pop_front();
    }
    if (due)
        show(*due);
    if (isDisposed())
        return;
    readAhead();
    if (_ahead.empty() && _isAtEnd && _seconds >= _end) {
        dispatch(removeRequest);
        dispatch(completed);
    }
}

void Video::show(device::VideoPicture& picture)
{
    _end = 2 * picture.seconds - std::exchange(_lastPicture, picture.seconds);
    const bool isFirst = !_texture;
    if (isFirst) {
        _texture = make<Texture>(std::move(picture.image));
        dispatch(started);
    } else {
        _texture->upload(std::move(picture.image));
    }
    dispatch(pictureShown);
}

void Video::playSound()
{
    if (_sound && !_channel && _seconds * 1000 < _sound->lengthMillis())
        _channel = _output->play(_sound, _seconds * 1000, {.volume = _volume});
}

void Video::stopSound()
{
    if (_channel)
        std::exchange(_channel, nullptr)->stop();
}

} // namespace stage
