#include "zezuvuro/data/serialization/karma/KarmaActionInfo.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/core/ObjectConstructor.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

/// The next periodic save would come too late for the ranking.
bool isContestAboutToEnd()
{
    const double secondsLeft = KarmaManager::instance()->contestTimer()->timeLeftInSeconds();
    return secondsLeft > 0 && secondsLeft <= TweakableData::getSecondsPerSaveCheck();
}

} // namespace

KarmaActionInfo::KarmaActionInfo(const Value& record)
    : _devName(toText(record["devName"]))
    , _icon(toText(record["icon"]))
    , _conditionId(toInt(record["conditionId"]))
    , _karmaReward(toInt(record["karmaReward"]))
    , _karmaEarned(toInt(record["karmaEarned"]))
    , _conditionData(record["condition"].copy())
    , _savedProgress(record["conditionInfo"])
    , _condition(ObjectConstructor::instance()->create<ZeZuvuroCondition>(_conditionData.copy()))
{
}

void KarmaActionInfo::onConstruct()
{
    _condition->setOnChangeHandler(method<&KarmaActionInfo::payIfComplete>(this));
    _condition->activate();
    const Value saved = std::exchange(_savedProgress, {});
    if (const Ref<ConditionInfo> progress = _condition->conditionInfo(); progress && saved.isRecord())
        progress->deserialize(saved);
    if (_condition->isSatisfied())
        _condition->reset();
}

void KarmaActionInfo::onDispose()
{
    _condition->deactivate();
    Object::onDispose();
}

Value KarmaActionInfo::serialize() const
{
    const Ref<ConditionInfo> progress = _condition->conditionInfo();
    return Value::record({{"karmaReward", _karmaReward}, {"icon", _icon}, {"devName", _devName},
        {"condition", _conditionData.copy()}, {"conditionInfo", progress ? progress->serialize() : Value(nullptr)},
        {"conditionId", _conditionId}, {"karmaEarned", _karmaEarned}});
}

std::string KarmaActionInfo::description() const
{
    const std::string text = Localization::translate(concat({"KARMA_ACTION_", _conditionId, "_DESCRIPTION"}));
    return count() > 1 ? concat({text, " (", completeCount(), "/", count(), ")"}) : text;
}

void KarmaActionInfo::payIfComplete()
{
    if (!_condition->isSatisfied())
        return;
    SaveManager::Operation operation;
    const int times = _condition->timesComplete(), karma = times * _karmaReward;
    // The payment announces a change of the player, which the condition may be listening to.
    _condition->reset();
    _karmaEarned += karma;

    const KarmaContestInfo contest = KarmaManager::instance()->contest();
    globalEvents()->dispatch(Events::KARMA_ACTION);
    AnalyticsManager::instance()->sendSimple("karma_action",
        Value::record(
            {{"action", _devName}, {"contest", contest.contestId}, {"cohort", contest.cohortId}, {"times", times}}));
    CoreEngine::playerInfo()->addCurrency(PlayerInfo::CURRENCY_KARMA, karma,
        {.source = _devName,
            .subSource = concat({"Contest: ", contest.contestId, ", Cohort: ", contest.cohortId,
                ", Leaderboard: ", contest.leaderboardId})});
    if (isContestAboutToEnd())
        SaveManager::instance()->save(true);
}

} // namespace zezuvuro
