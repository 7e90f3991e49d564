#include "zezuvuro/ui/screen/homeScreen/isometric/character/TutorialCharacterTile.h"

#include "corvex/data/LayoutData.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/data/serialization/isometric/ZeIsometricTileInfo.h"
#include "zezuvuro/ui/widget/PuppetView.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"

namespace zezuvuro {

namespace {

/// The keys of a guide's layout for its place on the map.
Value placementKeysOf(const Value& item)
{
    return Value::record(
        {{"key", LayoutUtil::getStringValue(item, "key")}, {"rowWidth", LayoutUtil::getIntValue(item, "rowWidth", 1)},
            {"columnWidth", LayoutUtil::getIntValue(item, "columnWidth", 1)}});
}

} // namespace

Ref<IsometricTileInfo> TutorialCharacterTile::makeRecord(
    const std::string& layout, std::string_view animation, const Value& speechBubbleArgs)
{
    Value data = placementKeysOf(LayoutData::getLayoutData(layout)->rawData());
    data.set("layout", layout);
    data.set("animation", animation);
    data.set("speechBubbleArgs", speechBubbleArgs);
    const std::string key = toText(data["key"]);
    const auto record = make<ZeIsometricTileInfo>();
    record->setStaticData(make<IsometricTileData>(key, data));
    record->setup(key, 0, 0);
    return record;
}

void TutorialCharacterTile::setupFromLayout(const Value& itemDescriptor)
{
    const auto whole = [&](std::string_view key) { return LayoutUtil::getIntValue(itemDescriptor, key); };
    const Value placement = placementKeysOf(itemDescriptor);
    _isoBounds = {0, 0, toNumber(placement["rowWidth"]), toNumber(placement["columnWidth"])};
    _puppetData = LayoutUtil::getStringValue(itemDescriptor, "puppetData");
    _puppetOffset = {double(whole("puppetXOffset")), double(whole("puppetYOffset"))};
    _flippedXOffset = whole("flippedXOffset");
    _speechBubblePadding = whole("speechBubblePadding");
    CharacterTile::setupFromLayout(itemDescriptor);
}

void TutorialCharacterTile::init()
{
    _speechBubble = requireLayoutItem<SpeechBubble>("speechBubble");
    _puppet = make<PuppetView>(_puppetData, "", PuppetView::Parts::asNeeded);
    _puppet->setPosition(_puppetOffset);
    _puppet->setScale(_characterScale);
    _drawsFarAway = true; // The bubble can be of any size.
    CharacterTile::init();
    _figure->addChild(_puppet);
}

void TutorialCharacterTile::setupPuppet()
{
    _puppet->restart(toText(_tileData->data()["animation"]));
    setupDialog(_tileData->data()["speechBubbleArgs"]);
}

void TutorialCharacterTile::setupDialog(const Value& data)
{
    if (!data.isRecord())
        return;
    if (!LayoutUtil::getBooleanValue(data, "visible", true))
        return _speechBubble->hide({this, [this] { _speechBubble->setVisible(false); }});

    const auto number = [&](std::string_view key, double otherwise) {
        return LayoutUtil::getNumberValue(data, key, otherwise);
    };
    const double width = number("width", 300), height = number("height", 200);
    const int margins = _speechBubble->shadowThickness + 2 * _speechBubblePadding;
    _speechBubble->show({},
        Value::record({{"x", number("x", 0)}, {"y", number("y", 0)}, {"width", width}, {"height", height},
            {"invertTail", truthy(data["invertTail"])}, {"tailXPosition", number("tailXPosition", 40)},
            {"locId", toText(data["text"])}, {"fontSize", number("fontSize", 45)}, {"autoScale", true},
            {"textX", _speechBubblePadding}, {"textY", _speechBubblePadding}, {"textWidth", width - margins},
            {"textHeight", height - margins}}));
}

void TutorialCharacterTile::setVisibility(bool isVisible)
{
    setVisible(isVisible);
    if (!isVisible)
        setupDialog(Value::record({{"visible", false}}));
}

void TutorialCharacterTile::flip()
{
    _puppet->setScaleX(-_characterScale);
    _puppet->setX(_flippedXOffset + _puppetOffset.x);
}

} // namespace zezuvuro
