#pragma once

#include "corvex/core/AudioManager.h"
#include "corvex/events/Events.h"

namespace zezuvuro {

using namespace corvex;

/// Hears which of some effects play to their end.
class Ear {
public:
    /// `sounds`: as in "embedded/sounds/sfx_NAME.mp3", or names that layouts use, such as "ui_button_click".
    explicit Ear(std::vector<std::string> sounds) : _sounds(std::move(sounds))
    {
        globalEvents()->listen(
            corvex::Events::SOUND_COMPLETE, {_life, [this](Event& event) {
                                                 for (const std::string& name : _sounds)
                                                     if (event.data()["sound"].as<device::Sound>() == find(name))
                                                         _heard += name + " ";
                                             }});
    }
    ~Ear() { _life->dispose(); }

    /// Their names, in order. Then it forgets them.
    std::string heard() { return std::exchange(_heard, ""); }

private:
    /// Plays nothing, since there is no such group.
    static Ref<device::Sound> find(const std::string& name)
    {
        const std::string path = "embedded/sounds/sfx_" + name + ".mp3";
        return AudioManager::instance()->playSound(
            "", name.starts_with("ui_") ? SoundReference(name) : SoundClass{path});
    }

    std::vector<std::string> _sounds;
    std::string _heard;
    Ref<Object> _life = make<Object>();
};

} // namespace zezuvuro
