#pragma once

#include "base/Events.h"
#include "corvex/core/Runtime.h"
#include "zezuvuro/core/jobs/IJobBoardEffector.h"

#include <vector>

namespace zezuvuro {

using namespace corvex;

/// Lets running features steer the job board. While a karma contest or a limited-time quest chain asks for items, these
/// weigh more in new jobs, may fill the event slot, and may raise the number of mystery-seed jobs.
///
/// It keeps each feature's last answer, and asks again when the feature dispatches "UPDATE_WEIGHTS".
class JobBoardEffectorManager : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<JobBoardEffectorManager> instance() { return Runtime::current().service<JobBoardEffectorManager>(); }

    /// Call it before the managers restore their records. A manager that is no IJobBoardEffector has no influence.
    void init(const Ref<EventDispatcher>& karmaManager, const Ref<EventDispatcher>& questChainManager);

    /// The item's own weight times the larger factor of the features that want it. 0 for an unknown item.
    int getWeightForItem(std::string_view itemId) const;
    std::vector<std::string> getEventSlotItems() const { return itemsWith(&JobBoardEffectorData::usesEventSlot); }
    std::vector<std::string> getWeightedItems() const { return itemsWith(&JobBoardEffectorData::isWeighted); }
    /// "karma", "ltq" or both.
    std::vector<std::string> getWeightEffectingFeatures() const;
    int getNumberOfMysterySeedJobs() const;

private:
    struct Feature {
        std::string key;
        IJobBoardEffector::Items items = {};

        bool weights(std::string_view itemId) const;
    };

    void follow(const Ref<EventDispatcher>& manager, Feature& feature);
    std::vector<std::string> itemsWith(bool JobBoardEffectorData::* flag) const;

    Feature _karma{"karma"};
    Feature _questChains{"ltq"};
};

} // namespace zezuvuro
