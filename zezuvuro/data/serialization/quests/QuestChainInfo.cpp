#include "zezuvuro/data/serialization/quests/QuestChainInfo.h"

#include "corvex/utils/LogFailure.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

namespace {

using Chains = LimitedTimeQuestManager;

bool isAhead(double unixSeconds)
{
    return unixSeconds * 1000 > CoreEngine::currentTime().millis;
}

} // namespace

QuestChainInfo::QuestChainInfo(Ref<QuestChainData> questChainData) : _questChainData(std::move(questChainData))
{
    for (const std::string& key : _questChainData->questIdList) {
        const Ref<QuestData> quest = findDefinition<QuestData>(key);
        if (!quest)
            break;
        _questDataList.push_back(quest);
        _displayQuests.push_back(make<QuestInfo>(quest));
    }
}

void QuestChainInfo::onConstruct()
{
    globalEvents()->listen(Events::QUEST_COMPLETE, method<&QuestChainInfo::onQuestComplete>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&QuestChainInfo::onPlayerInfoUpdated>(this));
    _countdownStart = countdownTo(_questChainData->startTime, method<&QuestChainInfo::onStart>(this));
    _countdownEnd = countdownTo(_questChainData->endTime, method<&QuestChainInfo::onEnd>(this));
}

void QuestChainInfo::onDispose()
{
    if (_activeQuest)
        _activeQuest->dispose();
    Object::onDispose();
}

std::string QuestChainInfo::chainName() const
{
    return Localization::translate(_questChainData->titleLocId);
}

// Time

bool QuestChainInfo::isStartInFuture() const
{
    return isAhead(_questChainData->startTime);
}

bool QuestChainInfo::isExpired() const
{
    return _questChainData->endTime != -1 && !isAhead(_questChainData->endTime);
}

Ref<Countdown> QuestChainInfo::countdownTo(double unixSeconds, WeakCallback<> onFinished)
{
    if (!isAhead(unixSeconds))
        return nullptr;
    return own(make<Countdown>(std::move(onFinished)))->setEndTimeInSeconds(unixSeconds);
}

void QuestChainInfo::onStart()
{
    if (isExpired())
        return; // The game slept through the whole chain.
    activateAvalibleQuests();
    const Ref<Chains> chains = Chains::instance();
    chains->shouldForceClaimExpiredQuests = true;
    chains->dispatch(Chains::QUEST_CHAIN_STARTED, this);
    chains->dispatch(Chains::QUEST_CHAIN_NEW_ACTIVATION, Value::record({{"questChainInfo", this}}));
}

void QuestChainInfo::onEnd()
{
    Chains::instance()->dispatch(Chains::QUEST_CHAIN_EXPIRED, this);
}

// Quests

Ref<QuestData> QuestChainInfo::getCurrentQuestData() const
{
    return _currentIndex < questCount() ? _questDataList.at(static_cast<std::size_t>(_currentIndex)) : nullptr;
}

Ref<QuestInfo> QuestChainInfo::getQuestInfo(int questIndex)
{
    if (questIndex == _currentIndex && _activeQuest)
        return _activeQuest;
    return _displayQuests.at(static_cast<std::size_t>(questIndex));
}

Ref<AwardData> QuestChainInfo::getFirstAward()
{
    return getQuestInfo(0)->getStep(0)->getFirstAward();
}

bool QuestChainInfo::hasQuestAvailableToPlayer() const
{
    const int level = CoreEngine::playerInfo()->level();
    return std::ranges::any_of(
        _questDataList, [&](const Ref<QuestData>& quest) { return quest->playerLevel <= level; });
}

void QuestChainInfo::setChainIndex(int index)
{
    _currentIndex = index;
    if (isChainComplete())
        Chains::instance()->dispatch(Chains::QUEST_CHAIN_COMPLETE, this);
    else
        activateAvalibleQuests();
}

void QuestChainInfo::activateAvalibleQuests()
{
    const Ref<QuestData> definition = getCurrentQuestData();
    if (_activeQuest || !definition || !isCurrentlyRunning()
        || !definition->isAvalibleAtLevel(CoreEngine::playerInfo()->level()))
        return;
    if (_currentIndex == 0)
        QuestManager::instance()->hasUnviewedQuests = true;
    _activeQuest = make<QuestInfo>(definition);
    _activeQuest->setParentChain(this);
    if (!logFailure(this, [&] { _activeQuest->activate(); }))
        _activeQuest = nullptr;
}

void QuestChainInfo::onQuestComplete(Event& event)
{
    if (!_activeQuest || event.data()["questInfo"].as<QuestInfo>() != _activeQuest)
        return;
    _activeQuest = nullptr;
    setChainIndex(_currentIndex + 1);
}

void QuestChainInfo::onPlayerInfoUpdated(Event& event)
{
    if (event.data().as<PlayerInfoUpdateEventData>()->levelChanged)
        activateAvalibleQuests();
}

void QuestChainInfo::checkCompletion()
{
    if (_activeQuest)
        _activeQuest->checkCompletion();
}

void QuestChainInfo::failQuestChain() const
{
    if (_activeQuest)
        _activeQuest->failQuest();
}

Ref<AwardData> QuestChainInfo::unclaimedReward() const
{
    if (isRewardClaimed || !_activeQuest || !_activeQuest->isReadyToClaim())
        return nullptr;
    return _activeQuest->currentStepInfo()->getFirstAward();
}

// The saved record

Value QuestChainInfo::serialize() const
{
    Value saved = Value::record({{"currentQuestDataListIndex", _currentIndex}, {"dataKey", _questChainData->key()}});
    if (_activeQuest)
        saved.set("questInfo", _activeQuest->serialize());
    return saved;
}

void QuestChainInfo::deserialize(const Value& saved)
{
    const int index = std::max(0, toInt(saved["currentQuestDataListIndex"]));
    if (saved["questInfo"].isNothing())
        return setChainIndex(index);
    const auto quest = make<QuestInfo>();
    quest->deserialize(saved["questInfo"]);
    quest->setParentChain(this);
    _activeQuest = quest;
    _currentIndex = index;
}

} // namespace zezuvuro
