#include "zezuvuro/ui/hud/FloatingReward.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/NumberUtils.h"
#include "zezuvuro/ui/flow/rewardLooks.h"
#include "zezuvuro/ui/widget/AwardIcon.h"

namespace zezuvuro {

namespace {

constexpr Color white = 0xFFFFFF;

constexpr std::string_view colorKeys[] = {
    "", "coinTextColor", "zizazuviTextColor", "experienceTextColor", "guanoTextColor"};

} // namespace

void FloatingReward::setupFromLayout(const Value& itemDescriptor)
{
    for (const std::string_view key : colorKeys)
        _textColors[key] = LayoutUtil::getColorValue(itemDescriptor, key, white);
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

void FloatingReward::setup(RewardType type, std::string_view item, int amount)
{
    reset();
    const FlightLook look = flightLookOf(type, item);
    if (look.image.empty())
        _icon->show(type, item);
    else
        _icon->showImage(std::string(look.image));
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
