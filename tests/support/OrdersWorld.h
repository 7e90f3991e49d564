#pragma once

#include "tests/support/MapWorld.h"
#include "zezuvuro/data/serialization/jobs/JobList.h"
#include "zezuvuro/data/serialization/VehicleInfo.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/building/jobBoard/Vehicle.h"
#include "zezuvuro/ui/screen/jobsScreen/JobListItem.h"
#include "zezuvuro/ui/screen/jobsScreen/JobsScreen.h"

namespace zezuvuro {

/// A MapWorld with what a player does at the job board.
class OrdersWorld : public MapWorld {
public:
    using MapWorld::MapWorld;

    Ref<JobList> jobs() const { return player()->jobList(); }
    Ref<VehicleInfo> vehicles() const { return player()->vehicles(); }
    Ref<Vehicle> van() const { return HomeScreen::current()->vehicle(); }
    Ref<JobListItem> postIt(std::size_t place) const { return allShown<JobListItem>().at(place); }

    /// Puts into the stash what the job at this place of the board needs.
    Ref<JobInfo> harvestFor(std::size_t place)
    {
        const Ref<JobInfo> job = jobs()->list().at(place);
        for (const auto& [item, quantity] : job->requirements)
            player()->addBudToStash(item, quantity);
        return job;
    }
    void openBoard()
    {
        tapVan();
        waitFor<JobsScreen>();
    }
    /// Fills the first job and sends the van off with it.
    Ref<JobInfo> sendVan()
    {
        const Ref<JobInfo> job = harvestFor(0);
        openBoard();
        tap("doJobButton");
        return job;
    }
    void waitForVan(Vehicle::Phase phase)
    {
        waitUntil([&] { return van()->phase() == phase; });
    }
    /// Skips the trip.
    void bringVanBack()
    {
        skip(std::max(0.0, jobs()->currentJobTime()->timeLeftInSeconds()));
        waitForVan(Vehicle::Phase::ready);
        pass(0.1);
    }
};

} // namespace zezuvuro
