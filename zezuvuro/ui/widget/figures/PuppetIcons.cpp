/*
 * Picks the puppet file and animation for chests, decorations and gizmos, and leaves loading and
 * fitting to the base class. The fitPuppet() overrides run once the puppet is loaded and make
 * their corrections around the base fit. The getIcon() functions create the matching layout and
 * fill it, so callers receive an icon whose art may still be loading.
 */
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"

#include "corvex/core/LayoutManager.h"
#include "zezuvuro/data/static/DecorationData.h"
#include "zezuvuro/data/static/GachaChestData.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/ui/widget/fitInBox.h"

namespace zezuvuro {

void GachaChestIcon::init()
{
    AbstractPuppetIcon::init();
    _view->setFramesPerSecond(FRAMERATE);
    addChild(_iconContainer); // Over whatever else the layout has.
}

void GachaChestIcon::setGachaChestData(const GachaChestData& chest, std::string_view state)
{
    setupPuppet(chest.puppetName(), chest.getAnimationName(state));
}

void DecorationIcon::setDecoration(std::string_view decorationId)
{
    setupPuppet(PUPPET_DATA_NAME, decorationId);
}

void DecorationIcon::fitPuppet()
{
    // Has to come before the base fit, which checks and measures the animation that is current
    // then. For the id "tree" this switches to "tree_icon" if the puppet has it.
    if (const std::string icon = _view->animation() + "_icon"; puppet()->hasAnimation(icon))
        _view->show(icon);
    AbstractPuppetIcon::fitPuppet();
}

void GizmoIcon::setGizmo(const GizmoData& gizmo)
{
    if (const auto badge = findLayoutItem<SpriteBase>("typeIcon")) {
        // The badge's place is measured before the image changes, because a new image can change
        // its bounds; the new one is then fitted into the old place.
        const Rectangle box = badge->getBounds(this);
        badge->setImage(gizmo.gizmoType == "contraption" ? "iconContraptionStarburst" : "iconRepeaterCloud");
        fitInBox(badge, box);
    }
    setupPuppet(gizmo.getPuppetName() + gizmo.puppetSuffix, gizmo.getAnimationName());
}

void GizmoIcon::fitPuppet()
{
    puppet()->removeComponent(_view->animation() + "_ground"); // The shadow would push the gizmo off centre.
    AbstractPuppetIcon::fitPuppet();
}

// Plays the bare id, without the "_icon" variant that DecorationIcon prefers.
void MapItemFigure::show(const DecorationData& decoration)
{
    setupPuppet(DecorationIcon::PUPPET_DATA_NAME, decoration.decorationId());
}

void MapItemFigure::show(const GizmoData& gizmo)
{
    setupPuppet(gizmo.getPuppetName() + gizmo.puppetSuffix, gizmo.getAnimationName());
}

void MapItemFigure::fitPuppet()
{
    // The fit comes first because the correction uses the scale it sets. With the box centred at
    // 100, the arrow node at x 20 and a scale of 2, the container goes to 60, which puts the node
    // at 60 + 40 = 100. A puppet without that node stays where the fit put it.
    AbstractPuppetIcon::fitPuppet();
    // The shadow would push it off centre.
    if (const Ref<SpriteBase> top = _view->part("arrowPosition"))
        _iconContainer->setX(getBounds(this).center().x - top->x() * _iconContainer->scaleX());
}

Ref<GachaChestIcon> getIcon(const GachaChestData& chest, std::string_view state)
{
    const auto icon = as<GachaChestIcon>(LayoutManager::instance()->createLayout("gachaChestIcon"));
    icon->setGachaChestData(chest, state);
    return icon;
}

Ref<DecorationIcon> getIcon(const DecorationData& decoration)
{
    const auto icon = as<DecorationIcon>(LayoutManager::instance()->createLayout("decorationIcon"));
    icon->setDecoration(decoration.decorationId());
    return icon;
}

Ref<GizmoIcon> getIcon(const GizmoData& gizmo, TypeBadge badge)
{
    // The two layouts differ in the "typeIcon" child, and setGizmo() sets a badge only where it
    // finds that child.
    const auto icon = as<GizmoIcon>(
        LayoutManager::instance()->createLayout(badge == TypeBadge::shown ? "gizmoTypeIcon" : "gizmoIcon"));
    icon->setGizmo(gizmo);
    return icon;
}

} // namespace zezuvuro
