#include "zezuvuro/data/serialization/player/PlayerHistory.h"

#include "zezuvuro/core/NotBuilt.h"

namespace zezuvuro {

void PlayerHistory::release()
{
    guaranteedItem = Value::record();
    _adsToUpdate.clear();
}

void PlayerHistory::addPurchaseSuccess(std::string_view)
{
    notBuilt();
}

int PlayerHistory::getPurchaseCountForProductId(std::string_view) const
{
    notBuilt();
}

int PlayerHistory::getPurchaseCountForCategory(std::string_view) const
{
    notBuilt();
}

bool PlayerHistory::canUseSplitWorkerFiles() const
{
    notBuilt();
}

bool PlayerHistory::canUseSplitDecorationFiles() const
{
    notBuilt();
}

void PlayerHistory::save(Value&) const
{
    notBuilt();
}

void PlayerHistory::restore(const Value&, const RestoreContext&)
{
    notBuilt();
}

} // namespace zezuvuro
