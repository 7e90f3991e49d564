#include "zezuvuro/data/serialization/upgrade/LevelUpgradeIdentifier.h"

#include "zezuvuro/data/static/servingLevel.h"

namespace zezuvuro {

std::string LevelUpgradeIdentifier::name() const
{
    return _nextLevelData->translatedUnlockName();
}

void LevelUpgradeIdentifier::replaceMissingNextLevel()
{
    if (!_currentLevelData) // A plot, whose definition names its price.
        _currentLevelData = servingLevel(_subType, 1);
    if (!_nextLevelData)
        _nextLevelData = _currentLevelData;
}

Ref<UpgradeCompleteEventData> LevelUpgradeIdentifier::getUpgradeCompleteEvent() const
{
    auto event = make<UpgradeCompleteEventData>();
    event->type = type();
    event->subType = _subType;
    return event;
}

Value LevelUpgradeIdentifier::serialize() const
{
    return Value::record({{"type", type()}, {"subType", _subType.empty() ? Value(nullptr) : Value(_subType)}});
}

bool LevelUpgradeIdentifier::matchesSubType(const IUpgradeIdentifier& other) const
{
    return _subType.empty() || other.subType().empty() || other.subType() == _subType;
}

} // namespace zezuvuro
