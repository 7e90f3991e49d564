#include "zezuvuro/ui/screen/homeScreen/isometric/character/JobChainCharacterTile.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/quests/JobChainManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/isometric/HomeScreenIsometricGridInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/quests/QuestInfo.h"
#include "zezuvuro/data/serialization/worker/DezoInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/screen/workers/DezoInfoScreen.h"
#include "zezuvuro/ui/screen/workers/JobQuestInfoScreen.h"
#include "zezuvuro/ui/screen/workers/WorkerPlacementScreen.h"
#include "zezuvuro/ui/widget/figures/WorkerSprite.h"

namespace zezuvuro {

bool JobChainCharacterTile::isAvailable()
{
    return !isVisiting() && JobChainManager::instance()->enabled();
}

void JobChainCharacterTile::setupFromLayout(const Value& itemDescriptor)
{
    _defaultAnim = LayoutUtil::getStringValue(itemDescriptor, "animation", std::string(WorkerSprite::ANIM_IDLE));
    _questSpeechBubbleOffset = LayoutUtil::getPointValue(itemDescriptor, "questSpeechBubbleOffset");
    CharacterTile::setupFromLayout(itemDescriptor);
}

void JobChainCharacterTile::init()
{
    _questSpeechBubble = requireLayoutItem<SpriteBase>("button.questSpeechBubble");
    _checkMark = _questSpeechBubble->requireLayoutItem<SpriteBase>("checkMark");
    _exclamationMark = _questSpeechBubble->requireLayoutItem<SpriteBase>("exclamationMark");
    hideWhileTutorialFlag(TUTORIAL_FLAG_HIDE_WORKERS);
    for (const std::string_view type : {Events::QUEST_STEP_COMPLETE, Events::QUEST_COMPLETE, Events::QUEST_UPDATED})
        globalEvents()->listen(type, method<&JobChainCharacterTile::updateDialog>(this));
    for (const std::string_view type : {Events::QUEST_PROGRESS, Events::WORKER_STATUS_UPDATED})
        globalEvents()->listen(type, method<&JobChainCharacterTile::refreshJob>(this));
    CharacterTile::init();
    raiseAboveMap(_questSpeechBubble);
}

void JobChainCharacterTile::setup(
    const Ref<IsometricTileInfo>& tileInfo, const Ref<IsometricTileData>& tileData, double tileWidth, double tileHeight)
{
    CharacterTile::setup(tileInfo, tileData, tileWidth, tileHeight);
    if (!_workerInfo && !isVisiting() && WorkerData::getWorkerById(key())) // Else they come back with their definition.
        player()->homeIsometricGridInfo()->removeMapItemByInfo(tileInfo);
    updateDialog();
}

void JobChainCharacterTile::setCharacter(const Ref<WorkerInfo>& worker)
{
    _workerInfo = worker;
    if (_character)
        std::exchange(_character, nullptr)->removeFromParent(Then::dispose);
    setupPuppet();
    setVisible(!isTutorialFlagSet(TUTORIAL_FLAG_HIDE_WORKERS));
}

/// On land that is still for sale, the tile has no worker of the player's.
Ref<WorkerData> JobChainCharacterTile::shownWorker() const
{
    if (hasValidWorkerData())
        return _workerInfo->data();
    return as<CharacterTileInfo>(_tileInfo) ? nullptr : WorkerData::getWorkerById(key());
}

void JobChainCharacterTile::setupPuppet()
{
    const Ref<WorkerData> shown = shownWorker();
    if (!shown)
        return;
    const auto worker = make<WorkerSprite>();
    _character = worker;
    _figure->addChild(worker);
    const auto onReady = [this, figure = worker.get()] { onFigureReady(_figure->position() + figure->headLocation()); };
    worker->setupWithWorker(
        shown, {.animation = _defaultAnim, .scale = _characterScale * shown->scale, .onReady = {this, onReady}});
}

void JobChainCharacterTile::onFigureReady(Point head)
{
    CharacterTile::onFigureReady(head);
    _questSpeechBubble->setPosition(head + _questSpeechBubbleOffset);
}

/// A card hides the tile while it is open, and marks the job as seen meanwhile.
void JobChainCharacterTile::setVisible(bool isVisible)
{
    CharacterTile::setVisible(isVisible);
    if (initialized())
        updateDialog();
}

// The bubble

bool JobChainCharacterTile::isLevelReached() const
{
    return player()->level() >= _workerInfo->unlockLevel();
}

/// The goods of a job that could be claimed may have been spent since.
void JobChainCharacterTile::refreshJob()
{
    if (hasValidWorkerData())
        if (const Ref<QuestInfo> job = JobChainManager::instance()->getActiveJobChain(_workerInfo->data()->key()))
            job->refreshCompletionStatus();
    updateDialog();
}

void JobChainCharacterTile::updateDialog()
{
    bool isReady = false;
    bool isNewDialog = false;
    if (hasValidWorkerData() && !isVisiting() && player() && isLevelReached()) {
        const Ref<QuestInfo> job = JobChainManager::instance()->getActiveJobChain(_workerInfo->data()->key());
        isReady = _workerInfo->state() == WorkerInfo::WS_PENDING_ASSIGNMENT || (job && job->isCurrentStepMet());
        isNewDialog = !isReady && job && !job->viewed();
    }
    _checkMark->setVisible(isReady);
    _exclamationMark->setVisible(isNewDialog);
}

// The tap

void JobChainCharacterTile::onButtonTouch()
{
    if (!hasValidWorkerData())
        return;
    if (!isLevelReached()) {
        showLevelBubble(_workerInfo->unlockLevel());
        onLevelLocked(_workerInfo->unlockLevel());
    } else if (_workerInfo->state() == WorkerInfo::WS_IN_PROGRESS) {
        openCard();
    } else if (_workerInfo->state() == WorkerInfo::WS_PENDING_ASSIGNMENT) {
        WorkerPlacementScreen::open({.worker = _workerInfo, .opener = this});
    }
}

void JobChainCharacterTile::openCard()
{
    JobQuestInfoScreen::open({.worker = _workerInfo, .opener = this});
}

void DezoCharacterTile::openCard()
{
    DezoInfoScreen::open({.worker = player()->dezoInfo(), .opener = this});
}

} // namespace zezuvuro
