#pragma once

#include "zezuvuro/ui/widget/figures/AbstractPuppetIcon.h"

namespace zezuvuro {

struct DecorationData;
struct GachaChestData;
struct GizmoData;

/// A chest in one of its states. Layout "gachaChestIcon".
class GachaChestIcon : public AbstractPuppetIcon {
public:
    static constexpr double FRAMERATE = 24;

    void init() override;
    /// The state is "CLOSED", "ATTRACT", "OPENED" or "OPENING".
    void setGachaChestData(const GachaChestData& chest, std::string_view state);
};

/// Layout "decorationIcon".
class DecorationIcon : public AbstractPuppetIcon {
public:
    static constexpr std::string_view PUPPET_DATA_NAME = "decorations";

    /// Plays the id with "_icon" behind it if the puppet has that animation, else the id.
    void setDecoration(std::string_view decorationId);

protected:
    void fitPuppet() override;
};

/// Layout "gizmoIcon", or "gizmoTypeIcon" with the child "typeIcon": a badge for how the gizmo runs.
class GizmoIcon : public AbstractPuppetIcon {
public:
    void setGizmo(const GizmoData& gizmo);

protected:
    void fitPuppet() override;
};

/// A decoration or gizmo that does what it does on the map. Layout "mapItemStage" has one, as large as its art allows.
class MapItemFigure : public AbstractPuppetIcon {
public:
    void show(const DecorationData& decoration);
    void show(const GizmoData& gizmo);

protected:
    void fitPuppet() override;
};

// New icons for definitions. They stand here because definitions know no widgets.
Ref<GachaChestIcon> getIcon(const GachaChestData& chest, std::string_view state = "CLOSED");
Ref<DecorationIcon> getIcon(const DecorationData& decoration);
enum class TypeBadge { shown, hidden };
Ref<GizmoIcon> getIcon(const GizmoData& gizmo, TypeBadge badge = TypeBadge::shown);

} // namespace zezuvuro
