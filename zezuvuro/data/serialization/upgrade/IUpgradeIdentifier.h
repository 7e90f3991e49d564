#pragma once

#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/event/UpgradeCompleteEventData.h"

namespace zezuvuro {

/// Identifies one thing of the own player that can be upgraded, and applies the upgrade. The levels are read at
/// construction, so create a new one for each question.
class IUpgradeIdentifier : public Object {
public:
    static constexpr std::string_view TYPE_EQUIPMENT = "equipment";
    static constexpr std::string_view TYPE_BUILDING = "building";
    static constexpr std::string_view TYPE_OBSTACLE = "obstacle";

    virtual std::string_view type() const = 0;
    virtual const std::string& subType() const = 0;
    /// For dialogs. Only valid if there is a next level.
    virtual std::string name() const = 0;
    /// For analytics.
    virtual std::string untranslatedName() const = 0;

    /// True if both can mean the same thing: what one of them leaves open matches anything. Not transitive, so no
    /// operator==.
    virtual bool matches(const IUpgradeIdentifier& other) const = 0;

    /// Null at the highest level.
    virtual Ref<UpgradeData> nextLevelData() const = 0;
    virtual Ref<UpgradeData> currentLevelData() const = 0;
    virtual bool canUpgrade(bool resourceCheck = true) const = 0;
    /// The thing's own conditions. UpgradeInfo::shouldShowUpgradeIcon() checks the others.
    virtual bool shouldShowUpgradeIcon() const = 0;

    /// Applies the new level.
    virtual void doUpgrade() = 0;
    virtual Ref<UpgradeCompleteEventData> getUpgradeCompleteEvent() const = 0;

    /// restoreUpgradeIdentifier() reads it.
    virtual Value serialize() const = 0;
};

/// Restores a saved identifier. Returns null for an unknown type, and throws if the thing does not exist.
Ref<IUpgradeIdentifier> restoreUpgradeIdentifier(const Value& saved);

} // namespace zezuvuro
