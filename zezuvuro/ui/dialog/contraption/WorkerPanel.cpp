#include "zezuvuro/ui/dialog/contraption/WorkerPanel.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/contraption/SlackerWorkerSource.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/dialog/contraption/WorkerDetails.h"
#include "zezuvuro/ui/dialog/contraption/WorkerSlot.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/widget/figures/WorkerSprite.h"

namespace zezuvuro {

void WorkerPanel::init()
{
    SpriteBase::init();
    _details = requireLayoutItem<WorkerDetails>("workerDetails");
    _incomingSlot = requireLayoutItem<WorkerSlot>("workerCarousel.incomingWorkerSlot");
    _incomingSlot->setSelected(true);
    onTap(*this, "workerCarousel.workerArrowLeft", {this, [this] { turnCarousel(1); }});
    onTap(*this, "workerCarousel.workerArrowRight", {this, [this] { turnCarousel(-1); }});
}

void WorkerPanel::showView(std::string_view id)
{
    for (const std::string_view view : {"workerButtons", "workerCarousel", "noWorkersText"})
        getLayoutItem(view)->setVisible(view == id);
    _details->setVisible(id != "noWorkersText");
}

void WorkerPanel::showWorker(const ContraptionInfo& contraption, const Ref<WorkerInfo>& worker)
{
    showView("workerButtons");
    _details->show(worker);
    requireLayoutItem<WorkerSprite>("workerButtons.portrait")->setupWithWorker(worker->data(), {.pooled = true});
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    requireLayoutItem<ButtonBase>("workerButtons.slackerButton")->setEnabled(!player->slackerCapacityReached());
    requireLayoutItem<ButtonBase>("workerButtons.swapButton")
        ->setEnabled(!player->getAvailableSlackersForContraption(contraption.data()->key()).empty());
}

void WorkerPanel::showCarousel(const Ref<ContraptionInfo>& contraption, const Ref<WorkerInfo>& first)
{
    _contraption = contraption;
    _availableWorkers = CoreEngine::playerInfo()->getAvailableSlackersForContraption(contraption->data()->key());
    if (first) {
        std::erase(_availableWorkers, first);
        _availableWorkers.insert(_availableWorkers.begin(), first);
    }
    if (_availableWorkers.empty())
        return showView("noWorkersText");
    showView("workerCarousel");
    for (const char* arrow : {"workerCarousel.workerArrowLeft", "workerCarousel.workerArrowRight"})
        requireLayoutItem<ButtonBase>(arrow)->setEnabled(_availableWorkers.size() > 1);
    showFirstOfCarousel();
}

void WorkerPanel::turnCarousel(int step)
{
    std::ranges::rotate(_availableWorkers, step > 0 ? _availableWorkers.begin() + 1 : _availableWorkers.end() - 1);
    showFirstOfCarousel();
}

void WorkerPanel::showFirstOfCarousel()
{
    _incomingSlot->setup(make<SlackerWorkerSource>(_contraption, _availableWorkers.front()), {});
    _details->show(_availableWorkers.front());
}

} // namespace zezuvuro
