#pragma once

#include "corvex/ui/widget/QuadSprite.h"

namespace corvex {
class TextField;
}
namespace stage {
class Tween;
}

namespace zezuvuro {

using namespace corvex;

class AwardIcon;
class GizmoCardLevelDisplay;
struct GizmoData;
class GizmoIcon;
class GizmoInfo;

/// The card of one gizmo: its puppet, rarity and product, and the player's progress with it. It can lie face down and
/// flip over, or look locked. Layouts: "gizmoCard" (176 × 240), "gizmoCardSimple" without the progress, and
/// "gizmoCardIcon" without any text, for small places. With another width or height the content keeps its proportions.
///
/// Children, all in "container": the faces "background" and "diamondBackground" (legendary), the film "fill",
/// "rarityText", "gizmoIcon", "levelDisplay", "levelLockDisplay" with "levelLockText", "gizmoCardIcon" (the back's
/// picture), and optionally "outputBackground" with "outputIcon", and "placedIcon".
/// Keys: "rarityCardColors" and "rarityTextColors" (five each), "backColor", "lockedColor", "backFillOffset",
/// "padding".
class GizmoCard : public QuadSprite {
public:
    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    /// A new small card.
    static Ref<GizmoCard> getIconForCard(std::string_view gizmoId);

    /// With what the player has of this gizmo. An unknown id gives a blank card with the id on it.
    void setupWithId(std::string_view gizmoId);
    /// `owned` is null for a gizmo that the player does not have.
    virtual void setup(const Ref<GizmoData>& gizmo, const Ref<GizmoInfo>& owned);
    /// A locked card is grey. While the player is below `unlockLevel` it shows that level in place of the progress.
    void setLockedState(bool isLocked, int unlockLevel);

    bool revealed() const { return _isRevealed; }
    void setRevealed(bool isRevealed);
    /// Flips the card face up in 0.6 s.
    void revealCard();
    void skipRevealAnimation();

    void setWidth(double width) override;
    void setHeight(double height) override;
    /// The card's rectangle, also during a flip.
    Rectangle getBounds(const Space& space) const override;

    const Ref<GizmoCardLevelDisplay>& levelDisplay() const { return _levelDisplay; }
    const Ref<GizmoIcon>& gizmoIcon() const { return _gizmoIcon; }

private:
    enum class Lock { open, notOwned, belowLevel };

    void showState();
    void fitContainer();
    void stopFlip();
    void startFlipTween(double seconds, std::string_view easing, double scaleX);

    int _padding = 0;
    std::vector<Color> _rarityCardColors;
    std::vector<Color> _rarityTextColors;
    Color _backColor = 0;
    Color _lockedColor = 0;
    int _backFillOffset = 0;

    bool _hasGizmo = false;
    std::size_t _rarity = 0;
    Lock _lock = Lock::open;
    bool _isRevealed = true;
    bool _showsFace = true; // Follows _isRevealed in the middle of a flip.
    Ref<Tween> _flip;

    Ref<SpriteBase> _container;
    Rectangle _contentBounds;
    Ref<SpriteBase> _background;
    Ref<SpriteBase> _diamondBackground;
    Ref<SpriteBase> _fill;
    Ref<TextField> _rarityText;
    Ref<GizmoIcon> _gizmoIcon;
    Ref<SpriteBase> _outputBackground;
    Ref<AwardIcon> _outputIcon;
    Ref<SpriteBase> _placedIcon;
    Ref<GizmoCardLevelDisplay> _levelDisplay;
    Ref<SpriteBase> _levelLockDisplay;
    Ref<TextField> _levelLockText;
    Ref<SpriteBase> _backIcon;
};

} // namespace zezuvuro
