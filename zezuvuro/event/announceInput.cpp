#include "zezuvuro/event/announceInput.h"

#include "base/Value.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

void announceInput(std::string_view source, std::string_view targetId, std::string_view item, double quantity)
{
    const Value resource = Value::record({{"item", item}, {"quantity", quantity}});
    globalEvents()->dispatch(Events::INPUT_RESOURCE,
        Value::record({{"source", source}, {"targetId", targetId}, {"resourceData", resource}}));
}

} // namespace zezuvuro
