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

} // namespace zezuvuro
