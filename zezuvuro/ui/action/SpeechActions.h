#pragma once

#include "zezuvuro/ui/action/ScriptAction.h"
#include "zezuvuro/ui/flow/openScreen.h"

namespace zezuvuro {

/// A character says a text in a CharacterOverlay, and the script waits until the player continues. `character` is a
/// puppet's file. The overlay makes way while tutorials are paused.
///
/// `more` may have "about", the tile of the home map or the object in the scope that stays lit meanwhile, and "answer",
/// the text id of the button.
class CharacterOverlayAction : public ScriptAction {
public:
    explicit CharacterOverlayAction(std::string character = "", const std::string& dialogId = "",
        std::string animation = "", double fontSize = 35, std::string layoutType = "",
        const Value& more = Value::record());

    void pause() override;

protected:
    virtual void onContinue() { complete(); }

private:
    void begin() override;
    void resume() override { begin(); }
    void end() override { _overlay.dismiss(); }
    Ref<DisplayObject> subject() const;

    std::string _character;
    std::string _dialog;
    std::string _animation;
    double _fontSize;
    std::string _layoutType;
    std::string _about;
    std::string _answer;
    ScreenHandle _overlay;
};

/// The same; afterwards the daily rewards start, or a chain that is running goes on.
class CharacterOverlayActionReward : public CharacterOverlayAction {
public:
    using CharacterOverlayAction::CharacterOverlayAction;

private:
    void onContinue() override;
};

/// Directs a TutorialCharacterTile on the home map. Its record has "key" (the tile's layout) and an "action":
///
///     "create"         with "positions", "animation", "speechBubbleArgs"
///     "move"           with "positions": {"x", "y", "flipped"}, of which the first free one is taken
///     "setAnimation"   with "animation"
///     "setDialog"      with "speechBubbleArgs"
///     "setVisibility"  with "visibility"
///     "remove"
class CharacterTileAction : public InstantAction {
public:
    explicit CharacterTileAction(const Value& parameters = nullptr);

private:
    void perform() override;
    void create();
    void move();

    std::string _action;
    std::string _key;
    Value _positions = nullptr;
    std::string _animation;
    Value _speechBubbleArgs = nullptr;
    bool _visibility = true;
};

/// Shows a text in a bubble above everything, until `name` is removed from the scope. A bubble that has the name
/// already is used again. Layout "dialogSpeechBubble" and the size, with the item "dialogLabel".
class OffscreenSpeechBubbleAction : public ScriptAction {
public:
    explicit OffscreenSpeechBubbleAction(const std::string& dialogId = "", std::string name = "",
        const Value& position = nullptr, std::string size = "Medium");

private:
    void begin() override;
    void show(const Ref<SpriteBase>& bubble);

    std::string _dialog;
    std::string _name;
    ScreenPosition _position;
    std::string _size;
};

} // namespace zezuvuro
