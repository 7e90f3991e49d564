#pragma once

#include "zezuvuro/ui/action/ScriptAction.h"

namespace zezuvuro {

/// Lets the named object pulse until the tutorial ends or a later step stops it, as one with `highlight` false does.
class HighlightAction : public InstantAction {
public:
    explicit HighlightAction(
        std::string name = "", bool highlight = true, bool glowOnly = true, bool scaleOnly = false);

private:
    void perform() override;

    std::string _name;
    bool _highlight;
    bool _glowOnly;
    bool _scaleOnly;
};

/// Stops the pulse that was started under this name, if there is one.
class RemoveHighlightAction : public InstantAction {
public:
    explicit RemoveHighlightAction(std::string name = "");

private:
    void perform() override;

    std::string _name;
};

/// Turns the open card collection to a gizmo's card, for "" to the first that can be unlocked, and lets its icon glow.
/// The card is then "focusGizmoCard" in the scope.
class FocusCollectionElementAction : public InstantAction {
public:
    explicit FocusCollectionElementAction(std::string name = "", bool highlight = true);

private:
    void perform() override;

    std::string _name;
    bool _highlight;
};

/// Takes that name away again. The glow goes on.
class ClearFocusCollectionElementAction : public InstantAction {
    void perform() override;
};

} // namespace zezuvuro
