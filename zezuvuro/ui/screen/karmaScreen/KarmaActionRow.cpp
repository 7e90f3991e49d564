#include "zezuvuro/ui/screen/karmaScreen/KarmaActionRow.h"

#include "base/Convert.h"
#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/widget/AnimatedNumber.h"
#include "zezuvuro/data/serialization/karma/KarmaActionInfo.h"
#include "zezuvuro/data/tooltips/GameTooltips.h"
#include "zezuvuro/ui/widget/ConditionIcon.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

namespace zezuvuro {

namespace {

constexpr int MAX_SHOWN_KARMA = 99'999;

} // namespace

void KarmaActionRow::init()
{
    SpriteBase::init();
    _count = requireLayoutItem<AnimatedNumber>("karmaCount");
    _count->setFormatting(Value::record({{"decimalSeparator", ""}, {"fractionalDigits", 0}}));
}

void KarmaActionRow::setupWithAction(const Ref<KarmaActionInfo>& action)
{
    requireLayoutItem<ConditionIcon>("icon")->setupWithQuestCondition(*action->condition(), action->icon());
    requireLayoutItem<TextField>("description")->setText(action->description());
    _count->setInitialValue(action->karmaReward());
    requireLayoutItem<TooltipOrigin>("tooltipOrigin")->setupDataSource(make<TooltipDataSourceKarmaAction>([action] {
        return TooltipDataSourceKarmaAction::Progress{
            .count = action->count(), .completeCount = action->completeCount(), .karmaReward = action->karmaReward()};
    }));
}

void KarmaActionRow::setupWithResult(const Value& record)
{
    const std::string image = textOr(record, "icon", "");
    const auto icon = requireLayoutItem<ConditionIcon>("icon");
    icon->icon()->setImage(AssetManager::instance()->hasTexture(image) ? image : "mark_karma");
    icon->setSize(icon->size()); // Fits the new picture.
    requireLayoutItem<TextField>("description")
        ->setTextId(concat({"KARMA_ACTION_", toInt(record["id"]), "_DESCRIPTION"}));
    _karmaEarned = std::min(toInt(record["karmaEarned"]), MAX_SHOWN_KARMA);
    _count->setInitialValue(0);
}

void KarmaActionRow::popIn(double delaySeconds)
{
    setScale(0);
    _motion.play(this, {Motion::wait(delaySeconds), {0.3, "easeOutBack", {.scale = 1}}},
        {this, [this] { _count->setValue(_karmaEarned); }});
}

void KarmaActionRow::showAtOnce()
{
    _motion.stop();
    setScale(1);
    _count->setValue(_karmaEarned);
    _count->stop();
}

} // namespace zezuvuro
