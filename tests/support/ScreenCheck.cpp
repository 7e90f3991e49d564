#include "tests/support/ScreenCheck.h"

#include "base/Convert.h"
#include "corvex/ui/dialog/DialogBase.h"
#include "corvex/ui/isometric/IsometricGrid.h"
#include "corvex/ui/widget/ButtonBase.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "stage/Stage.h"
#include "stage/text/Label.h"
#include "tests/support/GameContent.h"

#include <algorithm>

using namespace corvex;

namespace {

constexpr std::string_view layoutIdPrefix = "widget_";
constexpr int looksInDoubt = 2;
constexpr double overshoot = 20; ///< Of a button in a dialog that pops open.

bool isWordCharacter(char c)
{
    return std::isalnum(static_cast<unsigned char>(c)) || c == '_';
}

/// "UPGRADE_TITLE", "giggle_mint", or a word in capitals that is none of the game's texts.
bool looksLikeTextId(const std::string& text)
{
    if (text.size() < 3 || !std::ranges::all_of(text, isWordCharacter))
        return false;
    if (text.find('_') != text.npos)
        return true;
    if (text.size() == 3) // The code of a currency.
        return false;
    if (!std::ranges::all_of(text, [](char c) { return c >= 'A' && c <= 'Z'; }))
        return false;
    const Value texts = zezuvuro::GameContent::read().settings["localization"]["localization"]["dictionary"];
    for (const auto& [id, translated] : texts.entries())
        if (translated == Value(text))
            return false;
    return true;
}

bool hasUnfilledInsert(const std::string& text)
{
    const std::size_t open = text.find('{'), close = text.find('}', open);
    return close != text.npos && close > open + 1
        && std::all_of(text.data() + open + 1, text.data() + close, isWordCharacter);
}

bool isOfTheCheats(const DisplayObject& object)
{
    return layoutPathOf(object).find("cheat") != std::string::npos;
}

/// Tiles grow and shrink with the map.
bool mayBeSmall(const DisplayObject& button)
{
    for (Ref<Container> parent = button.parent(); parent; parent = parent->parent())
        if (as<IsometricGrid>(parent))
            return true;
    return false;
}

bool takesTouches(const DisplayObject& object)
{
    return object.touchable() && (!object.parent() || takesTouches(*object.parent()));
}

} // namespace

void forEachShown(const Ref<DisplayObject>& root, const std::function<void(const Ref<DisplayObject>&)>& visit)
{
    if (!root->visible() || root->alpha() <= 0)
        return;
    visit(root);
    if (const auto container = as<Container>(root))
        for (int i = 0; i < container->numChildren(); ++i)
            forEachShown(container->getChildAt(i), visit);
}

std::string layoutPathOf(const DisplayObject& object)
{
    std::string path = object.parent() ? layoutPathOf(*object.parent()) : "";
    if (const std::string& name = object.name(); name.starts_with(layoutIdPrefix))
        path += (path.empty() ? "" : "/") + name.substr(layoutIdPrefix.size());
    return path;
}

/// Of a text field, or of a label such as buttons have.
struct ScreenCheck::Text {
    const DisplayObject& field;
    const std::string& text;
    const TextLayout& layout;
    double fontSize;
    Rectangle letters;
};

std::vector<std::string> ScreenCheck::findFaults(const Ref<DisplayObject>& root)
{
    const std::vector<SmallButton> smallBefore = std::exchange(_smallButtons, {});
    forEachShown(root, [&](const Ref<DisplayObject>& object) {
        if (const auto field = as<TextField>(object))
            checkText({*field, field->text(), field->textLayout(), field->fontSize(), field->textBounds()});
        else if (const auto label = as<Label>(object))
            checkText({*label, label->text(), label->textLayout(), label->format().size, label->textBounds()});
        else if (const auto button = as<ButtonBase>(object))
            checkButton(button, smallBefore);
    });
    return std::exchange(_found, {});
}

bool ScreenCheck::isInDoubt() const
{
    return std::ranges::count(_smallButtons, looksInDoubt, &SmallButton::looks) > 0;
}

void ScreenCheck::checkText(const Text& shown)
{
    const auto& [field, text, layout, fontSize, letters] = shown;
    if (text.empty())
        return;
    const std::string quoted = concat({"\"", text, "\" "});
    if (looksLikeTextId(text) && field.name() != "widget_farmName") // A farm may be named in capitals.
        report(field, quoted + "is an id without a text");
    if (hasUnfilledInsert(text))
        report(field, quoted + "has an unfilled insert");
    if (std::ranges::count(layout.letters, U'?', &TextLayout::Letter::character) > std::ranges::count(text, '?'))
        report(field, quoted + "has a letter that the font lacks");
    if (layout.size < minTextSize && layout.size < fontSize)
        report(field, concat({quoted, "had to shrink to ", layout.size, " points"}));
    const Rectangle box = field.getBounds(&field);
    if (!layout.fits && (letters.height > box.height + 1 || letters.width > box.width + 1))
        report(field, quoted + "runs out of its field");
}

void ScreenCheck::checkButton(const Ref<ButtonBase>& button, const std::vector<SmallButton>& smallBefore)
{
    if (button->isMouseDown() || !takesTouches(*button))
        return;
    const Ref<DisplayObject> touched = button->hitbox() ? button->hitbox() : Ref<DisplayObject>(button);
    const Rectangle area = touched->getBounds(button->stage());
    const Rectangle screen{0, 0, double(button->stage()->stageWidth()), double(button->stage()->stageHeight())};
    const Rectangle reach{-overshoot, -overshoot, screen.width + 2 * overshoot, screen.height + 2 * overshoot};
    const bool fillsScreen = area.width >= screen.width; // To be tapped anywhere.
    if (as<DialogBase>(button->parent()) && !fillsScreen && !reach.contains(area))
        report(*button, "is not wholly on the screen");
    if (!area.intersects(screen)) // What lies beside the screen stands still, even half grown.
        return;
    const double side = std::min(area.width, area.height);
    if (side <= 0 || side > minTouchSide - 0.5 || mayBeSmall(*button))
        return;
    _smallButtons.push_back({button, area});
    for (const SmallButton& before : smallBefore)
        if (before.button.lock() == button && before.area.width == area.width && before.area.height == area.height
            && (_smallButtons.back().looks = before.looks + 1) > looksInDoubt)
            report(*button, concat({"takes touches on ", toInt32(area.width), " x ", toInt32(area.height), " only"}));
}

void ScreenCheck::report(const DisplayObject& object, const std::string& fault)
{
    if (isOfTheCheats(object)) // They are not for players.
        return;
    if (std::string line = concat({layoutPathOf(object), ": ", fault}); _reported.insert(line).second)
        _found.push_back(std::move(line));
}
