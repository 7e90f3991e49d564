#include "zezuvuro/ui/dialog/slacker/SlackerCapacityIncreaseDialog.h"

#include "stage/Tween.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/SlackerCapacityData.h"
#include "zezuvuro/ui/screen/homeScreen/FarmLife.h"

namespace zezuvuro {

namespace {

constexpr double secondsBeforeIncrease = 0.5;
constexpr double swellSeconds = 0.5;
constexpr double swellScale = 1.2;

void scaleTo(const Ref<SpriteBase>& item, double scale, std::string_view easing)
{
    const auto tween = make<Tween>(item, swellSeconds, easing);
    tween->scaleTo(scale);
    item->addAnimatable(tween);
}

} // namespace

void pulseOnce(const Ref<SpriteBase>& item)
{
    scaleTo(item, swellScale, "easeOut");
    item->delayCall(swellSeconds, {item, [swollen = item.get()] { scaleTo(swollen, 1, "easeOutBack"); }});
}

void SlackerCapacityIncreaseDialog::open(Callback<> onClosed)
{
    openScreen<SlackerCapacityIncreaseDialog>("slackerCapacityIncreaseDialog", ScreenManager::SCREEN_LAYER_DIALOG,
        [onClosed](SlackerCapacityIncreaseDialog& dialog) { dialog.setup(onClosed); }, {.onFailed = onClosed});
}

void SlackerCapacityIncreaseDialog::setup(Callback<> onClosed)
{
    setupDialog("", onClosed, onClosed);
    onBackKey(method<&SlackerCapacityIncreaseDialog::onConfirmClick>(this));
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    _newCapacity = SlackerCapacityData::getSlackerCapacityForPopulation(player->population());
    requireLayoutItem<TextField>("currentSlackerNumText")->setText(concat({player->getNumSlackers(), "/"}));
    requireLayoutItem<TextField>("slackerCapacityText")
        ->setText(concat({SlackerCapacityData::getPreviousCapacity(player->population())}));
}

void SlackerCapacityIncreaseDialog::onInComplete()
{
    Dialog::onInComplete();
    delayCall(secondsBeforeIncrease, method<&SlackerCapacityIncreaseDialog::showNewCapacity>(this));
}

void SlackerCapacityIncreaseDialog::showNewCapacity()
{
    const auto capacity = requireLayoutItem<TextField>("slackerCapacityText");
    capacity->setText(concat({_newCapacity}));
    pulseOnce(capacity);
    playSparkle(*requireLayoutItem<SpriteBase>("sparkleContainer"), {.animation = "CollectSparkle", .place = {}});
}

} // namespace zezuvuro
