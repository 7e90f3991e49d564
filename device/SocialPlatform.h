#pragma once

#include "base/Value.h"
#include "device/Image.h"
#include "device/Signal.h"

#include <optional>
#include <string>
#include <vector>

namespace device {

/// The player's account on a social network: login, friends and sharing. This class itself is a device without one.
///
/// The calls that answer later return false if they were not even started; nothing is reported then.
class SocialPlatform : public Object {
public:
    /// Comes before any other call, and again after logOut().
    virtual void initialize() {}

    // Login
    enum class LoginResult { success, cancel, error };

    virtual bool isLoginSupported() const { return false; }
    /// Opens the platform's own login. `loginEnded` follows.
    virtual bool logIn(const std::vector<std::string>& /*readPermissions*/) { return false; }
    virtual void logOut() {}
    virtual bool isLoggedIn() const { return false; }
    /// Both are empty while the player is logged out.
    virtual std::string profileId() const { return {}; }
    virtual std::string accessToken() const { return {}; }

    Signal<LoginResult> loginEnded;

    // What the platform knows of the player
    struct GraphRequest {
        std::string path; ///< "/me/permissions", "/me/friends"
        std::vector<std::string> fields = {};
        Value parameters = Value::record();
    };
    struct GraphReply {
        Value data = {}; ///< The reply's list "data". Absent after an error.
        std::optional<std::string> error = {};
    };
    virtual bool requestGraph(const GraphRequest&, Callback<void(const GraphReply&)> /*onReply*/) { return false; }

    // Sharing, in the platform's own dialog
    virtual bool isSharingSupported() const { return false; }
    virtual bool shareLink(const std::string& /*address*/, Callback<> /*onComplete*/) { return false; }
    virtual bool sharePicture(const Image&) { return false; }
};

} // namespace device
