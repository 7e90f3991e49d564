#pragma once

#include "zezuvuro/ui/action/ScriptAction.h"

namespace zezuvuro {

/// Opens the screen of a layout on a layer, or for "shackScreen" the grow room. Completes when the screen is built.
class SwitchScreenAction : public ScriptAction {
public:
    explicit SwitchScreenAction(std::string targetScreenName = "", std::string layerName = "SCREEN_LAYER_GAME");

private:
    void begin() override;

    std::string _screenName;
    std::string _layerName;
};

/// Closes the current screen of a layer.
class ForceExitScreenAction : public InstantAction {
public:
    explicit ForceExitScreenAction(std::string layerName = "");

private:
    void perform() override;

    std::string _layerName;
};

} // namespace zezuvuro
