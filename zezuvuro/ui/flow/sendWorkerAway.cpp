#include "zezuvuro/ui/flow/sendWorkerAway.h"

#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/rules/Staffing.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/homeScreen/letter/LetterScreen.h"

namespace zezuvuro {

void sendWorkerAway(const Ref<WorkerInfo>& worker, std::string_view source)
{
    const SaveManager::Operation operation; // The letter's reward is saved with it.
    dismissWorker(worker, source);
    if (ZeScreenManager::isHomeScreenOpen())
        LetterScreen::open(worker->data());
}

void bootFromSlot(ContraptionWorkerSource& slot)
{
    const SaveManager::Operation operation;
    sendWorkerAway(takeOutOfSlot(slot), slot.contraption()->data()->key() + "_boot");
}

} // namespace zezuvuro
