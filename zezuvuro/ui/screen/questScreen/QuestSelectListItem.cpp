/*
 * Fills a list row from the state of a quest or of a chain. After init has looked up the
 * sub-items, a setter stores the data and calls refresh, which can be repeated whenever that state
 * changes. The chain's row reuses the quest's refresh while a quest is active, shows the waiting
 * one otherwise, and then lays its own title, lock and expiry over the result.
 */
#include "zezuvuro/ui/screen/questScreen/QuestSelectListItem.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ThreeSliceProgressBar.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialScope.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/screen/questScreen/claimQuestStep.h"
#include "zezuvuro/ui/screen/questScreen/QuestChainProgress.h"
#include "zezuvuro/ui/screen/questScreen/QuestDialog.h"
#include "zezuvuro/ui/screen/questScreen/QuestPrize.h"

namespace zezuvuro {

namespace {

constexpr double restSeconds = 1.5; // Before the list is rebuilt.

} // namespace

void QuestSelectListItem::init()
{
    SpriteBase::init();
    _details = requireLayoutItem<SpriteBase>("questDetails");
    _prize = requireLayoutItem<QuestPrize>("prizeWindow");
    zezuvuro::onTap(*this, "openQuestButton", method<&QuestSelectListItem::onTap>(this));
}

// Call it after init, because refresh uses the items that init looks up.
void QuestSelectListItem::setQuestInfo(const Ref<QuestInfo>& quest)
{
    _questInfo = quest;
    own(addToTutorialScope("quest_" + quest->questData()->key(), this));
    refresh();
}

void QuestSelectListItem::refresh()
{
    const QuestInfo& quest = *_questInfo;
    setText("questTitle", quest.questName());
    setText("questStepLabel", stepLabel(quest.currentStepNum(), quest.numSteps()));
    setLevelLabel(quest.questData()->playerLevel);
    setProgressBar(quest.currentStepInfo()->getPercentage(), quest.isReadyToClaim());
    showDetail("notificationIcon", !quest.viewed());
    // The award is null once it has been paid, so the window can be empty while the step is still
    // ready to claim.
    _prize->show(awardToClaim(quest), quest.isReadyToClaim());
}

void QuestSelectListItem::setText(std::string_view id, const std::string& text)
{
    _details->requireLayoutItem<TextField>(id)->setText(text);
}

void QuestSelectListItem::showDetail(std::string_view id, bool isShown)
{
    _details->requireLayoutItem<DisplayObject>(id)->setVisible(isShown);
}

void QuestSelectListItem::setLevelLabel(int level)
{
    setText("questLevelLabel", concat({Localization::translate("LEVEL_SHORT"), " ", level}));
}

void QuestSelectListItem::setProgressBar(double progress, bool isReadyToClaim)
{
    _details->requireLayoutItem<ThreeSliceProgressBar>("progressBar")->setProgress(progress);
    // At 0.4 and not ready, the progress bar shows. At 0 no bar shows, and once the step is ready
    // the other bar and the background take over.
    showDetail("progressBar", progress > 0 && !isReadyToClaim);
    showDetail("readyBar", isReadyToClaim);
    getLayoutItem("readyBackground")->setVisible(isReadyToClaim);
}

void QuestSelectListItem::onTap()
{
    showDetail("notificationIcon", false);
    QuestDialog::open(_questInfo);
}

void QuestSelectListItem::animateOut(WeakCallback<> onComplete)
{
    constexpr double besideTheStage = 1000;
    _prize->fade();
    // A row on its way out must not open the dialog of its finished quest.
    setTouchable(false);
    // Calls back after 0.2 + 0.6 + 1.5 = 2.3 seconds. The target keeps the row's y, so it moves
    // only sideways.
    _exit.play(this,
        {Motion::wait(0.2), {0.6, "easeIn", {.position = Point{besideTheStage, y()}}}, Motion::wait(restSeconds)},
        std::move(onComplete));
}

// QuestSelectListChainItem

void QuestSelectListChainItem::setupFromLayout(const Value& itemDescriptor)
{
    _levelLabelPositionLocked = LayoutUtil::getNumberValue(itemDescriptor, "levelLabelPositionLocked", 98);
    QuestSelectListItem::setupFromLayout(itemDescriptor);
}

void QuestSelectListChainItem::setQuestChainInfo(const Ref<QuestChainInfo>& chain)
{
    _chain = chain;
    refresh();
}

void QuestSelectListChainItem::refresh()
{
    // Read anew each time, since the chain moves on from quest to quest. It is null while the
    // current quest has not begun.
    _questInfo = _chain->activeQuest();
    if (_questInfo)
        QuestSelectListItem::refresh();
    else
        showWaitingQuest();
    // Has to follow the refresh above, which writes the quest's own name into the same field.
    setText("questTitle", _chain->chainName());
    // Only a waiting quest can be locked: one for level 12 is locked for a player at level 10.
    // With an active quest the definition is not read here.
    showLock(!_questInfo && _chain->getCurrentQuestData()->playerLevel > CoreEngine::playerInfo()->level());
    requireLayoutItem<QuestChainProgressTile>("questChainProgressTile")->updateInfo(*_chain);

    // Comes last, because setProgressBar has just decided on the same bars and would show them
    // again.
    showDetail("expiredCallToAction", _chain->isExpired());
    if (_chain->isExpired())
        for (const char* id : {"progressBar", "readyBar", "progressBarBacking"})
            showDetail(id, false);
}

void QuestSelectListChainItem::showWaitingQuest()
{
    setLevelLabel(_chain->getCurrentQuestData()->playerLevel);
    setProgressBar(0, false);
    showDetail("notificationIcon", false);
    _prize->show(_chain->getFirstAward(), false);
}

void QuestSelectListChainItem::showLock(bool isLocked)
{
    const Ref<DisplayObject> lock = getLayoutItem("questDetails.levelLockIcon");
    lock->setVisible(isLocked);
    // Without the lock the level label moves into the lock's place.
    getLayoutItem("questDetails.questLevelLabel")->setX(isLocked ? _levelLabelPositionLocked : lock->x());
    getLayoutItem("questDetails.questTitle")->setAlpha(isLocked ? 0.5 : 1);
    _prize->setDesaturated(isLocked);
}

void QuestSelectListChainItem::onTap()
{
    // Checked first, because an expired chain must not open its dialog. The claim itself does
    // nothing if no reward waits.
    if (_chain->isExpired())
        return claimRewardExpired(_chain);
    if (!_chain->getCurrentQuestData())
        return; // It has just halted, and leaves with the next rebuild.
    showDetail("notificationIcon", false);
    QuestChainDialog::open(_chain);
}

void QuestSelectListChainItem::animateOut(WeakCallback<> onComplete)
{
    // Only a chain that is over slides away. Any other keeps its row for the next quest.
    if (_chain->isChainComplete() || _chain->isExpired())
        return QuestSelectListItem::animateOut(std::move(onComplete));
    // refresh reads the current definition when no quest is active, so without one the row keeps
    // its old content until the rebuild.
    if (_chain->getCurrentQuestData())
        refresh();
    _exit.play(this, {Motion::wait(restSeconds)}, std::move(onComplete));
}

} // namespace zezuvuro
