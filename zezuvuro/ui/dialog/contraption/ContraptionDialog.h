#pragma once

#include "zezuvuro/data/serialization/contraption/ContraptionWorkerSource.h"
#include "zezuvuro/ui/screen/FullScreen.h"

namespace zezuvuro {

class HintBubble;
class ProductPanel;
class WorkerPanel;
class WorkerSlot;

/// The inside of a production building: its workers above, and below either its products or the worker management. A
/// tap on a worker's place opens the management, and the back button returns to the products. What happens to workers
/// is in Staffing.h.
///
/// Layouts "millContraptionDialog" and the like start from "contraptionDialog". Items: "scenery.workerSlot0" to "5",
/// "productHeader" with "title" and "supplyMeter", "productFooter" (a ProductPanel), "managementHeader",
/// "managementFooter" (a WorkerPanel), "overlay.speechBubble".
class ContraptionDialog : public FullScreen {
public:
    static constexpr int MAX_WORKERS = 6;

    struct Request {
        Ref<ContraptionInfo> contraption;    ///< A built one.
        Ref<WorkerInfo> incomingWorker = {}; ///< Opens the carousel with this worker first.
        int slotSparkle = -1;                ///< The slot that has just got a worker, counted from 1.
    };
    static void open(const Request& request);
    static std::string layoutOf(const ContraptionInfo& contraption);

    ContraptionDialog() : FullScreen(HudState::contraption) {}
    void init() override;

protected:
    void onCloseClick() override;

    std::vector<Ref<WorkerSlot>> _workerSlots;

private:
    void setup(const Request& request);
    void setupSlots();
    void greetAtFirstVisit();
    void sparkleInitialWorker();

    void showProducts();
    void openManagementOverlay(int slot);
    void openCarousel(const Ref<WorkerInfo>& first = nullptr);
    void showPanels(bool isManaging, std::optional<int> selectedSlot);

    Ref<ContraptionWorkerSource> sourceOf(int slot) const;
    void onSlotTap(int slot);
    void swapWorkerSources(const Ref<IWorkerSource>& from, int slot);
    void explainLockedSlot(int slot);
    void offerUpgrade(Ref<IWorkerSource> waitingWorker);
    void onSlackerButton();
    void onSlackerPlacementCancelled();
    void onBootButton();
    void onBusStopButton();

    Ref<ContraptionInfo> _contraption;
    Ref<ProductPanel> _products;
    Ref<WorkerPanel> _workers;
    Ref<HintBubble> _hint;
    std::optional<int> _selectedSlot;
};

} // namespace zezuvuro
