#pragma once

#include "base/Fields.h"

namespace zezuvuro {

using namespace base;

/// The player's settings. Changes of sound and music take effect at once.
class SettingsInfo : public Object {
public:
    bool music() const { return _isMusicOn; }
    void setMusic(bool isOn);
    bool sound() const { return _isSoundOn; }
    void setSound(bool isOn);
    bool facebookAdTracking() const { return _isAdTrackingOn; }
    void setFacebookAdTracking(bool isOn);

    Value serialize() const { return writeFields(*this); }
    void deserialize(const Value& saved);

    static void eachField(auto& self, auto&& field)
    {
        field("music", self._isMusicOn);
        field("sound", self._isSoundOn);
        field("facebookAdTracking", self._isAdTrackingOn);
    }

private:
    void change(bool& setting, bool isOn);
    void applyToSounds() const;

    bool _isMusicOn = true;
    bool _isSoundOn = true;
    bool _isAdTrackingOn = true;
};

} // namespace zezuvuro
