#pragma once

#include "tests/support/farmer/Needs.h"
#include "zezuvuro/data/serialization/jobs/JobInfo.h"
#include "zezuvuro/data/serialization/Places.h"
#include "zezuvuro/data/serialization/upgrade/IUpgradeIdentifier.h"
#include "zezuvuro/data/static/PlantData.h"

#include <optional>

namespace zezuvuro {

class ContraptionInfo;
class WorkerInfo;

// What somebody does who plays well, by the records alone. The Farmer does it by touches, the QuickFarmer without
// screens.

/// What is asked for, or else what brings most; of that only a small supply, as long as there is something else.
Ref<PlantData> bestPlant();
/// Zizazuvi for the next mystery seed: 0 for one that the player holds, and for the free one of the day. None below the
/// level at which they begin.
std::optional<int> costOfMysterySeed();

/// The order with the most experience among those that can be filled now. Null if there is none, or no van for it.
Ref<JobInfo> bestOrder(const Ref<IUpgradeIdentifier>& next);
/// One that has asked for a while for what cannot be made yet. May be null. The one for plants of mystery seeds stays,
/// since another of its kind would come.
Ref<JobInfo> hopelessOrder();

/// One that has made something for which there is room. May be null.
Ref<ContraptionInfo> finishedBuilding();
/// One that needs a resupply which the farm has. May be null.
Ref<ContraptionInfo> buildingToResupply();
/// The product that is asked for, or else one of which there is little. None if the building has to rest, or lacks
/// inputs.
std::optional<SlotId> bestProduct(ContraptionInfo& building, const Goods& lacking, const Ref<IUpgradeIdentifier>& next);

/// What a stash without room has most of; "" while there is room.
std::string tooMuchInStash();
/// What a quest wants sold, or else what the farm has too much of, by its worth; "" for nothing.
std::string surplus();

struct Visitor {
    Ref<WorkerInfo> worker;
    std::string tile; ///< The key of the map's tile on which they stand.
};
/// At the bus stop, and those who came with the land.
std::vector<Visitor> visitors();
/// Whether the farm can make all that the visitor asks for now.
bool canMakeAllFor(const WorkerInfo& visitor);

/// Of those that can be paid now. Null while there is something better to save up for.
Ref<IUpgradeIdentifier> bestUpgrade();
/// The same, but null while the builder works.
Ref<IUpgradeIdentifier> nextUpgrade();
/// Production buildings and the van have to rest for it.
bool canBegin(const IUpgradeIdentifier& upgrade);
/// Whether the building should not begin anything now, since the next upgrade is its own.
bool mustRest(std::string_view building, const Ref<IUpgradeIdentifier>& next);

} // namespace zezuvuro
