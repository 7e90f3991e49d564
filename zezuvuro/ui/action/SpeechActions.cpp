#include "zezuvuro/ui/action/SpeechActions.h"

#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Localization.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/data/serialization/isometric/ZeIsometricTileInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/dialog/story/CharacterOverlay.h"
#include "zezuvuro/ui/screen/homeScreen/HomeScreen.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/character/TutorialCharacterTile.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

namespace {

std::string textOf(const std::string& id)
{
    return id.empty() ? "" : Localization::translate(id);
}

Ref<HomeScreenIsometricGrid> homeGrid()
{
    if (const Ref<HomeScreen> home = HomeScreen::current())
        return home->grid();
    throw Error("The home map is not open.");
}

Ref<TutorialCharacterTile> tileOf(const Ref<IsometricTileInfo>& record)
{
    for (const Ref<ZeIsometricTile>& tile : homeGrid()->tiles())
        if (const auto guide = as<TutorialCharacterTile>(tile); guide && guide->tileInfo() == record)
            return guide;
    throw Error("The guide is not on the map.");
}

/// Moves the record to the first free one of the positions, or else to the last. Returns whether the guide faces the
/// other way there.
bool moveToBestPosition(ZeIsometricTileInfo& record, const Value& positions)
{
    const auto isFree = [&](int row, int column) { return !homeGrid()->checkTileOnGrid(row, column, 1, 1); };
    const Value best = record.findBestPosition(positions, isFree);
    record.setRow(intOrThrow(best, "x"));
    record.setColumn(intOrThrow(best, "y"));
    return truthy(best["flipped"]);
}

} // namespace

// The overlay

CharacterOverlayAction::CharacterOverlayAction(std::string character, const std::string& dialogId,
    std::string animation, double fontSize, std::string layoutType, const Value& more)
    : _character(std::move(character))
    , _dialog(textOf(dialogId))
    , _animation(std::move(animation))
    , _fontSize(fontSize)
    , _layoutType(layoutType.empty() ? "characterOverlay" : std::move(layoutType))
    , _about(textOr(more, "about", ""))
    , _answer(textOf(textOr(more, "answer", "")))
{
    saves("character", _character);
    saves("dialog", _dialog);
    saves("animation", _animation);
    saves("fontSize", _fontSize);
    saves("layoutType", _layoutType);
    saves("about", _about);
    saves("answer", _answer);
}

Ref<DisplayObject> CharacterOverlayAction::subject() const
{
    if (_about.empty())
        return nullptr;
    const Ref<HomeScreen> home = HomeScreen::current();
    const Ref<ZeIsometricTile> tile = home ? home->grid()->getTileByKey(_about) : nullptr;
    return tile ? Ref<DisplayObject>(tile->button()) : find(_about);
}

void CharacterOverlayAction::begin()
{
    const auto onFailed = [this] {
        if (running()) // Else a pause has dismissed it while it loaded.
            complete();
    };
    _overlay = CharacterOverlay::open({.dialog = _dialog,
        .puppetFile = _character,
        .animation = _animation,
        .fontSize = _fontSize,
        .answer = _answer,
        .subject = subject(),
        .onContinue = method<&CharacterOverlayAction::onContinue>(this),
        .onFailed = {this, onFailed},
        .layout = _layoutType});
}

void CharacterOverlayAction::pause()
{
    ScriptAction::pause();
    _overlay.dismiss();
}

void CharacterOverlayActionReward::onContinue()
{
    const Ref<PlayerInfo> player = CoreEngine::playerInfo();
    const bool hasChain = player->lastDailyRewardReceivedTime() > 0;
    player->checkDailyRewards({.isTutorialTriggered = !hasChain, .showImmediately = true});
    complete();
}

// The guide on the map

CharacterTileAction::CharacterTileAction(const Value& parameters)
{
    saves("action", _action);
    saves("key", _key);
    saves("positions", _positions);
    saves("animation", _animation);
    saves("speechBubbleArgs", _speechBubbleArgs);
    saves("visibility", _visibility);
    ScriptAction::deserialize(parameters);
}

void CharacterTileAction::perform()
{
    const auto guide = [this] { return tileOf(require<IsometricTileInfo>(_key)); };
    if (_action == "create")
        return create();
    if (_action == "remove")
        return homeGrid()->removeTile(require<IsometricTileInfo>(_key));
    if (_action == "setVisibility")
        return guide()->setVisibility(_visibility);

    if (_action == "move")
        move();
    else if (_action == "setAnimation")
        guide()->puppet()->restart(_animation);
    else if (_action == "setDialog")
        guide()->setupDialog(_speechBubbleArgs);
    else
        return;
    guide()->setVisibility(true);
}

void CharacterTileAction::create()
{
    const auto record = as<ZeIsometricTileInfo>(TutorialCharacterTile::makeRecord(_key, _animation, _speechBubbleArgs));
    const bool isFlipped = moveToBestPosition(*record, _positions) && _positions.size() > 1;
    homeGrid()->addTile(record);
    leaveInScope(_key, record);
    if (isFlipped)
        tileOf(record)->flip();
}

void CharacterTileAction::move()
{
    const auto record = require<ZeIsometricTileInfo>(_key);
    const bool isFlipped = moveToBestPosition(*record, _positions);
    homeGrid()->refreshTiles();
    if (isFlipped)
        tileOf(record)->flip();
}

// The free bubble

OffscreenSpeechBubbleAction::OffscreenSpeechBubbleAction(
    const std::string& dialogId, std::string name, const Value& position, std::string size)
    : _dialog(textOf(dialogId)), _name(std::move(name)), _size(std::move(size))
{
    readValue(position, _position);
    if (_position.point) // Only the x can be aligned.
        _position.point->y = numberOr(position, "y", 0);
    saves("name", _name);
    saves("dialog", _dialog);
    saves("position", _position);
    saves("size", _size);
}

void OffscreenSpeechBubbleAction::begin()
{
    if (const Ref<SpriteBase> bubble = find<SpriteBase>(_name))
        return show(bubble);
    buildWhenLoaded("dialogSpeechBubble" + _size, [this](const Ref<SpriteBase>& bubble) {
        leaveInScope(_name, bubble);
        show(bubble);
    });
}

void OffscreenSpeechBubbleAction::show(const Ref<SpriteBase>& bubble)
{
    bubble->requireLayoutItem<TextField>("dialogLabel")->setTextString(_dialog);
    _position.moveThere(*bubble);
    requireCurrentScreen(SCREEN_LAYER_EFFECTS)->addChild(bubble);
    complete();
}

} // namespace zezuvuro
