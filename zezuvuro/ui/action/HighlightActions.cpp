/*
 * Makes named objects and collection cards pulse, and stops them again. The running pulse is kept
 * in the action queue's scope under a key made from the name, so a step can end a pulse that
 * another one began. Starting a pulse first removes the one under the same key.
 */
#include "zezuvuro/ui/action/HighlightActions.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/utils/Debugger.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/ui/action/Pulse.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CardCollectionScreen.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CollectionGizmoCard.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"

#include <algorithm>

namespace zezuvuro {

namespace {

/// Where the scope keeps the pulse of a name. A key has no dots.
std::string pulseKey(std::string name)
{
    // "shop.door" becomes "shop_doorhighlight_tween". Names that differ only in a dot or an
    // underscore share a key, and so share one pulse.
    std::ranges::replace(name, '.', '_');
    return name + "highlight_tween";
}

Ref<CardCollectionScreen> openCollection()
{
    return ScreenManager::instance()->getScreenWithClass<CardCollectionScreen>(SCREEN_LAYER_SCREENS);
}

} // namespace

HighlightAction::HighlightAction(std::string name, bool highlight, bool glowOnly, bool scaleOnly)
    : _name(std::move(name)), _highlight(highlight), _glowOnly(glowOnly), _scaleOnly(scaleOnly)
{
    saves("name", _name);
    saves("highlight", _highlight);
    saves("glowOnly", _glowOnly);
    saves("scaleOnly", _scaleOnly);
}

void HighlightAction::perform()
{
    // Also runs when _highlight is false, which makes the step a plain removal.
    actionQueue()->removeObjectInScope(pulseKey(_name));
    // Each flag switches off the other effect: _scaleOnly sets the glow to 0, and _glowOnly stops
    // the shrinking. With both set, neither effect is left.
    const Pulse::Look look{.glow = _scaleOnly ? 0 : Pulse::HIGHLIGHT_GLOW_PERCENT, .shrinks = !_glowOnly};
    if (_highlight)
        leaveInScope(pulseKey(_name), make<Pulse>(require(_name), look));
}

RemoveHighlightAction::RemoveHighlightAction(std::string name) : _name(std::move(name))
{
    saves("name", _name);
}

void RemoveHighlightAction::perform()
{
    actionQueue()->removeObjectInScope(pulseKey(_name));
}

FocusCollectionElementAction::FocusCollectionElementAction(std::string name, bool highlight)
    : _name(std::move(name)), _highlight(highlight)
{
    saves("name", _name);
    saves("highlight", _highlight);
}

void FocusCollectionElementAction::perform()
{
    const Ref<CardCollectionScreen> collection = openCollection();
    const Ref<CollectionGizmoCard> card = collection ? collection->focusOnGizmoCard(_name) : nullptr;
    // Leaves before the scope is touched, so an earlier pulse under this name stays.
    if (!card)
        return Debugger::logWarning(this, "No card collection shows a card for \"", _name, "\".");
    actionQueue()->removeObjectInScope(pulseKey(_name));
    // The pulse sits on the card's icon and uses the default look, not the glow that
    // HighlightAction sets.
    if (_highlight)
        leaveInScope(pulseKey(_name), make<Pulse>(card->gizmoIcon(), Pulse::Look()));
}

void ClearFocusCollectionElementAction::perform()
{
    // Removes no pulse from the scope; that takes a RemoveHighlightAction with the card's name.
    if (const Ref<CardCollectionScreen> collection = openCollection())
        collection->clearFocus();
}

} // namespace zezuvuro
