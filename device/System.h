#pragma once

#include "device/Signal.h"

#include <optional>
#include <string>
#include <vector>

namespace device {

/// What the device says about itself, its clipboard and its browser. This class itself knows nothing.
class System : public Object {
public:
    struct Memory {
        double usedBytes = 0; ///< By this process.
        double freeBytes = 0; ///< In the device.
    };

    /// A phone or tablet with the services of its maker.
    virtual bool isPhone() const { return false; }
    virtual std::string maker() const { return {}; }
    virtual std::string brand() const { return {}; }
    virtual std::string model() const { return {}; }
    /// The operating system and its release: "Linux 6.1".
    virtual std::string version() const { return {}; }
    /// "en", "de", …
    virtual std::string language() const { return "en"; }
    virtual Memory memory() const { return {}; }

    virtual void copyText(const std::string&) {}
    virtual std::string copiedText() const { return {}; }
    /// In the device's browser or mail program. Other addresses ("file:…") throw: links come from servers too.
    void openLink(const std::string& address);

protected:
    virtual void openAllowedLink(const std::string&) {}
};

/// What the app says about itself.
struct AppInfo {
    std::string id;   ///< "com.example.game"
    std::string name; ///< "Game"
    std::string version = "Unknown";
};

/// This class itself is a device that always has a connection.
class Network : public Object {
public:
    virtual bool isReachable() const { return true; }
    virtual bool isMobileData() const { return false; }
    /// IPv4, of the active interfaces in the system's order.
    virtual std::vector<std::string> addresses() const { return {}; }

    Signal<> changed;
};

/// Small secrets that survive a new installation. This class itself is a device without one. A keychain that is locked
/// or fails throws: it may hold an entry all the same.
class Keychain : public Object {
public:
    virtual bool isSupported() const { return false; }
    /// Nothing when there is no such entry. Throws when the keychain cannot be read: the device may still be locked.
    virtual std::optional<std::string> read(const std::string&) const { return {}; }
    virtual void store(const std::string&, const std::string&) {}
};

/// This class itself is a device that gives none.
class DeviceIds : public Object {
public:
    /// Stays the same for all apps of one maker. It opens the player's farm: empty when the device gives none, or one
    /// that others can know.
    virtual std::string vendorId() const { return {}; }

    struct AdvertisingId {
        std::string id;
        bool isTrackingLimited = true;
    };
    /// Asks the player first where that is the rule. False when there is no such service; then nothing is reported.
    virtual bool requestAdvertisingId(Callback<void(const AdvertisingId&)>) { return false; }
};

/// The store's own question for a rating. This class itself is a device without one.
class RatingPrompt : public Object {
public:
    virtual bool isSupported() const { return false; }
    /// Counts this launch, and sets up the question without showing it. `system` is "iOS" or "Android".
    virtual void prepare(const std::string&, const std::string&) {}
    virtual void open() {}
};

} // namespace device
