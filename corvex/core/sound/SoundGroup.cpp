#include "corvex/core/sound/SoundGroup.h"

#include "corvex/core/Runtime.h"
#include "corvex/events/Events.h"

#include <algorithm>

namespace corvex {

void SoundGroup::setVolume(double volume)
{
    _volume = volume;
    updateVolume();
}

void SoundGroup::setMute(bool mute)
{
    _mute = mute;
    updateVolume();
}

void SoundGroup::updateVolume()
{
    for (const Ref<Play>& play : _plays)
        if (play->channel)
            play->channel->setTransform(transformOf(*play));
}

void SoundGroup::playSound(const Ref<device::Sound>& sound, const SoundOptions& options)
{
    if (options.alreadyPlaying == AlreadyPlaying::restart)
        stopSound(sound);
    else if (options.alreadyPlaying == AlreadyPlaying::ignore && !playsOf(sound).empty())
        return;

    Ref<Play> play = make<Play>();
    play->sound = sound;
    play->positionMillis = options.startMillis;
    play->loops = options.loops;
    play->pan = options.pan;
    _plays.push_back(play);
    start(play);
}

void SoundGroup::pauseSound(const Ref<device::Sound>& sound)
{
    for (const Ref<Play>& play : playsOf(sound)) {
        play->isPaused = true;
        if (const Ref<device::SoundChannel> channel = std::exchange(play->channel, nullptr)) {
            play->positionMillis = channel->positionMillis();
            channel->stop();
        }
    }
}

void SoundGroup::resumeSound(const Ref<device::Sound>& sound)
{
    for (const Ref<Play>& play : playsOf(sound))
        if (std::exchange(play->isPaused, false))
            start(play);
}

void SoundGroup::stopSound(const Ref<device::Sound>& sound)
{
    for (const Ref<Play>& play : playsOf(sound))
        stop(play);
}

void SoundGroup::onDispose()
{
    stopSound();
    Object::onDispose();
}

std::vector<Ref<SoundGroup::Play>> SoundGroup::playsOf(const Ref<device::Sound>& sound) const
{
    std::vector<Ref<Play>> plays = _plays;
    if (sound)
        std::erase_if(plays, [&](const Ref<Play>& play) { return play->sound != sound; });
    return plays;
}

bool SoundGroup::isListed(const Ref<Play>& play) const
{
    return std::ranges::find(_plays, play) != _plays.end();
}

void SoundGroup::start(const Ref<Play>& play)
{
    play->channel = _output->play(play->sound, play->positionMillis, transformOf(*play));
    if (play->channel)
        play->channel->ended.listen(method<&SoundGroup::onSoundEnd>(this));
    else
        stop(play);
}

void SoundGroup::stop(const Ref<Play>& play)
{
    if (const Ref<device::SoundChannel> channel = std::exchange(play->channel, nullptr))
        channel->stop();
    std::erase(_plays, play);
}

void SoundGroup::onSoundEnd(device::SoundChannel& channel)
{
    const auto place = std::ranges::find_if(_plays, [&](const Ref<Play>& play) { return play->channel == &channel; });
    if (place == _plays.end())
        return;
    const Ref<Play> play = *place;
    play->channel = nullptr;
    globalEvents()->dispatch(Events::SOUND_COMPLETE, Value::record({{"sound", play->sound}}));

    // A listener may have stopped or paused it.
    if (!isListed(play))
        return;
    if (play->loops <= 1) {
        stop(play);
        return;
    }
    if (play->loops != INFINITE_LOOP)
        --play->loops;
    play->positionMillis = 0;
    if (!play->isPaused)
        start(play);
}

} // namespace corvex
