#include "zezuvuro/ui/screen/karmaScreen/TrophyShelf.h"

#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/ui/flow/KitScreen.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

namespace {

constexpr double REVEAL_DELAY_SECONDS = 0.8;
constexpr double SPOTLIGHT_SECONDS = 1.6;
constexpr Motion::Step fadeOut{0.8, "easeIn", {.alpha = 0}};

} // namespace

void KarmaTrophy::init()
{
    SpriteBase::init();
    if (getLayoutItem("gleamButton"))
        onTap(*this, "gleamButton", method<&KarmaTrophy::gleam>(this));
    setCount(0);
}

void KarmaTrophy::setCount(int count)
{
    _count = count;
    requireLayoutItem<TextField>("count")->setText(numberToText(count));
    requireLayoutItem<DisplayObject>("cup.inactive")->setVisible(count <= 0);
    requireLayoutItem<DisplayObject>("cup.active")->setVisible(count > 0);
}

void KarmaTrophy::reveal(int count)
{
    setCount(count);
    const auto light = requireLayoutItem<SpriteBase>("light");
    light->setAlpha(1);
    _lighting.play(light, {Motion::wait(SPOTLIGHT_SECONDS), fadeOut});
    _growing.play(requireLayoutItem<SpriteBase>("cup"),
        {{0.25, "easeOut", {.scale = count == 1 ? 1.075 : 1}}, {0.4, "easeInOut", {.scale = 1}}},
        method<&KarmaTrophy::gleam>(this));

    const auto sparkle = requireLayoutItem<PuppetView>("sparkle");
    sparkle->load("sharedEffects", PuppetView::Parts::asNeeded);
    sparkle->setVisible(true);
    sparkle->playOnce("CollectSparkle", {this, [view = sparkle.get()] { view->setVisible(false); }});
}

void KarmaTrophy::gleam()
{
    if (_count > 0 && getLayoutItem("gleamButton") && !_gleaming.isPlaying())
        _gleaming.play(requireLayoutItem<SpriteBase>("cup.gleam"),
            {{0.25, "easeOutBack", {.scale = 1, .alpha = 1}}, {0.5, "easeIn", {.scale = 0.6, .alpha = 0}}});
}

void TrophyShelf::fill(const Counts& counts)
{
    for (const auto& [tier, count] : counts)
        if (const auto trophy = findLayoutItem<KarmaTrophy>(tier + "Trophy"))
            trophy->setCount(count);
}

void TrophyShelf::revealNew(const Counts& counts)
{
    for (const auto& [tier, count] : counts) {
        const auto trophy = findLayoutItem<KarmaTrophy>(tier + "Trophy");
        if (!trophy || trophy->count() == count)
            continue;
        const auto shadow = requireLayoutItem<SpriteBase>("shadowOverlay");
        shadow->setAlpha(0.5);
        _dimming.play(shadow, {Motion::wait(REVEAL_DELAY_SECONDS + SPOTLIGHT_SECONDS), fadeOut});
        delayCall(REVEAL_DELAY_SECONDS, {this, [trophy, newCount = count] { trophy->reveal(newCount); }});
    }
}

} // namespace zezuvuro
