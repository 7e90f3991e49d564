#include "zezuvuro/ui/screen/jobsScreen/OrderPanel.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CheatToggles.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/jobs/JobBoardEffectorManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/jobs/JobInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/CharacterData.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/widget/costs/InputResourceDisplay.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

namespace zezuvuro {

namespace {

void enable(ButtonBase& button, bool isEnabled, bool explainsItself = true)
{
    if (button.enabled() != isEnabled)
        button.setEnabled(isEnabled);
    button.requireLayoutItem<TooltipOrigin>("tooltipOrigin")
        ->setEnabled(!isEnabled && explainsItself && !isTutorialFlagSet(TUTORIAL_FLAG_JOBS_OVERRIDE));
}

std::string debugTextOf(const JobInfo& job, const std::string& item)
{
    const bool isGuaranteed = item == job.guaranteedItemId;
    const bool isWeighted = std::ranges::count(JobBoardEffectorManager::instance()->getWeightedItems(), item) > 0;
    return concat(
        {isGuaranteed ? "Guaranteed" : "", isGuaranteed && isWeighted ? "," : "", isWeighted ? "Weighted" : ""});
}

} // namespace

void OrderPanel::setupFromLayout(const Value& itemDescriptor)
{
    _cellStep = LayoutUtil::getNumberValue(itemDescriptor, "cellStep");
    _maxLineWidth = LayoutUtil::getNumberValue(itemDescriptor, "maxLineWidth");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void OrderPanel::init()
{
    SpriteBase::init();
    _materialPanel = requireLayoutItem<SpriteBase>("speechBubble.materialPanel");
    _trashButton = requireLayoutItem<ButtonBase>("trashButton");
    _doJobButton = requireLayoutItem<ButtonBase>("doJobButton");
    _instantCompleteButton = requireLayoutItem<ButtonBase>("instantCompleteButton");
}

void OrderPanel::clear()
{
    _job = nullptr;
    _materialPanel->removeChildren(0, -1, Then::dispose);
    for (const char* id : {"personImage", "namePlate", "speechBubble", "speechBubble.noEventText", "trashButton",
             "doJobButton", "instantCompleteButton"})
        requireLayoutItem<DisplayObject>(id)->setVisible(false);
    requireLayoutItem<DisplayObject>("waitingText")->setVisible(true);
}

void OrderPanel::showOrder(const Ref<JobInfo>& job)
{
    clear();
    _job = job;
    showCustomer(job->character);
    showRequirements();
}

void OrderPanel::showEmptyEventSlot()
{
    clear();
    showCustomer(JobInfo::EVENT_CUSTOMER);
    getLayoutItem("speechBubble.noEventText")->setVisible(true);
}

void OrderPanel::showCustomer(std::string_view key)
{
    if (!findDefinition<CharacterData>(key))
        key = "zodav";
    requireLayoutItem<SpriteBase>("personImage")->setImage(CharacterData::getUrlByName(key));
    requireLayoutItem<TextField>("namePlate.personNameText")->setText(Localization::translate(concat({"CHAR_", key})));
    for (const char* id : {"personImage", "namePlate", "speechBubble"})
        getLayoutItem(id)->setVisible(true);
    getLayoutItem("waitingText")->setVisible(false);
}

void OrderPanel::showRequirements()
{
    const double lineWidth = _cellStep * static_cast<double>(_job->requirements.size());
    double middle = (_cellStep - lineWidth) / 2;
    for (const auto& [item, quantity] : _job->requirements) {
        const auto cell = buildLayout<InputResourceDisplay>("jobRequirementItem");
        cell->setupWithItem("stash", item, quantity);
        if (CheatToggles::instance()->jobBoardDebugEnabled)
            cell->requireLayoutItem<TextField>("debugText")->setText(debugTextOf(*_job, item));
        cell->setX(middle);
        _materialPanel->addChild(cell);
        middle += _cellStep;
    }
    _materialPanel->setScale(lineWidth > _maxLineWidth ? _maxLineWidth / lineWidth : 1);
}

void OrderPanel::setButtonStates(bool isVehicleParked)
{
    if (!_job)
        return;
    const bool isComplete = _job->canComplete(*CoreEngine::playerInfo());
    const bool isTutorial = isTutorialFlagSet(TUTORIAL_FLAG_JOBS_OVERRIDE);
    _trashButton->setVisible(true);
    _doJobButton->setVisible(isComplete);
    _instantCompleteButton->setVisible(!isComplete);
    enable(*_trashButton, !isTutorialFlagSet(TUTORIAL_FLAG_DISABLE_JOB_TRASH));
    enable(*_doJobButton, isVehicleParked || isTutorial);
    enable(*_instantCompleteButton, isVehicleParked && !isTutorial && !_job->isEventJob(), !_job->isEventJob());
}

} // namespace zezuvuro
