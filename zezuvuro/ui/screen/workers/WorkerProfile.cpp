#include "zezuvuro/ui/screen/workers/WorkerProfile.h"

#include "corvex/ui/widget/NineSliceBorder.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/data/serialization/contraption/ContraptionInfo.h"
#include "zezuvuro/data/serialization/worker/WorkerInfo.h"
#include "zezuvuro/data/static/cycleSeconds.h"
#include "zezuvuro/data/static/withRarity.h"
#include "zezuvuro/data/tooltips/GameTooltips.h"
#include "zezuvuro/rules/WorkerPlacement.h"
#include "zezuvuro/ui/dialog/mysteryBox/MysteryBoxInfoDialog.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/figures/WorkerSprite.h"
#include "zezuvuro/ui/widget/MarkedText.h"
#include "zezuvuro/ui/widget/timers/ProgressTimer.h"
#include "zezuvuro/ui/widget/tooltips/TooltipDataSourceAwardDisplay.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

namespace zezuvuro {

namespace {

constexpr int maxRarity = 4;
constexpr const char* timerPath = "outputInfo.slackerProgressTimer";

} // namespace

std::string WorkerProfile::comparisonIcon(const WorkerInfo& worker)
{
    const int weakest = weakestBonus(*targetContraption(worker));
    if (worker.bonusValue() == weakest)
        return "bonus_equal";
    return worker.bonusValue() > weakest ? "badge_upgrade" : "bonus_lower";
}

void WorkerProfile::init()
{
    _raritySpeechBubble.bind(requireLayoutItem<SpeechBubble>("raritySpeechBubble"));
    onTap(*this, "starButton", {this, [this] { _raritySpeechBubble.show(); }});
    SpriteBase::init();
}

void WorkerProfile::show(const Ref<WorkerInfo>& worker, const std::string& rarityText)
{
    showCharacter(worker->data());
    showRarity(rarityText);
    if (targetContraption(*worker))
        showContraption(*worker);
    if (_workerData->slackerData.slackerType != "none")
        showOutput();
    arrangeRows();
}

void WorkerProfile::showCharacter(const Ref<WorkerData>& worker)
{
    _workerData = worker;
    getLayoutItem(concat({"header.headerBar", std::clamp(worker->rarity, 0, maxRarity)}))->setVisible(true);
    requireLayoutItem<TextField>("name")->setTextString(worker->translatedName());
    requireLayoutItem<WorkerSprite>("character.figure")->setupWithWorker(worker);
    requireLayoutItem<TooltipOrigin>("character.tooltipOrigin")
        ->setupDataSource(make<TooltipDataSourceAwardDisplay>(RewardType("worker"), worker->key(), 1));
    say(worker->personalityTextId());
}

void WorkerProfile::say(std::string_view textId)
{
    requireLayoutItem<TextField>("speech.content")->setTextId(textId);
}

void WorkerProfile::showRarity(const std::string& rarityText)
{
    requireLayoutItem<TextField>("title")->setTextString(
        withRarity(rarityText, "SLACKER_TYPE_" + toUpperCase(_workerData->slackerData.slackerType)));
    getLayoutItem("starButton")->setVisible(true);
    for (int star = 0; star <= std::min(_workerData->rarity, maxRarity); ++star)
        requireLayoutItem<SpriteBase>(concat({"starButton.stars.", star}))->setImage("star_on");
    _raritySpeechBubble.bubble()->textBox()->setTextString(concat({Localization::translate("WORKER_RARITY_PREFIX"), " ",
        rarityText, Localization::translate("WORKER_RARITY_SUFFIX")}));
}

void WorkerProfile::showContraption(const WorkerInfo& worker)
{
    const Ref<ContraptionInfo> contraption = targetContraption(worker);
    const auto row = requireLayoutItem<SpriteBase>("contraptionIconContainer");
    row->setVisible(true);
    row->requireLayoutItem<AwardIcon>("contraptionIcon")->showImage(contraption->icon());
    row->requireLayoutItem<MarkedText>("bonusExperienceText")->setText(concat({"+", worker.bonusValue()}));
    row->requireLayoutItem<SpriteBase>("workerBonusComparisonIcon")->setImage(comparisonIcon(worker));
    row->requireLayoutItem<TooltipOrigin>("tooltipOrigin")
        ->setupDataSource(make<TooltipDataSourceContraption>(contraption->data()->key()));
}

void WorkerProfile::showOutput()
{
    const SlackerData& slacker = _workerData->slackerData;
    const auto row = requireLayoutItem<SpriteBase>("outputInfo");
    row->setVisible(true);
    row->requireLayoutItem<AwardIcon>("workerOutputIcon")->show(slacker.itemType, slacker.itemId);
    row->requireLayoutItem<TextField>("workerOutputAmount")->setTextString(concat({"*", slacker.itemAmount}));
    if (const std::string icon = SlackerData::getSlackerTypeIcon(slacker.slackerType); !icon.empty())
        row->requireLayoutItem<AwardIcon>("slackerProgressTimer.icon")->showImage(icon);
    else
        row->requireLayoutItem<AwardIcon>("slackerProgressTimer.icon")->showImage("mark_time");
    requireLayoutItem<ProgressTimer>(timerPath)->showDuration(cycleSeconds(slacker));

    if (slacker.itemType == "mysteryBox")
        onTap(*row, "mysteryBoxInfoButton", {this, [box = slacker.itemId] { MysteryBoxInfoDialog::open(box); }})
            ->setVisible(true);
}

void WorkerProfile::showTimeLeft(double seconds)
{
    requireLayoutItem<ProgressTimer>(timerPath)->setSecondsRemaining(seconds, cycleSeconds(_workerData->slackerData));
}

void WorkerProfile::showSlackerReady()
{
    requireLayoutItem<ProgressTimer>(timerPath)->complete("SLACKER_READY");
}

/// The layout has room for both rows. Most workers have only one, which then stands at the bottom.
void WorkerProfile::arrangeRows()
{
    const Ref<DisplayObject> upper = getLayoutItem("contraptionIconContainer");
    const Ref<DisplayObject> lower = getLayoutItem("outputInfo");
    const double freed = (lower->y() - upper->y()) * (!upper->visible() + !lower->visible());
    if (!lower->visible())
        upper->setY(lower->y());
    const auto bubble = requireLayoutItem<NineSliceBorder>("speech.bubble");
    const auto content = requireLayoutItem<TextField>("speech.content");
    bubble->setHeight(bubble->height() + freed);
    content->setHeight(content->height() + freed);
}

} // namespace zezuvuro
