#include "zezuvuro/data/serialization/player/PlayerEmeraldPots.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"

#include <algorithm>

namespace zezuvuro {

PlayerEmeraldPots::PlayerEmeraldPots(PlayerInfo& player) : PlayerPart(player) {}

void PlayerEmeraldPots::setUp()
{
    _emeraldPotCountdown = make<Countdown>(WeakCallback<>(&player(), [this] { endEmeraldPotStatus(); }));
}

void PlayerEmeraldPots::release()
{
    _emeraldPotCountdown->dispose();
}

int PlayerEmeraldPots::emeraldPotSecondsLeft() const
{
    return _emeraldPotCountdown->finished() ? 0 : std::max(0, toInt32(_emeraldPotCountdown->timeLeftInSeconds()));
}

void PlayerEmeraldPots::increaseEmeraldPotCountdown()
{
    const int base = emeraldPotSecondsLeft();
    const int room = std::max(0, TweakableData::getEmeraldPotAdTimeMax() - base);
    const int added = std::min(TweakableData::getEmeraldPotAdTimeIncrease(), room);
    _emeraldPotCountdown->setCountdownInSeconds(base + added);
    flagForSave();
    updateEmeraldPotStatus(added, base);
}

void PlayerEmeraldPots::updateEmeraldPotStatus(int addedSeconds, int baseSeconds)
{
    Ref<GrowOpFloorInfo> floor = player().getGrowOpFloor(FloorNumber(1));
    if (CoreEngine::isVisiting() || !floor)
        return;
    const int secondsLeft = emeraldPotSecondsLeft();
    int potsLeft = secondsLeft > 0 ? TweakableData::getEmeraldPotQuantity() : 0;
    bool isChanged = false;
    for (const Ref<PlotInfo>& plot : floor->plotList()) {
        if (floor->getUnlockState(plot->plotIndex()) != PlotInfo::PLOT_READY)
            continue;
        if (potsLeft <= 0) {
            isChanged |= plot->emeraldPotActive();
            plot->setEmeraldPotActive(false);
        } else if (plot->potData()->key() == PlotInfo::DEFAULT_POT_TYPE) {
            --potsLeft;
            const bool isNew = !plot->emeraldPotActive();
            isChanged |= isNew;
            plot->setEmeraldPotActive(true);
            plot->applyEmeraldPotBonusToWaterTime(isNew ? secondsLeft : addedSeconds, isNew ? 0 : baseSeconds);
            plot->applyEmeraldPotBonusToGrowTime(isNew ? secondsLeft : addedSeconds, isNew ? 0 : baseSeconds);
        }
    }
    if (!isChanged)
        return;
    flagForSave();
    globalEvents()->dispatch(Events::EMERALD_POT_REFRESH);
}

void PlayerEmeraldPots::endEmeraldPotStatus()
{
    updateEmeraldPotStatus(0, 0);
    globalEvents()->dispatch(Events::EMERALD_POT_EXPIRED);
}

int PlayerEmeraldPots::getFirstEmeraldPotPlotIndex() const
{
    Ref<GrowOpFloorInfo> floor = player().getGrowOpFloor(FloorNumber(1));
    if (emeraldPotSecondsLeft() > 0 && floor)
        for (const Ref<PlotInfo>& plot : floor->plotList())
            if (plot->potData()->key() == PlotInfo::DEFAULT_POT_TYPE)
                return plot->plotIndex();
    return -1;
}

bool PlayerEmeraldPots::isEmeraldPot(int plotIndex) const
{
    const int first = getFirstEmeraldPotPlotIndex();
    return first >= 0 && plotIndex >= first && plotIndex < first + TweakableData::getEmeraldPotQuantity();
}

void PlayerEmeraldPots::save(Value& record) const
{
    record.set("emeraldPot", Value::record({{"countdown", _emeraldPotCountdown->serialize()}}));
}

void PlayerEmeraldPots::restore(const Value& saved)
{
    if (const Value pot = saved["emeraldPot"]; pot.isRecord())
        _emeraldPotCountdown->deserialize(pot["countdown"]);
}

} // namespace zezuvuro
