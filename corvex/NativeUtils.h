#pragma once

#include "corvex/core/Runtime.h"

#include <optional>
#include <string>

namespace corvex {

/// What the game asks of the device it runs on.
class NativeUtils : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<NativeUtils> instance() { return Runtime::current().service<NativeUtils>(); }

    NativeUtils();

    /// The app's version, or "Unknown".
    static std::string getApplicationVersion();

    /// An id that stays with the device, even over a new installation. Empty when the device gives none now: then
    /// LocalUUID has to do.
    std::string getDeviceId();
    std::string getDeviceModel() const;
    /// IPv4; a public one if there is any, "127.0.0.1" if there is none at all.
    std::string getIpAddress() const;
    bool checkReachableNetwork() const;
    /// Empty until the device has answered, and where the player refuses tracking.
    std::string getAdvertisingId() const;

    /// Whether the store has its own dialog for ratings. The first call tells it of this start of the app.
    bool isRateAppSupported();
    void requestRateApp();

private:
    void onNetworkChanged();

    std::optional<std::string> _advertisingId;
    bool _isRatingPrepared = false;
};

/// The id of this installation, for devices that give none. It is kept in a file of its own: the player's farm is
/// stored under it.
struct LocalUUID {
    static constexpr const char* INSTALL_FILE_NAME = "install.dat";

    /// Empty when there is none yet, or none that can be read.
    static std::string savedUuid();
    static std::string newUuid();
};

} // namespace corvex
