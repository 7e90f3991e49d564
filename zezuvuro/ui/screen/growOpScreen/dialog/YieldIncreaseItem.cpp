#include "zezuvuro/ui/screen/growOpScreen/dialog/YieldIncreaseItem.h"

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/static/servingLevel.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/ui/screen/growOpScreen/growRoom.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

namespace zezuvuro {

std::array<Ref<YieldIncreaseItem>, 3> YieldIncreaseItem::setupAll(
    SpriteBase& dialog, const std::array<std::string_view, 3>& ids, const PlotInfo& plot, const Smileys& smileys)
{
    const auto fill = [&](std::string_view id, int increase, const std::string& icon) {
        const auto item = dialog.requireLayoutItem<YieldIncreaseItem>(id);
        item->setup(increase, icon);
        return item;
    };
    const int light = plot.growLightLevelOfPlant();
    const int pump = plot.waterPumpLevelOfPlant();
    return {fill(ids[0], plot.currentYield(), smileys.forHappiness(plot.currentYield(), plot.targetYield())),
        fill(ids[1], light, servingLevel("growLight", light)->icon),
        fill(ids[2], pump, servingLevel("waterPump", pump)->icon)};
}

void YieldIncreaseItem::setup(int increase, const std::string& icon)
{
    _increase = increase;
    requireLayoutItem<AwardIcon>("picture.icon")->showImage(icon);
    requireLayoutItem<TextField>("increaseText")
        ->setTextId("YIELD_INCREASE_TEXT", Value::record({{"amount", increase}}));
}

void YieldIncreaseItem::hideParts()
{
    picture()->setAlpha(0);
    picture()->setScale(0.63);
    number()->setAlpha(0);
    number()->setScale(0.8);
}

void YieldIncreaseItem::runAnimation(WeakCallback<> onTextDisplayed)
{
    _picturePop.play(picture(), {{0.133, "linear", {.scale = 1.25, .alpha = 1}}, {0.1, "easeOut", {.scale = 1}}});
    _numberPop.play(number(), {Motion::wait(0.2), {0.133, "linear", {.scale = 1.5, .alpha = 1}}},
        {this, [this, onTextDisplayed] {
             _numberPop.play(number(), {{0.267, "easeOut", {.scale = 1}}});
             onTextDisplayed();
         }});
}

void YieldIncreaseItem::showFinalState()
{
    _picturePop.stop();
    _numberPop.stop();
    for (const Ref<SpriteBase>& part : {picture(), number()}) {
        part->setAlpha(1);
        part->setScale(1);
    }
}

} // namespace zezuvuro
