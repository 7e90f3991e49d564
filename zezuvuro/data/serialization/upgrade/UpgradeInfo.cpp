#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeBuildingIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/static/ContraptionData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>
#include <cmath>

namespace zezuvuro {

UpgradeInfo::UpgradeInfo()
    : _timeRemaining(own(make<Countdown>(method<&UpgradeInfo::completeUpgrade>(this), Countdown::AfterLoad::waits)))
{
}

// Starting

int UpgradeInfo::buildSeconds(const UpgradeData& level)
{
    return isTutorialFlagSet(TUTORIAL_FLAG_UPGRADE_IMMEDIATELY) ? 0 : level.upgradeTime;
}

void UpgradeInfo::upgrade(const UpgradeData& level, const Ref<IUpgradeIdentifier>& identifier)
{
    if (_currentUpgrade)
        throw Error("Cannot upgrade ", identifier->subType(), " while ", _currentUpgrade->subType(), " is upgraded.");
    removeRecentUpgrade(*identifier);
    _currentUpgrade = identifier;
    _price = level.requirements;
    _totalUpgradeSeconds = buildSeconds(level);
    _timeRemaining->setCountdownInSeconds(_totalUpgradeSeconds);
    flagForSave();
    globalEvents()->dispatch(Events::UPGRADE_STARTED, identifier);
}

void UpgradeInfo::activateCountdown()
{
    if (_currentUpgrade && std::isnan(_timeRemaining->endTimeInMillis()))
        completeUpgrade(); // Its time had ended, but applying it had failed.
    else
        _timeRemaining->activate();
    if (!_currentUpgrade)
        refund();
}

void UpgradeInfo::refund()
{
    const SaveManager::Operation operation;
    for (const InputResourceData& cost : std::exchange(_price, {})) {
        const RewardType type =
            cost.type().empty() ? RewardType("storage") : cost.type(); // A withdrawn material waits as a gift.
        CoreEngine::playerInfo()->award(
            make<AwardData>(type, cost.item, toInt32(cost.quantity)), {.source = "withdrawnUpgrade"});
    }
}

// Completing

void UpgradeInfo::completeUpgrade()
{
    if (!_currentUpgrade)
        return;
    SaveManager::Operation operation;
    addRecentUpgrade(_currentUpgrade);
    _currentUpgrade->doUpgrade();
    Ref<IUpgradeIdentifier> completed = std::exchange(_currentUpgrade, nullptr);
    _price.clear();
    _timeRemaining->stop();
    flagForSave();
    announceCompletion(completed);
}

void UpgradeInfo::instantUpgrade(const Ref<IUpgradeIdentifier>& identifier)
{
    if (identifier == _currentUpgrade)
        throw Error("Attempted to instantly upgrade the current upgrade");
    SaveManager::Operation operation;
    removeRecentUpgrade(*identifier);
    addRecentUpgrade(identifier);
    identifier->doUpgrade();
    flagForSave();
    announceCompletion(identifier);
}

void UpgradeInfo::announceCompletion(const Ref<IUpgradeIdentifier>& identifier)
{
    const Ref<UpgradeCompleteEventData> event = identifier->getUpgradeCompleteEvent();
    event->upgrade = identifier;
    globalEvents()->dispatch(Events::UPGRADE_COMPLETE, event);
}

void UpgradeInfo::speedUpUpgrade(int cost)
{
    if (!_currentUpgrade)
        return;
    SaveManager::Operation operation;
    CoreEngine::playerInfo()->removeCurrency(PlayerInfo::CURRENCY_ZIZAZUVI, cost,
        {.source = "upgradeSpeedup",
            .subSource = _currentUpgrade->type(),
            .itemName = _currentUpgrade->untranslatedName(),
            .itemAmount = 1});
    completeUpgrade();
}

// Time

bool UpgradeInfo::isCurrentlyUpgrading(const IUpgradeIdentifier& identifier) const
{
    return _currentUpgrade && _currentUpgrade->matches(identifier);
}

bool UpgradeInfo::isOnBuildingSite(std::string_view subType) const
{
    return _currentUpgrade && UpgradeBuildingIdentifier::isInStorageBuilding(subType)
        && UpgradeBuildingIdentifier::isInStorageBuilding(_currentUpgrade->subType());
}

double UpgradeInfo::getUpgradeTimeRemaining() const
{
    return getUpgradeTimeRemainingInMillis() / 1000;
}

double UpgradeInfo::getUpgradeTimeRemainingInMillis() const
{
    return _timeRemaining->finished() ? 0 : std::max(0.0, _timeRemaining->timeLeftInMillis());
}

int UpgradeInfo::getSpeedUpCost() const
{
    return toInt32(std::ceil(getUpgradeTimeRemaining() * TweakableData::getUpgradeSpeedUpCostPerSecond()));
}

void UpgradeInfo::reduceUpgradeTime(double percentReduction, int minimumReduction, int maximumReduction)
{
    _timeRemaining->reduceInSeconds(_totalUpgradeSeconds, percentReduction, minimumReduction, maximumReduction);
    flagForSave();
}

// Upgrades that the map has not shown yet

bool UpgradeInfo::hasRecentUpgrade(const IUpgradeIdentifier& identifier) const
{
    return std::ranges::any_of(
        _recentUpgrades, [&](const Ref<IUpgradeIdentifier>& recent) { return recent->matches(identifier); });
}

void UpgradeInfo::addRecentUpgrade(const Ref<IUpgradeIdentifier>& identifier)
{
    if (!hasRecentUpgrade(*identifier))
        _recentUpgrades.push_back(identifier);
}

void UpgradeInfo::removeRecentUpgrade(const IUpgradeIdentifier& identifier)
{
    auto found = std::ranges::find_if(
        _recentUpgrades, [&](const Ref<IUpgradeIdentifier>& recent) { return recent->matches(identifier); });
    if (found == _recentUpgrades.end())
        return;
    _recentUpgrades.erase(found);
    flagForSave();
}

bool UpgradeInfo::isOpen(const IUpgradeIdentifier& identifier) const
{
    return !hasRecentUpgrade(identifier) && !isCurrentlyUpgrading(identifier);
}

bool UpgradeInfo::shouldShowUpgradeIcon(const IUpgradeIdentifier& identifier) const
{
    return !CoreEngine::isVisiting() && !isTutorialFlagSet(TUTORIAL_FLAG_BLOCK_ALL_UPGRADES) && isOpen(identifier)
        && !isOnBuildingSite(identifier.subType()) && identifier.shouldShowUpgradeIcon();
}

// What comes next

std::vector<Ref<IUpgradeIdentifier>> UpgradeInfo::getAllNextUpgrades(Unseen unseen) const
{
    std::vector<Ref<IUpgradeIdentifier>> all;
    auto add = [&](const Ref<IUpgradeIdentifier>& identifier) {
        const bool counts = unseen == Unseen::included ? !isCurrentlyUpgrading(*identifier) : isOpen(*identifier);
        if (identifier->nextLevelData() && counts)
            all.push_back(identifier);
    };
    for (const std::string_view building : UpgradeBuildingIdentifier::subTypes())
        add(make<UpgradeBuildingIdentifier>(building));

    Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const auto land = player->homeIsometricGridInfo()->unlockedLandSegments();
    for (const Ref<ContraptionData>& building : ContraptionData::getBuildings())
        if (std::ranges::any_of(land, [&](const Ref<LandSegmentData>& segment) {
                return std::ranges::count(segment->mapItems, building->key(), &LandSegmentData::Item::staticDataKey)
                    > 0;
            }))
            add(make<UpgradeBuildingIdentifier>(building->key()));

    for (const Ref<GrowOpFloorInfo>& floor : player->growOpFloors()) {
        const int index = floor->floorIndex().value, number = FloorNumber(floor->floorIndex()).value;
        const int plots = static_cast<int>(floor->plotList().size());
        add(make<UpgradeEquipmentIdentifier>("generator", number));
        if (const Ref<UpgradeData> plot = floor->plotForSale())
            add(make<UpgradeEquipmentIdentifier>("plot", number, plots, plot));
        for (int plot = 0; plot < plots; ++plot) {
            add(make<UpgradeEquipmentIdentifier>("growLight", index, plot));
            add(make<UpgradeEquipmentIdentifier>("waterPump", index, plot));
        }
    }
    return all;
}

std::vector<Ref<IUpgradeIdentifier>> UpgradeInfo::getAllStorageUpgrades() const
{
    std::vector<Ref<IUpgradeIdentifier>> all;
    for (const std::string_view building : UpgradeBuildingIdentifier::subTypes())
        if (UpgradeBuildingIdentifier::isInStorageBuilding(building))
            if (auto identifier = make<UpgradeBuildingIdentifier>(building); isOpen(*identifier))
                all.push_back(identifier);
    return all;
}

std::vector<Ref<IUpgradeIdentifier>> UpgradeInfo::getAllPerformableUpgrades() const
{
    auto all = getAllNextUpgrades();
    std::erase_if(all, [](const Ref<IUpgradeIdentifier>& identifier) { return !identifier->canUpgrade(false); });
    return all;
}

std::vector<Ref<IUpgradeIdentifier>> UpgradeInfo::getAllUnperformableUpgrades() const
{
    auto all = getAllNextUpgrades();
    std::erase_if(all, [](const Ref<IUpgradeIdentifier>& identifier) { return identifier->canUpgrade(true); });
    return all;
}

// The saved record

Value UpgradeInfo::serialize() const
{
    Value recent = Value::list();
    for (const Ref<IUpgradeIdentifier>& identifier : _recentUpgrades)
        recent.push(identifier->serialize());
    Value price = Value::record();
    for (const InputResourceData& cost : _price)
        price.set(cost.item, cost.quantity);
    return Value::record({{"currentUpgrade", _currentUpgrade ? _currentUpgrade->serialize() : Value(nullptr)},
        {"totalUpgradeSeconds", _totalUpgradeSeconds}, {"timeRemaining", _timeRemaining->serialize()},
        {"recentUpgrades", recent}, {"price", price}});
}

namespace {

/// Null if the building, plot or floor does not exist any more. That must not prevent the start.
Ref<IUpgradeIdentifier> restoreIfPossible(const Value& saved)
{
    try {
        const Ref<IUpgradeIdentifier> identifier = restoreUpgradeIdentifier(saved);
        if (const auto withLevels = as<LevelUpgradeIdentifier>(identifier))
            withLevels->replaceMissingNextLevel();
        return identifier;
    } catch (const Error& error) {
        sendAnalytic(make<QuentaErrorEvent>(error, "UpgradeInfo", "deserialize"));
        return nullptr;
    }
}

} // namespace

void UpgradeInfo::deserialize(const Value& saved)
{
    _totalUpgradeSeconds = toInt(saved["totalUpgradeSeconds"]);
    _timeRemaining->deserialize(saved["timeRemaining"]);
    _currentUpgrade = restoreIfPossible(saved["currentUpgrade"]);
    if (const Value price = saved["price"]; price.isRecord()) // An empty one may come back as a list.
        _price = readCosts(price);
    if (!_currentUpgrade)
        _timeRemaining->stop();
    for (const Value& record : saved["recentUpgrades"].items())
        if (Ref<IUpgradeIdentifier> identifier = restoreIfPossible(record))
            _recentUpgrades.push_back(identifier);
    if (_currentUpgrade)
        removeRecentUpgrade(*_currentUpgrade);
}

} // namespace zezuvuro
