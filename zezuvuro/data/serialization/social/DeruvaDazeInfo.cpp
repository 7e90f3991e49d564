#include "zezuvuro/data/serialization/social/DeruvaDazeInfo.h"

#include "base/Convert.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/backend/requestAsPlayer.h"
#include "zezuvuro/data/serialization/asMap.h"
#include "zezuvuro/data/serialization/secondsLeft.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

std::vector<Value> recordsIn(const Value& list)
{
    std::vector<Value> records;
    for (const Value& item : list.items())
        if (item.isRecord())
            records.push_back(item.copy());
    return records;
}

} // namespace

DeruvaDazeInfo::DeruvaDazeInfo()
    : _retrieval(
          own(make<Countdown>(method<&DeruvaDazeInfo::onRetrievalTimeFinished>(this), Countdown::AfterLoad::waits)))
    , _retry(own(make<Countdown>(method<&DeruvaDazeInfo::getDeruvaDaze>(this))))
{
}

void DeruvaDazeInfo::activate()
{
    _retrieval->activate();
    const bool isDue = !(_retrieval->timeLeftInMillis() > 0);
    if (isDue)
        restartTimer();
    if (isDue || _list.empty())
        getDeruvaDaze();
}

int DeruvaDazeInfo::listRetrievalTime() const
{
    return secondsLeft(_retrieval);
}

int DeruvaDazeInfo::getRefreshCost() const
{
    const std::vector<int> prices = TweakableData::getDeruvaDazeRefreshCost();
    return prices.empty() ? 0 : prices[std::min(static_cast<std::size_t>(refreshCostIndex), prices.size() - 1)];
}

void DeruvaDazeInfo::refresh()
{
    ++refreshCostIndex;
    _isRefreshOwed = true;
    flagForSave();
    getDeruvaDaze();
    restartTimer();
}

void DeruvaDazeInfo::refreshGuarantees()
{
    _usedGuarantees.clear();
    _purchasedAds.clear();
}

// Fetching

void DeruvaDazeInfo::onRetrievalTimeFinished()
{
    if (hasListBeenViewed)
        getDeruvaDaze();
    restartTimer();
}

void DeruvaDazeInfo::restartTimer()
{
    _retrieval->setCountdownInSeconds(std::max(1, TweakableData::getDeruvaDazeRefreshTimeInSeconds()));
}

void DeruvaDazeInfo::getDeruvaDaze()
{
    Debugger::log(this, "Getting Zeziri List...");
    Value params = Value::record();
    for (const char* tunable : {"deruvaDazeGuaranteePercentage", "deruvaDazeGuaranteeLimit"})
        params.set(tunable, TweakableData::getTweakableAsInt(tunable));
    const Backend::Reply onReply{this, [this](const Response& response) {
                                     if (!isDisposed())
                                         onFetched(asMap(response.params())["list"]);
                                 }};
    requestAsPlayer("service/getDeruvaDaze", params, onReply, onReply);
}

void DeruvaDazeInfo::onFetched(const Value& adverts)
{
    if (!adverts.isList()) {
        Debugger::logWarning(this, "Could not load Zeziri List");
        if (_isRefreshOwed)
            _retry->setCountdownInSeconds(3);
        return;
    }
    if (!_list.empty() || adverts.size() > 0)
        flagForSave();
    _list = recordsIn(adverts);
    _isRefreshOwed = false;
    _retry->stop();
    hasListBeenViewed = false;
    globalEvents()->dispatch(Events::DERUVADAZE_COST_REFRESH);
}

// The saved record

Value DeruvaDazeInfo::serialize() const
{
    // An empty list is fetched at the next start.
    const Value list = _isRefreshOwed ? Value::list() : toValue(_list).copy();
    return Value::record(
        {{"listRetrievalTime", _retrieval->serialize()}, {"list", list}, {"usedGuarantees", toValue(_usedGuarantees)},
            {"purchasedAds", toValue(_purchasedAds)}, {"refreshCostIndex", refreshCostIndex}});
}

void DeruvaDazeInfo::deserialize(const Value& saved)
{
    if (!saved.isRecord())
        return;
    _retrieval->deserialize(saved["listRetrievalTime"]);
    _list = recordsIn(saved["list"]);
    readValue(saved["usedGuarantees"], _usedGuarantees);
    readValue(saved["purchasedAds"], _purchasedAds);
    refreshCostIndex = toInt(saved["refreshCostIndex"]);
}

} // namespace zezuvuro
