#include "zezuvuro/ui/screen/growOpScreen/tending/TendingTool.h"

#include "base/Convert.h"
#include "base/Text.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/SpriteBase.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "corvex/utils/TimeUtils.h"
#include "stage/Image.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/social/SocialActionInfo.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/rules/sowing.h"

namespace zezuvuro {

namespace {

constexpr std::pair<ToolId, std::string_view> PICTURES[] = {{TOOL_WATER, "water"}, {TOOL_GUANO, "guano"},
    {TOOL_HARVEST, "harvest"}, {TOOL_SPIDER_MITE, "spiderMite"}, {TOOL_HELP, "help"},
    {TOOL_HELP_DISABLED, "disabledHelp"}, {TOOL_MYSTERY_SEED, "mysterySeed"}};

/// An empty text hides the badge.
void showBadge(SpriteBase& parent, std::string_view id, const std::string& text)
{
    const auto badge = parent.requireLayoutItem<SpriteBase>(id);
    badge->setVisible(!text.empty());
    if (const auto label = badge->requireLayoutItem<TextField>("label"); label->text() != text)
        label->setTextString(text);
}

} // namespace

std::string TendingTool::shortenCount(int count)
{
    if (count < 1000 || !Localization::doesKeyExist("ABBREVIATION_THOUSAND"))
        return concat({count});
    const std::string thousand = Localization::translate("ABBREVIATION_THOUSAND");
    if (count >= 10000)
        return concat({"10", thousand, "+"});
    const int tenths = count / 100 % 10;
    return concat({count / 1000, tenths == 0 ? "" : concat({NumberUtils::decimalSeparator(), tenths}), thousand});
}

void TendingTool::setupFromLayout(const Value& itemDescriptor)
{
    _activeAsset = LayoutUtil::getStringValue(itemDescriptor, "activeAsset");
    _inactiveAsset = LayoutUtil::getStringValue(itemDescriptor, "inactiveAsset");
    ButtonBase::setupFromLayout(itemDescriptor);
}

void TendingTool::init()
{
    ButtonBase::init();
    _toolIcon = requireLayoutItem<SpriteBase>("toolIcon");
    listen(triggered, method<&TendingTool::onClick>(this));
    setVisible(false);
}

void TendingTool::setTool(ToolId tool, int neededGuano)
{
    _neededGuano = neededGuano;
    const bool hasChanged = std::exchange(_tool, tool) != tool;
    if (tool == TOOL_NONE)
        return;
    if (hasChanged) {
        showPicture();
        if (_isShowing)
            show();
        if (tool == TOOL_SPIDER_MITE && CoreEngine::isVisiting())
            bubble(SPIDER_MITE_APPEARED);
    }
    updateBadges();
}

void TendingTool::showPicture()
{
    const ToolId shown = _tool == TOOL_ACCEPT_HELP ? TOOL_HELP : _tool;
    for (const auto& [tool, id] : PICTURES)
        _toolIcon->requireLayoutItem<SpriteBase>(id)->setVisible(tool == shown);
    // Guano is an offer and no need, so its bubble does not call.
    setUpAsset(_tool == TOOL_HELP_DISABLED || _tool == TOOL_GUANO ? _inactiveAsset : _activeAsset);
}

Ref<Texture> TendingTool::picture() const
{
    for (const auto& [tool, id] : PICTURES)
        if (const auto shown = _toolIcon->requireLayoutItem<SpriteBase>(id); shown->visible() && shown->image())
            return shown->image()->texture();
    return nullptr;
}

std::string TendingTool::badgeText() const
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const Ref<SocialActionInfo> actions = player->socialActions();
    if (_tool == TOOL_GUANO)
        return shortenCount(player->guano()) + (player->guano() < _neededGuano ? concat({"/", _neededGuano}) : "");
    if (_tool == TOOL_HELP)
        return concat({TweakableData::getMaxFriendActions() - actions->friendHelpActions()});
    if (_tool == TOOL_HELP_DISABLED && actions->hasFriendHelpActions())
        return TimeUtils::countdownText(actions->friendActionsResetTime());
    return "";
}

void TendingTool::updateBadges()
{
    showBadge(*_toolIcon, "notificationIcon", badgeText());
    if (_tool != TOOL_MYSTERY_SEED)
        return;
    const auto seed = _toolIcon->requireLayoutItem<SpriteBase>("mysterySeed");
    const int price = mysterySeedPrice();
    const int stock = CoreEngine::playerInfo()->mysterySeedCount();
    seed->requireLayoutItem<SpriteBase>("freeIcon")->setVisible(price == 0);
    showBadge(*seed, "countIcon", price > 0 && stock > 0 ? shortenCount(stock) : "");
    showBadge(*seed, "zizazuviIcon", price > 0 && stock == 0 ? concat({price}) : "");
}

void TendingTool::show()
{
    _isShowing = true;
    setVisible(true);
    setTouchable(true);
    setAlpha(isTutorialFlagSet(TUTORIAL_FLAG_TOOL_GUIDE_VISIBLE) ? 0 : 1);
    _toolIcon->setVisible(true);
    setScale(0);
    _pop.play(this, {{0.5, "easeOutBack", {.scale = 1}}});
}

void TendingTool::hide(bool hideIcon)
{
    _isShowing = false;
    setTouchable(false);
    _toolIcon->setVisible(!hideIcon);
    _pop.play(this, {{0.25, "easeInBack", {.scale = 0}}}, {this, [this] { setVisible(false); }});
}

void TendingTool::onClick()
{
    if (_tool == TOOL_HELP_DISABLED)
        bubble(DISABLED_WATERING_CAN_DRAG_STARTED);
    else if (_tool != TOOL_NONE && _currentTouch)
        dispatch(TENDING_TOOL_DRAG_START, Value::record({{"touch", _currentTouch}, {"tool", static_cast<int>(_tool)}}));
}

} // namespace zezuvuro
