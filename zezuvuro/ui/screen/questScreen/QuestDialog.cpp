#include "zezuvuro/ui/screen/questScreen/QuestDialog.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/flow/rewardLooks.h"
#include "zezuvuro/ui/flow/ScreenBlock.h"
#include "zezuvuro/ui/screen/questScreen/claimQuestStep.h"
#include "zezuvuro/ui/screen/questScreen/QuestChainProgress.h"
#include "zezuvuro/ui/screen/questScreen/QuestConditionPanel.h"
#include "zezuvuro/ui/screen/questScreen/QuestPrize.h"

namespace zezuvuro {

std::string stepLabel(int stepIndex, int stepCount)
{
    return concat({Localization::translate("QUEST"), " ", stepIndex + 1, "/", stepCount});
}

ScreenHandle QuestDialog::open(const Ref<QuestInfo>& quest)
{
    return openScreen<QuestDialog>("questDialog", SCREEN_LAYER_SCREENS_OVERLAY,
        [quest, block = blockScreen()](QuestDialog& dialog) { dialog.setup(quest, quest->currentStepNum()); });
}

void QuestDialog::setupFromLayout(const Value& itemDescriptor)
{
    _panelSpacing = LayoutUtil::getNumberValue(itemDescriptor, "panelSpacing", 0);
    Dialog::setupFromLayout(itemDescriptor);
}

void QuestDialog::init()
{
    Dialog::init();
    _rows = DialogRows(*this, {"scene", "conditions", "footer"});
    _questText = requireLayoutItem<TextField>("scene.questText");
    _hintButton = onTap("scene.hintButton", method<&QuestDialog::showDescription>(this));
    _infoButton = onTap("footer.infoButton", method<&QuestDialog::onInfoButtonPressed>(this));
    _previousButton = onTap("footer.buttonPrevious", {this, [this] { browse(-1); }});
    _nextButton = onTap("footer.buttonNext", {this, [this] { browse(1); }});
    _finishButton = onTap("buttonFinish", method<&QuestDialog::onFinishButtonPressed>(this));
}

void QuestDialog::setup(const Ref<QuestInfo>& quest, int step)
{
    _questInfo = quest;
    _displayedStep = step;
    if (quest->currentStepInfo())
        quest->currentStepInfo()->markViewed();
    globalEvents()->listen(Events::QUEST_STEP_COMPLETE, method<&QuestDialog::showStep>(this));
    showStep();
}

// The displayed step

QuestDialog::Position QuestDialog::position() const
{
    const int current = _questInfo->currentStepNum();
    if (current < 0)
        return Position::notStarted;
    return _displayedStep < current ? Position::past : _displayedStep > current ? Position::future : Position::current;
}

bool QuestDialog::isAboveLevel() const
{
    return _questInfo->questData()->playerLevel > CoreEngine::playerInfo()->level();
}

bool QuestDialog::canFinish() const
{
    return position() == Position::current && _questInfo->isReadyToClaim();
}

Ref<AwardData> QuestDialog::displayedAward() const
{
    return position() == Position::current ? awardToClaim(*_questInfo)
                                           : _questInfo->getStep(_displayedStep)->getFirstAward();
}

void QuestDialog::showStep()
{
    requireLayoutItem<TextField>("title")->setText(_questInfo->questName());
    const std::string picture = "character_" + _questInfo->questData()->character;
    requireLayoutItem<SpriteBase>("scene.characterContainer")
        ->setImage(AssetManager::instance()->hasTexture(picture) ? picture : "character_zodav");
    showDescription();
    showConditions(*_questInfo->getStep(_displayedStep));

    const Ref<AwardData> award = displayedAward();
    requireLayoutItem<QuestPrize>("footer.prizeHolder")->show(award, canFinish());
    requireLayoutItem<TextField>("footer.questNumber")->setText(stepLabel(_displayedStep, _questInfo->numSteps()));
    _infoButton->setVisible(award && hasAwardInfo(award->type()));
    for (const Ref<ButtonBase>& button : {_previousButton, _nextButton})
        button->setVisible(canBrowse(-1) || canBrowse(1));
    _previousButton->setEnabled(canBrowse(-1));
    _nextButton->setEnabled(canBrowse(1));
    _finishButton->setEnabled(canFinish());
    _rows.fit();
}

void QuestDialog::showDescription()
{
    _hintCondition = nullptr;
    _hintButton->setVisible(false);
    const QuestData& quest = *_questInfo->questData();
    if (isAboveLevel())
        _questText->setTextId("QUEST_SELECT_LOCKED_QUEST_LEVEL",
            Value::record({{"playerLevel", CoreEngine::playerInfo()->level()}, {"questLevel", quest.playerLevel}}));
    else if (position() == Position::current || position() == Position::past)
        _questText->setTextId(_questInfo->getStep(_displayedStep)->getDescriptionTextId(quest.id));
    else
        _questText->setTextId("QUEST_SELECT_LOCKED_QUEST_PROGRESS");
}

void QuestDialog::showConditions(const QuestStepInfo& step)
{
    const auto panel = requireLayoutItem<SpriteBase>("conditions.conditionPanel");
    panel->removeChildren(0, -1, Then::dispose);
    double y = 0;
    for (const Ref<ZeZuvuroCondition>& condition : step.completeConditions()) {
        const auto row = buildLayout<QuestConditionPanel>("questConditionPanelSimple");
        row->setup(condition, method<&QuestDialog::onConditionClick>(this));
        if (position() == Position::past || step.completionCostsPaid())
            row->showTick();
        row->setY(y);
        panel->addChild(row);
        y += row->height() + _panelSpacing;
    }
    const Ref<DisplayObject> block = getLayoutItem("conditions.questModalBlock");
    block->setHeight(panel->height());
    block->setVisible(position() == Position::future || isAboveLevel());
}

// Taps

bool QuestDialog::canBrowse(int direction) const
{
    const int step = _displayedStep + direction;
    return step >= 0 && step < _questInfo->numSteps();
}

void QuestDialog::browse(int direction)
{
    setup(_questInfo, _displayedStep + direction);
}

void QuestDialog::onConditionClick(QuestConditionPanel& row)
{
    if (row.condition() == _hintCondition || row.condition()->hintTextId().empty())
        return showDescription();
    _hintCondition = row.condition();
    _hintButton->setVisible(true);
    _questText->setTextId(_hintCondition->hintTextId());
}

void QuestDialog::onInfoButtonPressed()
{
    const Ref<AwardData> award = displayedAward();
    openAwardInfo(award->type(), award->item);
}

void QuestDialog::onFinishButtonPressed()
{
    if (!canFinish())
        return;
    globalEvents()->unlisten(Events::QUEST_STEP_COMPLETE, method<&QuestDialog::showStep>(this));
    answer({this, [this] { claimQuestStep(_questInfo); }});
}

// QuestChainDialog

ScreenHandle QuestChainDialog::open(const Ref<QuestChainInfo>& chain)
{
    return openScreen<QuestChainDialog>("questChainDialog", SCREEN_LAYER_SCREENS_OVERLAY,
        [chain, block = blockScreen()](QuestChainDialog& dialog) { dialog.setQuestChain(chain); }, {.owner = chain});
}

void QuestChainDialog::setQuestChain(const Ref<QuestChainInfo>& chain)
{
    _chain = chain;
    _displayedQuestIndex = chain->currentQuestDataListIndex();
    const Ref<QuestInfo> quest = chain->getQuestInfo(_displayedQuestIndex);
    _ltqWindowOpenID =
        concat({"ltq_", quest->questData()->key(), "_", quest->currentStepNum(), "_", chain->questChainData()->key()});
    sendAnalytic(make<QuentaActionEvent>("ltqWindowOpen", _ltqWindowOpenID));
    requireLayoutItem<QuestTimer>("footer.limitedTimeQuestTimer")->setCountdown(chain->countdownEnd());
    LimitedTimeQuestManager::instance()->listen(
        LimitedTimeQuestManager::QUEST_CHAIN_EXPIRED, method<&QuestChainDialog::closeIfOver>(this));
    setup(quest, std::max(0, quest->currentStepNum()));
    reportIfAtEnd();
}

QuestDialog::Position QuestChainDialog::position() const
{
    const int current = _chain->currentQuestDataListIndex();
    if (_displayedQuestIndex == current)
        return QuestDialog::position();
    return _displayedQuestIndex < current ? Position::past : Position::future;
}

bool QuestChainDialog::canBrowse(int direction) const
{
    const int questIndex = _displayedQuestIndex + direction;
    return QuestDialog::canBrowse(direction) || (questIndex >= 0 && questIndex < _chain->questCount());
}

void QuestChainDialog::browse(int direction)
{
    if (QuestDialog::canBrowse(direction)) {
        QuestDialog::browse(direction);
    } else {
        _displayedQuestIndex += direction;
        const Ref<QuestInfo> quest = _chain->getQuestInfo(_displayedQuestIndex);
        setup(quest, direction > 0 ? 0 : quest->numSteps() - 1);
    }
    reportIfAtEnd();
}

void QuestChainDialog::reportIfAtEnd() const
{
    if (!canBrowse(1))
        sendAnalytic(make<QuentaActionEvent>("ltqNavigateToEnd", _ltqWindowOpenID));
}

void QuestChainDialog::closeIfOver()
{
    if (_chain->isExpired() && !_chain->unclaimedReward())
        dismiss();
}

} // namespace zezuvuro
