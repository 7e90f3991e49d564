#include "zezuvuro/ui/hud/FloatingReward.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Debugger.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr Color white = 0xFFFFFF;

struct Look {
    std::string_view type;
    std::string_view textId = "FLOATING_TEXT_ITEM";
    std::string_view colorKey = {}; // White without one.
    std::string_view image = {};    // Without one, the flight's icon names the image,
    bool isFigure = false;          // or the definition whose figure is shown.
};

constexpr Look looks[] = {
    {"coins", "FLOATING_TEXT_COINS", "coinTextColor", "mark_coin"},
    {"zizazuvi", "FLOATING_TEXT_ZIZAZUVI", "zizazuviTextColor", "mark_gem"},
    {"experience", "FLOATING_TEXT_EXPERIENCE", "experienceTextColor", "mark_xp"},
    {"guano", "FLOATING_TEXT_GUANO", "guanoTextColor", "mark_guano"},
    {.type = "mysterySeed", .textId = "FLOATING_TEXT_MYSTERY_SEED", .image = "mystery_seed"},
    {"stash", "FLOATING_TEXT_STASH"},
    {"storage", "FLOATING_TEXT_STORAGE"},
    {.type = "mysteryBox", .textId = "FLOATING_TEXT_MYSTERY_BOX", .isFigure = true},
    {.type = "gachaChest", .textId = "FLOATING_TEXT_GACHA_CHEST", .isFigure = true},
    {.type = "card", .textId = "FLOATING_TEXT_CARD", .isFigure = true},
    {.type = "slacker", .isFigure = true},
    {.type = "decoration", .isFigure = true},
    {.type = "gizmo", .isFigure = true},
};

Look lookOf(std::string_view type)
{
    const Look* look = std::ranges::find(looks, type, &Look::type);
    return look == std::end(looks) ? Look{type} : *look;
}

} // namespace

void FloatingReward::setupFromLayout(const Value& itemDescriptor)
{
    for (const Look& look : looks)
        _textColors[look.colorKey] = LayoutUtil::getColorValue(itemDescriptor, look.colorKey, white);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void FloatingReward::init()
{
    SpriteBase::init();
    _burst = requireLayoutItem<SpriteBase>("burst");
    _body = requireLayoutItem<SpriteBase>("body");
    _icon = _body->requireLayoutItem<AwardIcon>("icon");
    _text = _body->findLayoutItem<TextField>("messageText");
}

void FloatingReward::reset()
{
    setTransformationMatrix({});
    setAlpha(1);
    setVisible(true);
    setTouchable(false);
}

void FloatingReward::setup(std::string_view type, int amount, const std::string& icon)
{
    reset();
    const Look look = lookOf(type);
    if (look.isFigure) {
        _icon->show(type, icon);
    } else if (const std::string image = look.image.empty() ? icon : std::string(look.image); !image.empty()) {
        _icon->showImage(image);
    } else {
        _icon->clear();
        Debugger::log(this, "Floating Reward Type:", type, " was setup without an icon string");
    }
    if (_text) {
        _text->setTextId(look.textId, Value::record({{"amount", NumberUtils::formatNumber(amount)}}));
        _text->setColor(_textColors.at(look.colorKey));
    }
    playBurst();
}

void FloatingReward::playBurst()
{
    _body->setScale(0.4);
    _popping.play(_body, {{0.25, "easeOutBack", {.scale = 1}}});
    _burst->setScale(0.3);
    _burst->setAlpha(1);
    _bursting.play(_burst, {{0.4, "easeOut", {.scale = 1, .alpha = 0}}});
}

} // namespace zezuvuro
