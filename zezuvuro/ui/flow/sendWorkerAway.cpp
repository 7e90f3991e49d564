#include "zezuvuro/ui/flow/sendWorkerAway.h"

#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/rules/Staffing.h"
#include "zezuvuro/ui/flow/ZeScreenManager.h"
#include "zezuvuro/ui/screen/homeScreen/letter/LetterScreen.h"

namespace zezuvuro {

namespace {

Callback<> letterFrom(const WorkerInfo& worker)
{
    return unowned([data = worker.data()] {
        if (ZeScreenManager::isHomeScreenOpen())
            LetterScreen::open(data);
    });
}

} // namespace

void sendWorkerAway(const Ref<WorkerInfo>& worker, std::string_view source)
{
    dismissWorker(worker, source, letterFrom(*worker));
}

void bootFromSlot(ContraptionWorkerSource& slot)
{
    dismissFromSlot(slot, letterFrom(*slot.worker()));
}

} // namespace zezuvuro
