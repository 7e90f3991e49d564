#include "corvex/ui/layout/LayoutUtil.h"

#include "base/Error.h"
#include "base/Text.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Debugger.h"
#include "stage/Container.h"

#include <algorithm>
#include <cctype>
#include <charconv>

namespace corvex {

namespace {

/// The colours with a meaning, by which layouts and code call them. docs/look.md says where each is used.
constexpr std::pair<std::string_view, Color> namedColors[] = {
    {"ink", 0x5B3A46}, {"aside", 0x7A5542}, {"gain", 0x0A6110}, {"lacking", 0xB22F21}, {"prize", 0xFFE27A}};

LayoutKeyWatch* newestWatch = nullptr;

bool isOneOf(std::string_view text, std::initializer_list<std::string_view> valid)
{
    return std::ranges::count(valid, toLowerCase(text)) > 0;
}

} // namespace

LayoutKeyWatch::LayoutKeyWatch(const Value& descriptor)
    : _descriptor(descriptor), _outer(std::exchange(newestWatch, this))
{
}

LayoutKeyWatch::~LayoutKeyWatch()
{
    newestWatch = _outer;
}

void LayoutKeyWatch::noteRead(std::string_view key)
{
    if (Name name = Name::find(key); name && !std::ranges::count(_read, name))
        _read.push_back(name);
}

std::vector<std::string> LayoutKeyWatch::unreadKeys() const
{
    std::vector<std::string> unread;
    for (const auto& [key, value] : _descriptor.entries())
        if (!std::ranges::count(_read, key))
            unread.emplace_back(key.text());
    return unread;
}

Value LayoutUtil::getValue(const Value& descriptor, std::string_view key)
{
    if (newestWatch && newestWatch->_descriptor == descriptor)
        newestWatch->noteRead(key);
    return descriptor[key];
}

bool LayoutUtil::hasValue(const Value& descriptor, std::string_view key)
{
    return !getValue(descriptor, key).isAbsent();
}

std::int32_t LayoutUtil::getIntValue(const Value& descriptor, std::string_view key, std::int32_t otherwise)
{
    Value value = getValue(descriptor, key);
    return value.isAbsent() ? otherwise : toInt(value);
}

double LayoutUtil::getNumberValue(const Value& descriptor, std::string_view key, double otherwise)
{
    Value value = getValue(descriptor, key);
    return value.isAbsent() ? otherwise : toNumber(value);
}

std::string LayoutUtil::getStringValue(const Value& descriptor, std::string_view key, std::string_view otherwise)
{
    Value value = getValue(descriptor, key);
    return value.isAbsent() ? std::string(otherwise) : toText(value);
}

bool LayoutUtil::getBooleanValue(const Value& descriptor, std::string_view key, bool otherwise)
{
    Value value = getValue(descriptor, key);
    return value.isAbsent() ? otherwise : truthy(value);
}

Color LayoutUtil::getColorValue(const Value& descriptor, std::string_view key, Color otherwise)
{
    Value value = getValue(descriptor, key);
    if (value.isAbsent())
        return otherwise;
    if (!value.isText())
        throw Error("The colour \"", key, "\" has to be a text such as \"#FF8800\".");
    return readColor(value.text());
}

Color LayoutUtil::readColor(std::string_view text)
{
    for (const auto& [name, color] : namedColors)
        if (text == name)
            return color;
    if (!text.empty() && std::isalpha(static_cast<unsigned char>(text[0])))
        throw Error("There is no colour \"", text, "\".");
    // Any other first character is a marker.
    Color color = 0;
    if (!text.empty())
        std::from_chars(text.data() + 1, text.data() + text.size(), color, 16);
    return color;
}

Point LayoutUtil::readPoint(const Value& point)
{
    return {numberOr(point, "x", 0), numberOr(point, "y", 0)};
}

Point LayoutUtil::getPointValue(const Value& descriptor, std::string_view key)
{
    Value point = getValue(descriptor, key);
    return point.isAbsent() ? Point() : readPoint(point);
}

std::optional<Rectangle> LayoutUtil::getRectValue(
    const Value& descriptor, std::string_view key, std::optional<Rectangle> otherwise)
{
    Value value = getValue(descriptor, key);
    if (value.isAbsent())
        return otherwise;
    Rectangle rectangle{
        numberOr(value, "x", 0), numberOr(value, "y", 0), numberOr(value, "width", 0), numberOr(value, "height", 0)};
    if (rectangle.width <= 0 || rectangle.height <= 0) {
        const CorvexProperties& stage = Corvex::properties();
        rectangle.width = roundHalfUp(numberOr(value, "percentWidth", 0) / 100 * stage.stageWidth());
        rectangle.height = roundHalfUp(numberOr(value, "percentHeight", 0) / 100 * stage.stageHeight());
    }
    return rectangle;
}

Value LayoutUtil::getArrayValue(const Value& descriptor, std::string_view key, const Value& otherwise)
{
    Value value = getValue(descriptor, key);
    return value.isList() ? value : otherwise;
}

Value LayoutUtil::getDictionaryValue(const Value& descriptor, std::string_view key)
{
    Value dictionary = Value::record();
    for (const auto& [name, value] : getValue(descriptor, key).entries())
        dictionary.set(name, value);
    return dictionary;
}

bool LayoutUtil::isValidHorizontalAlignment(std::string_view text)
{
    return isOneOf(text, {ALIGN_LEFT, ALIGN_CENTER, ALIGN_RIGHT});
}

bool LayoutUtil::isValidVerticalAlignment(std::string_view text)
{
    return isOneOf(text, {ALIGN_TOP, ALIGN_CENTER, ALIGN_BOTTOM});
}

bool LayoutUtil::isValidDirection(std::string_view text)
{
    return isOneOf(text, {DIR_RIGHT, DIR_LEFT, DIR_UP, DIR_DOWN});
}

bool LayoutUtil::isValidTooltipMode(std::string_view text)
{
    return isOneOf(text, {TOOLTIP_MODE_STATIC, TOOLTIP_MODE_MOUSE});
}

Ref<DisplayObject> LayoutUtil::parseTargetString(std::string_view path, const Ref<DisplayObject>& start)
{
    Ref<DisplayObject> current = start;
    for (std::size_t begin = 0; begin <= path.size();) {
        std::size_t end = std::min(path.find('.', begin), path.size());
        std::string_view part = path.substr(begin, end - begin);
        begin = end + 1;
        if (part == "<this>")
            continue;
        if (part == "<parent>") {
            current = current ? Ref<DisplayObject>(current->parent()) : nullptr;
            continue;
        }
        Ref<Container> container = as<Container>(current);
        if (!container) {
            Debugger::logError("LayoutUtil", current ? className(*current) : "Nothing",
                " is not a container in targetString [", path, "]");
            return nullptr;
        }
        current = container->getChildByName(concat({"widget_", part}));
        if (!current) {
            Debugger::logError("LayoutUtil", "Child [", part, "] does not exist in targetString [", path, "]");
            return nullptr;
        }
    }
    return current;
}

} // namespace corvex
