#include "zezuvuro/ui/screen/homeScreen/isometric/building/BuildingLook.h"

#include "corvex/ui/widget/TextField.h"

namespace zezuvuro {

namespace {

struct Tint {
    Color multiplier = 0xFFFFFFFF;
    Color added = 0;
};

constexpr Tint plan{0xB4FFFFFF, 0x182838};
constexpr Tint lockedBuilding{0xFFC8C8DC, 0x383848};

void showBadge(const Ref<SpriteBase>& badge, std::optional<int> level)
{
    if (!badge)
        return;
    badge->setVisible(level.has_value());
    if (level)
        badge->requireLayoutItem<TextField>("level")->setText(concat({*level}));
}

} // namespace

void BuildingLook::bind(const SpriteBase& button)
{
    _picture = button.findLayoutItem<SpriteBase>("picture");
    _site = button.findLayoutItem<SpriteBase>("site");
    _levelBadge = button.findLayoutItem<SpriteBase>("levelBadge");
    _lockBadge = button.findLayoutItem<SpriteBase>("lockBadge");
    _buildBubble = button.findLayoutItem<SpriteBase>("buildBubble");
    for (const Ref<SpriteBase>& still : {_site, _levelBadge, _lockBadge})
        if (still)
            still->setDoUpdate(false);
}

void BuildingLook::show(const State& state) const
{
    const bool isBuilt = state.level != 0;
    const bool isLocked = state.lockedUntil.has_value();
    if (_picture) {
        const Tint tint = !isBuilt ? plan : isLocked ? lockedBuilding : Tint();
        _picture->setVisible(isBuilt || !isLocked);
        _picture->setColorMultiplier(tint.multiplier);
        _picture->setAddColor(tint.added);
        _picture->setDesaturated(isBuilt && isLocked);
        _picture->setTouchable(isBuilt || !_site);
        _picture->setPaused(!isBuilt || isLocked);
    }
    if (_site)
        _site->setVisible(!isBuilt);
    if (_buildBubble)
        _buildBubble->setVisible(state.invitesToBuild);
    showBadge(_levelBadge, isBuilt && !isLocked ? state.level : std::nullopt);
    showBadge(_lockBadge, state.lockedUntil);
}

} // namespace zezuvuro
