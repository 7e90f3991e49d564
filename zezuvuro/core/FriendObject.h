#pragma once

#include "base/Value.h"

#include <string>

namespace zezuvuro {

using namespace base;

/// Another player, as any screen shows them.
class FriendObject : public Object {
public:
    static constexpr int unknown = -1;

    /// Who they are on the social platform: "platform_id", "platform", "profilePic", "name", "first_name", "last_name".
    void loadSocialData(const Value& record);
    /// What the game knows of them: "uid", "farmName", "level" and more.
    void loadUserData(const Value& record);

    const std::string& platformId() const { return _platformId; }
    const std::string& platform() const { return _platform; }
    /// An address, or the name of a picture of ours.
    const std::string& profilePic() const { return _profilePic; }
    const std::string& name() const { return _name; }
    int uid() const { return _uid; }

private:
    std::string _platformId;
    std::string _platform;
    std::string _profilePic;
    std::string _name;
    int _uid = unknown;
};

} // namespace zezuvuro
