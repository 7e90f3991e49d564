#include "zezuvuro/data/static/TweakableData.h"

#include "corvex/Corvex.h"

namespace zezuvuro {

namespace {

std::vector<std::string> splitAtCommas(const std::string& text)
{
    std::vector<std::string> parts;
    std::size_t start = 0;
    for (std::size_t comma; (comma = text.find(',', start)) != std::string::npos; start = comma + 1)
        parts.push_back(text.substr(start, comma - start));
    parts.push_back(text.substr(start));
    return parts;
}

} // namespace

std::optional<std::string> TweakableDataOverrides::find(std::string_view name) const
{
    Value text = _texts[name];
    return text.isNothing() ? std::nullopt : std::optional(toText(text));
}

std::optional<std::string> TweakableDataOverrides::getAccountDeletionString(
    std::string_view name, std::string_view suffix) const
{
    return find(suffix.empty() ? std::string(name) : concat({name, "_", suffix}));
}

Value TweakableData::valueOf(std::string_view name)
{
    if (auto text = TweakableDataOverrides::instance()->find(name))
        return Value(*text);
    Ref<TweakableData> tweakable = findDefinition<TweakableData>(name);
    return tweakable ? tweakable->data() : Value();
}

bool TweakableData::hasTweakable(std::string_view name)
{
    return !valueOf(name).isAbsent();
}

int TweakableData::getTweakableAsInt(std::string_view name)
{
    return toInt(valueOf(name));
}

bool TweakableData::getTweakableAsBoolean(std::string_view name)
{
    if (auto text = TweakableDataOverrides::instance()->find(name))
        return !text->empty() && *text != "0" && *text != "false";
    return truthy(valueOf(name));
}

double TweakableData::getTweakableAsNumber(std::string_view name)
{
    const Value value = valueOf(name);
    return value.isAbsent() ? 0 : toNumber(value);
}

std::string TweakableData::getTweakableAsString(std::string_view name)
{
    return toText(valueOf(name));
}

int TweakableData::intOr(std::string_view name, int otherwise)
{
    return hasTweakable(name) ? getTweakableAsInt(name) : otherwise;
}

int TweakableData::intOrBeforeLoading(std::string_view name, int otherwise)
{
    return intOr(name, allDefinitions<TweakableData>().empty() ? otherwise : 0);
}

double TweakableData::numberOr(std::string_view name, double otherwise)
{
    return hasTweakable(name) ? getTweakableAsNumber(name) : otherwise;
}

bool TweakableData::flagOr(std::string_view name, bool otherwise)
{
    return hasTweakable(name) ? getTweakableAsBoolean(name) : otherwise;
}

std::string TweakableData::textOr(std::string_view name, std::string_view otherwise)
{
    return hasTweakable(name) ? getTweakableAsString(name) : std::string(otherwise);
}

std::string TweakableData::getRatingsUrl()
{
    return textOr(Corvex::platformProperties().platformName == "ios" ? "ratingsUrlIOS" : "ratingsUrl", "");
}

std::vector<std::string> TweakableData::getCollectionCardsOutputPriority()
{
    std::vector<std::string> items;
    readValue(valueOf("collectionCardsOutputPriority"), items);
    return items;
}

std::optional<std::vector<std::string>> TweakableData::getRedorovReservedNames()
{
    if (!hasTweakable("redorovReservedNames"))
        return {};
    return splitAtCommas(getTweakableAsString("redorovReservedNames"));
}

std::vector<int> TweakableData::getDeruvaDazeRefreshCost()
{
    std::vector<int> costs;
    for (const std::string& cost : splitAtCommas(textOr("deruvaDazeRefreshCost", "0")))
        costs.push_back(toInt(cost));
    return costs;
}

} // namespace zezuvuro
