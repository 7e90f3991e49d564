#pragma once

#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"

namespace zezuvuro {

/// The base of identifiers for things that have levels. A subclass reads both levels in its constructor.
class LevelUpgradeIdentifier : public IUpgradeIdentifier {
public:
    const std::string& subType() const override { return _subType; }
    std::string name() const override;
    Ref<UpgradeData> nextLevelData() const override { return _nextLevelData; }
    Ref<UpgradeData> currentLevelData() const override { return _currentLevelData; }
    /// For an upgrade that runs while its level is withdrawn: it was paid for, so it goes on, and looks like the level
    /// that serves in its place.
    void replaceMissingNextLevel();
    Ref<UpgradeCompleteEventData> getUpgradeCompleteEvent() const override;
    Value serialize() const override;

protected:
    /// "" matches any thing of the same type.
    explicit LevelUpgradeIdentifier(std::string_view subType) : _subType(subType) {}

    bool matchesSubType(const IUpgradeIdentifier& other) const;

    const std::string _subType;
    Ref<UpgradeData> _currentLevelData;
    Ref<UpgradeData> _nextLevelData;
};

} // namespace zezuvuro
