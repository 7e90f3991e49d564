#include "zezuvuro/data/serialization/SettingsInfo.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

void SettingsInfo::setMusic(bool)
{
    notBuilt();
}

void SettingsInfo::setSound(bool)
{
    notBuilt();
}

void SettingsInfo::setFacebookAdTracking(bool)
{
    notBuilt();
}

void SettingsInfo::deserialize(const Value&)
{
    notBuilt();
}

} // namespace zezuvuro
