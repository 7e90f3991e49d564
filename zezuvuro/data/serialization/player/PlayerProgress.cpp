/*
 * Turns experience into levels and holds each earned level open until its rewards are granted.
 * Changes of experience pass through afterExperienceChange(), which looks for a level-up before it
 * announces the change. checkForLevelUp() pays for one level and returns through
 * removeExperience() to look for the next. It leaves an entry in _pendingLevelUps, from which
 * save() works out the state before the level-up. giveLevelRewards() has to run for that level to
 * drop the entry and the save block it holds.
 */
#include "zezuvuro/data/serialization/player/PlayerProgress.h"

#include "base/Doubtful.h"
#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/RewardRoute.h"
#include "zezuvuro/data/static/LandSegmentData.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

void PlayerProgress::setLevel(int newLevel)
{
    if (newLevel == level())
        return;
    if (newLevel > level())
        sendAnalytic(make<QuentaActionEvent>("levelUp"));
    _level.setValue(newLevel);
    flagForSave();
    // Only the exact level counts: with a minimum of 10, a call that jumps from 8 to 12 shows
    // nothing here. checkForLevelUp() raises one level at a time, so it does not skip the minimum.
    if (newLevel == TweakableData::getTweakableAsInt("mailListMinLevel"))
        player().setMailListStatus(PlayerInfo::MAIL_STATUS_SHOW);

    auto update = make<PlayerInfoUpdateEventData>();
    update->levelChanged = true;
    announce(update);
    AnalyticsManager::instance()->sendSimple("level_up", Value::record({{"level", newLevel}}));
}

void PlayerProgress::addExperience(double amount, std::string_view source)
{
    _experience.add(amount);
    afterExperienceChange(amount, source);
}

void PlayerProgress::removeExperience(double amount, std::string_view source)
{
    _experience.subtract(amount);
    afterExperienceChange(-amount, source);
}

void PlayerProgress::resetExperience()
{
    _experience.setValue(0);
    afterExperienceChange(0, "reset");
}

void PlayerProgress::resetLevel()
{
    _level.setValue(1);
    resetExperience();
}

void PlayerProgress::afterExperienceChange(double amount, std::string_view source)
{
    flagForSave();
    // Before the announcement: the level changes of a gain are dispatched first.
    checkForLevelUp();
    auto update = make<PlayerInfoUpdateEventData>();
    update->experienceChanged = true;
    update->experienceChangedAmount = toInt32(amount);
    update->experienceChangeSource = source;
    announce(update);
}

// Raises one level, then recurses through removeExperience(). If a gain of 250 meets costs of 100
// and 120, the level rises twice and 30 are left. Both level events go out first, then the
// experience events from the inside out: -120, -100, +250.
void PlayerProgress::checkForLevelUp()
{
    if (_levelUpBlocks.isHeld())
        return;
    const int next = level() + 1;
    Ref<PlayerLevelData> data = PlayerLevelData::getLevelDataForLevel(next);
    if (!data || experience() < data->xp)
        return;
    SaveManager::Operation operation; // Between the next lines the level's cost would be saved twice.
    _pendingLevelUps.push_back({next, static_cast<double>(data->xp), SaveManager::instance()->blockSaving()});
    setLevel(next);
    removeExperience(data->xp, SOURCE_LEVEL_UP); // This checks for the level after it.
}

Ref<Hold> PlayerProgress::blockLevelUps()
{
    return _levelUpBlocks.take({&player(), [this] { checkForLevelUp(); }});
}

std::vector<RewardType> PlayerProgress::giveLevelRewards(int rewardedLevel)
{
    Ref<PlayerLevelData> data = PlayerLevelData::getLevelDataForLevel(rewardedLevel);
    if (!data)
        return {};
    // Spans the grants and the removal of the pending entry. A save between them could store the
    // rewards together with the old level, and they would be earned again.
    SaveManager::Operation operation;
    const std::string subSource = concat({"level_", level()});
    std::vector<RewardType> fullStores;
    for (const Ref<AwardData>& reward : data->rewards()) {
        const RewardRoute route = routeReward(*reward, RewardRoad::levelUp);
        if (route.overflows)
            fullStores.push_back(reward->type());
        logFailure(&player(), [&] {
            player().award(
                reward, {.source = SOURCE_LEVEL_UP, .subSource = subSource}, {.sendToGiftBox = route.toGiftBox});
        });
    }
    std::erase_if(_pendingLevelUps, [&](const LevelUp& pending) { return pending.level == rewardedLevel; });
    return fullStores;
}

namespace {

using Unlocks = std::vector<Ref<IUnlockData>>;

template <class Data> void addUnlocksOf(int level, Unlocks& unlocks)
{
    for (const Ref<Data>& data : allDefinitions<Data>([&](const Data& some) { return some.unlockLevel == level; }))
        unlocks.push_back(data);
}

} // namespace

// Narrower than getUnlocksForLevel(): land segments and gizmos do not count here, while upgrades
// of type "raccoon" do.
bool PlayerProgress::hasUnlocksForLevel(int unlockLevel) const
{
    Unlocks unlocks;
    addUnlocksOf<PlantData>(unlockLevel, unlocks);
    addUnlocksOf<ItemData>(unlockLevel, unlocks);
    addUnlocksOf<UpgradeData>(unlockLevel, unlocks);
    return !unlocks.empty();
}

std::vector<Ref<IUnlockData>> PlayerProgress::getUnlocksForLevel(int unlockLevel, bool highestOnly) const
{
    Unlocks all;
    addUnlocksOf<PlantData>(unlockLevel, all);
    addUnlocksOf<ItemData>(unlockLevel, all);
    addUnlocksOf<UpgradeData>(unlockLevel, all);
    addUnlocksOf<LandSegmentData>(unlockLevel, all);
    addUnlocksOf<GizmoData>(unlockLevel, all);

    Unlocks unlocks;
    for (const Ref<IUnlockData>& unlock : all) {
        Ref<UpgradeData> upgrade = as<UpgradeData>(unlock);
        if (upgrade && upgrade->type == "raccoon")
            continue;
        // Of one kind of upgrade, the highest level stands for the others.
        auto same = std::ranges::find_if(unlocks, [&](const Ref<IUnlockData>& other) {
            Ref<UpgradeData> otherUpgrade = as<UpgradeData>(other);
            return other->key() == unlock->key()
                || (highestOnly && upgrade && otherUpgrade && otherUpgrade->type == upgrade->type);
        });
        if (same != unlocks.end()) {
            // A further upgrade replaces the one found only if its level is higher: levels 2, 3
            // and 1 of one type leave 3, which moves to the end of the list. Of other unlocks with
            // the same key, the first stays.
            if (!upgrade || as<UpgradeData>(*same)->level >= upgrade->level)
                continue;
            unlocks.erase(same);
        }
        unlocks.push_back(unlock);
    }
    return unlocks;
}

void PlayerProgress::release()
{
    _pendingLevelUps.clear();
    _levelUpBlocks.reset();
}

void PlayerProgress::save(Value& record) const
{
    // With levels 5 and 6 pending at costs of 100 and 120, a player at level 6 with 30 experience
    // is saved as level 4 with 250, enough to earn both again.
    double levelToSave = level(), experienceToSave = experience();
    for (const LevelUp& pending : _pendingLevelUps) {
        levelToSave = std::min(levelToSave, pending.level - 1.0);
        experienceToSave += pending.experienceCost;
    }
    record.set("level", levelToSave);
    record.set("experience", experienceToSave);
}

void PlayerProgress::restore(const Value& saved)
{
    const int savedLevel = intOrThrow(saved, "level");
    // Checked before a field changes, so that a rejected record leaves the current progress as it
    // was.
    if (savedLevel < 1 && player().isOwn()) // All levels would be lost, and with the next save for good.
        throw Error("The record's level is ", savedLevel, ".");
    _level.setValue(savedLevel);
    _experience.setValue(finiteNumber(saved["experience"]));
    // Pending entries belong to the state just replaced; left in, they would distort the next
    // save().
    release();
}

// Adds up the costs aside and leaves _experience alone: level 4 with 250 experience and costs of
// 100 and 120 counts as level 6. No pending entries are made, so a save() during the hold would
// store the raised level with its cost unspent.
Ref<Hold> PlayerProgress::assumeEarnedLevels()
{
    const int savedLevel = level();
    double cost = 0;
    while (const Ref<PlayerLevelData> next = PlayerLevelData::getLevelDataForLevel(level() + 1)) {
        if (experience() - cost < next->xp)
            break;
        cost += next->xp;
        _level.setValue(level() + 1);
    }
    return make<Hold>(WeakCallback<>(&player(), [this, savedLevel] { _level.setValue(savedLevel); }));
}

} // namespace zezuvuro
