#pragma once

#include "zezuvuro/data/static/UpgradeData.h"
#include "zezuvuro/event/UpgradeCompleteEventData.h"

namespace zezuvuro {

/// Names one thing of the own player's that can be upgraded, and knows how. Made anew wherever somebody asks about the
/// thing: its levels are those of the moment when it was made.
class IUpgradeIdentifier : public Object {
public:
    static constexpr std::string_view TYPE_EQUIPMENT = "equipment";
    static constexpr std::string_view TYPE_BUILDING = "building";
    static constexpr std::string_view TYPE_OBSTACLE = "obstacle";

    virtual std::string_view type() const = 0;
    virtual const std::string& subType() const = 0;
    /// For dialogs. There has to be a next level.
    virtual std::string name() const = 0;
    /// For analytics.
    virtual std::string untranslatedName() const = 0;

    /// Whether both may mean the same thing: what one of them leaves open fits anything. Not transitive, so no ==.
    virtual bool matches(const IUpgradeIdentifier& other) const = 0;

    /// Empty at the highest.
    virtual Ref<UpgradeData> nextLevelData() const = 0;
    virtual Ref<UpgradeData> currentLevelData() const = 0;
    virtual bool canUpgrade(bool resourceCheck = true) const = 0;
    /// The thing's own part of the question; UpgradeInfo has the rest.
    virtual bool shouldShowUpgradeIcon() const = 0;

    /// Applies the new level.
    virtual void doUpgrade() = 0;
    virtual Ref<UpgradeCompleteEventData> getUpgradeCompleteEvent() const = 0;

    /// restoreUpgradeIdentifier() reads it.
    virtual Value serialize() const = 0;
};

/// The identifier of a saved record; empty for one of an unknown type. Throws when it names what is not there.
Ref<IUpgradeIdentifier> restoreUpgradeIdentifier(const Value& saved);

} // namespace zezuvuro
