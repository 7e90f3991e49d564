#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/servingLevel.h"

namespace zezuvuro {

namespace {

Ref<PlotInfo> plotOf(const UpgradeEquipmentIdentifier& equipment)
{
    Ref<PlotInfo> plot =
        CoreEngine::playerInfo()->getPlotInfo(FloorIndex(equipment.floorIndex()), equipment.plotIndex());
    if (!plot)
        throw Error("Plot info is null for ", equipment.subType() == "growLight" ? "grow light" : "water pump",
            " equipment identifier, floorIndex: ", equipment.floorIndex(), ", plotIndex: ", equipment.plotIndex());
    return plot;
}

Ref<GrowOpFloorInfo> floorOf(const UpgradeEquipmentIdentifier& equipment)
{
    Ref<GrowOpFloorInfo> floor = CoreEngine::playerInfo()->getGrowOpFloor(FloorNumber(equipment.floorIndex()));
    if (!floor)
        throw Error("The player has no floor ", equipment.floorIndex(), " for a ", equipment.subType(), ".");
    return floor;
}

} // namespace

UpgradeEquipmentIdentifier::UpgradeEquipmentIdentifier(
    std::string_view subType, int floorIndex, int plotIndex, Ref<UpgradeData> plotData)
    : LevelUpgradeIdentifier(subType), _floorIndex(floorIndex), _plotIndex(plotIndex), _plotData(std::move(plotData))
{
    int level = 0;
    if (_subType == "growLight") {
        level = plotOf(*this)->growLightLevel();
    } else if (_subType == "waterPump") {
        level = plotOf(*this)->waterPumpLevel();
    } else if (_subType == "generator") {
        level = floorOf(*this)->generatorLevel();
    } else {
        if (_subType == "plot")
            _currentLevelData = _nextLevelData = _plotData;
        return;
    }
    _currentLevelData = servingLevel(_subType, level, _floorIndex);
    _nextLevelData = UpgradeData::getData(_subType, level + 1, _floorIndex);
}

std::string UpgradeEquipmentIdentifier::untranslatedName() const
{
    return _nextLevelData->untranslatedUnlockName();
}

bool UpgradeEquipmentIdentifier::matches(const IUpgradeIdentifier& other) const
{
    const auto fits = [](int a, int b) { return a == b || a == -1 || b == -1; };
    const auto* equipment = dynamic_cast<const UpgradeEquipmentIdentifier*>(&other);
    return equipment && matchesSubType(other) && fits(_floorIndex, equipment->_floorIndex)
        && fits(_plotIndex, equipment->_plotIndex);
}

bool UpgradeEquipmentIdentifier::canUpgrade(bool resourceCheck) const
{
    if (!_nextLevelData)
        return false;
    if (_subType == "plot")
        return floorOf(*this)->getUnlockState(_plotIndex) == PlotInfo::PLOT_FIRST_NEEDS_UNLOCK;
    return _nextLevelData->canUpgrade(*CoreEngine::playerInfo(), resourceCheck);
}

bool UpgradeEquipmentIdentifier::shouldShowUpgradeIcon() const
{
    // Only plots are checked for their price.
    return _nextLevelData && _nextLevelData->canUpgrade(*CoreEngine::playerInfo(), _subType == "plot");
}

void UpgradeEquipmentIdentifier::doUpgrade()
{
    if (_subType == "growLight") {
        plotOf(*this)->upgradeGrowLight();
    } else if (_subType == "waterPump") {
        plotOf(*this)->upgradeWaterPump();
    } else if (_subType == "generator") {
        CoreEngine::playerInfo()->growOpPlotsRequireUpdate = true;
        floorOf(*this)->upgradeGenerator();
    } else if (_subType == "plot") {
        floorOf(*this)->addPlot(FloorNumber(_floorIndex));
    }
}

Ref<UpgradeCompleteEventData> UpgradeEquipmentIdentifier::getUpgradeCompleteEvent() const
{
    const Ref<UpgradeCompleteEventData> event = LevelUpgradeIdentifier::getUpgradeCompleteEvent();
    event->floorIndex = _floorIndex;
    event->plotIndex = _plotIndex;
    return event;
}

Value UpgradeEquipmentIdentifier::serialize() const
{
    Value record = LevelUpgradeIdentifier::serialize();
    record.set("floorIndex", _floorIndex);
    record.set("plotIndex", _plotIndex);
    if (_plotData)
        record.set("plotDataKey", _plotData->key());
    return record;
}

} // namespace zezuvuro
