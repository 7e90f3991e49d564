#pragma once

#include "zezuvuro/ui/action/ScriptAction.h"

namespace zezuvuro {

// A series of pictures is named by its first frame, such as "Smoke0001".

/// Plays a series of pictures on a layer's screen, until `name` is removed from the scope.
class AnimationAction : public ScriptAction {
public:
    explicit AnimationAction(std::string animationTexturePrefix = "", ScreenPosition position = {},
        std::string layerName = "SCREEN_LAYER_GAME", std::string name = "");

private:
    void begin() override;
    void place();

    std::string _animationTexturePrefix;
    ScreenPosition _position;
    std::string _layerName;
    std::string _name;
};

/// Plays one in an AnimationDialog, and waits until the player continues.
class AnimationDialogAction : public ScriptAction {
public:
    explicit AnimationDialogAction(std::string animationTexturePrefix = "");

private:
    void begin() override;

    std::string _animationTexturePrefix;
};

} // namespace zezuvuro
