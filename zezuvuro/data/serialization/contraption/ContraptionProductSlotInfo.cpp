#include "zezuvuro/data/serialization/contraption/ContraptionProductSlotInfo.h"

#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"

namespace zezuvuro {

void ContraptionProductSlotInfo::setWorker(Ref<WorkerInfo>)
{
    notBuilt();
}

const std::vector<Ref<ContraptionItemInfo>>& ContraptionProductSlotInfo::inputs()
{
    notBuilt();
}

const Ref<ContraptionItemInfo>& ContraptionProductSlotInfo::output()
{
    notBuilt();
}

void ContraptionProductSlotInfo::reset()
{
    notBuilt();
}

Value ContraptionProductSlotInfo::serialize() const
{
    notBuilt();
}

void ContraptionProductSlotInfo::deserialize(const Value&, RestoreContext&)
{
    notBuilt();
}

void ContraptionProductSlotInfo::drawRecipe()
{
    notBuilt();
}

} // namespace zezuvuro
