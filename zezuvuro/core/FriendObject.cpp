#include "zezuvuro/core/FriendObject.h"

#include "base/Convert.h"
#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

void FriendObject::loadSocialData(const Value& record)
{
    _platformId = toText(record["platform_id"]);
    _platform = toText(record["platform"]);
    _profilePic = toText(record["profilePic"]);
    if (_name.empty())
        _name = toText(record["name"]);
}

void FriendObject::loadUserData(const Value&)
{
    notBuilt();
}

} // namespace zezuvuro
