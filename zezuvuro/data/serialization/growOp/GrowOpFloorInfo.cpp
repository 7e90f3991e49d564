#include "zezuvuro/data/serialization/growOp/GrowOpFloorInfo.h"

#include "base/Convert.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "zezuvuro/analytics/AnalyticEvents.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/servingLevel.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

namespace zezuvuro {

GrowOpFloorInfo::GrowOpFloorInfo(PlayerInfo& farm, FloorIndex index) : _farm(&farm), _floorIndex(index) {}

Ref<UpgradeData> GrowOpFloorInfo::generator() const
{
    return servingLevel("generator", _generatorLevel, FloorNumber(_floorIndex).value);
}

std::string_view GrowOpFloorInfo::getUnlockState(int plotIndex) const
{
    const int plots = static_cast<int>(_plotList.size());
    if (plotIndex < plots) // Whatever the settings say: they were paid for.
        return PlotInfo::PLOT_READY;
    const Ref<UpgradeData> level = generator();
    if (!level->generator || plotIndex >= level->generator->plotEnd)
        return PlotInfo::PLOT_NEEDS_GENERATOR_UPGRADE;
    return plotIndex == plots ? PlotInfo::PLOT_FIRST_NEEDS_UNLOCK : PlotInfo::PLOT_NEEDS_UNLOCK;
}

Ref<UpgradeData> GrowOpFloorInfo::plotForSale() const
{
    const int position = static_cast<int>(_plotList.size());
    if (getUnlockState(position) != PlotInfo::PLOT_FIRST_NEEDS_UNLOCK)
        return nullptr;
    for (const Ref<UpgradeData>& level : UpgradeData::getAllData("generator", -1, FloorNumber(_floorIndex).value))
        if (const Ref<UpgradeData> purchase = level->generator ? level->generator->plot(position + 1) : nullptr)
            return purchase;
    return nullptr;
}

Ref<PlotInfo> GrowOpFloorInfo::appendPlot()
{
    return _plotList.emplace_back(own(make<PlotInfo>(*_farm.lock(), _floorIndex, static_cast<int>(_plotList.size()))));
}

Ref<PlotInfo> GrowOpFloorInfo::addPlot(FloorNumber floor)
{
    Ref<PlotInfo> plot = appendPlot();
    int places = 0;
    for (const Ref<UpgradeData>& level : UpgradeData::getAllData("generator", -1, floor.value))
        if (level->generator)
            places += level->generator->plotEnd - level->generator->plotStart + 1;
    const Ref<PlayerInfo> player = _farm.lock();
    if (static_cast<int>(_plotList.size()) >= places
        && static_cast<int>(player->growOpFloors().size()) < TweakableData::getMaxGrowOpFloors())
        player->addGrowOpFloor();
    flagForSave();
    auto update = make<PlayerInfoUpdateEventData>();
    update->plotListChanged = true;
    announce(update);
    return plot;
}

void GrowOpFloorInfo::resetToOneEmptyPlot()
{
    for (const Ref<PlotInfo>& plot : std::vector(_plotList))
        plot->removePlant();
    if (_plotList.size() <= 1)
        return;
    for (; _plotList.size() > 1; _plotList.pop_back())
        _plotList.back()->dispose();
    const auto update = make<PlayerInfoUpdateEventData>();
    update->plotListChanged = true;
    announce(update);
}

void GrowOpFloorInfo::upgradeGenerator()
{
    ++_generatorLevel;
    verifyData();
    flagForSave();
    sendAnalytic(make<UpgradeEvent>("generator", _generatorLevel, _floorIndex.value));
    auto update = make<PlayerInfoUpdateEventData>();
    update->generatorLevelChanged = true;
    announce(update);
}

void GrowOpFloorInfo::verifyData() const
{
    const int highest = UpgradeData::getMaxLevelForPlayer("generator", FloorNumber(_floorIndex).value);
    if (_generatorLevel > highest) {
        const Error error("Warning: Generator level [", _generatorLevel, "] is beyond max [", highest,
            "] for current player level [", CoreEngine::playerInfo()->level(), "].");
        sendAnalytic(make<QuentaErrorEvent>(error, "GrowOpFloorInfo", "verifyData"));
    }
    for (const Ref<PlotInfo>& plot : _plotList)
        plot->verifyData();
}

Value GrowOpFloorInfo::serialize() const
{
    Value plots = Value::list();
    for (const Ref<PlotInfo>& plot : _plotList)
        plots.push(plot->serialize());
    return Value::record({{"generatorLevel", _generatorLevel}, {"plotList", plots}});
}

void GrowOpFloorInfo::deserialize(const Value& saved, RestoreContext& context)
{
    _generatorLevel = savedLevel(intOr(saved, "generatorLevel", _generatorLevel));
    for (const Value& record : saved["plotList"].items()) {
        Ref<PlotInfo> plot = appendPlot();
        if (record.isRecord())
            plot->deserialize(record, context);
    }
}

} // namespace zezuvuro
