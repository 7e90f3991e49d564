#pragma once

#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"

namespace zezuvuro {

using namespace corvex;

class WorkerDetails;
class WorkerSlot;

/// The lower half of a building's dialog while workers are managed. It shows either one of the building's workers with
/// what can be done with them, or the carousel of idle workers who could be dragged in. The dialog listens to the
/// buttons in "workerButtons" and to "busStopButton".
///
/// Layout "contraptionWorkerPanel". Items: "workerDetails"; "workerButtons" with "portrait", "slackerButton",
/// "bootButton" and "swapButton"; "workerCarousel" with "incomingWorkerSlot", "workerArrowLeft" and "workerArrowRight";
/// "noWorkersText" with "busStopButton".
class WorkerPanel : public SpriteBase {
public:
    void init() override;
    void showWorker(const ContraptionInfo& contraption, const Ref<WorkerInfo>& worker);
    /// Lowest bonus first, but `first` before all, whether they are idle or not.
    void showCarousel(const Ref<ContraptionInfo>& contraption, const Ref<WorkerInfo>& first = nullptr);

private:
    void showView(std::string_view id);
    void turnCarousel(int step);
    void showFirstOfCarousel();

    Ref<WorkerDetails> _details;
    Ref<WorkerSlot> _incomingSlot;
    Ref<ContraptionInfo> _contraption;
    std::vector<Ref<WorkerInfo>> _availableWorkers;
};

} // namespace zezuvuro
