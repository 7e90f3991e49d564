#pragma once

#include "corvex/ui/widget/QuadSprite.h"
#include "zezuvuro/rules/CardStep.h"

namespace corvex {
class NineSliceBorder;
class TextField;
} // namespace corvex
namespace stage {
class Tween;
}

namespace zezuvuro {

using namespace corvex;

/// A gizmo's card level, and a bar of the cards that the player has towards the next one. Layout
/// "gizmoCardLevelDisplay".
///
/// Children, all optional: "cardProgressBack", "cardProgressFill", "cardProgressText"; the badge "levelDisplay" with
/// its siblings "levelDisplayOverlay" and "cardLevelText"; "lockIcon" (level 0); "upgradeArrow"; "extraCardIcon" with
/// "extraCardText".
/// Keys: "animateUpgradeArrow"; "stateProperties" says for each state where children go, as in
/// {"upgrade": {"upgradeArrow": {"alpha": 1, "y": 20}}}.
class GizmoCardLevelDisplay : public QuadSprite {
public:
    static constexpr std::string_view STATE_BASE = "base";
    static constexpr std::string_view STATE_UPGRADE = "upgrade"; ///< The cards for the next level are there.
    static constexpr std::string_view STATE_MAX_LEVEL = "maxLevel";

    void getRequiredProps(std::vector<std::string>& requiredProps) const override;
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    // These show the values at once.
    void setup(const CardProgress& progress);
    void setCurrentCardsImmediate(int count);
    // These count and move from what is shown.
    void setCurrentCards(int count);
    void setCurrentLevel(int level, int cards, int requiredCards);

    std::string_view state() const;

    /// The number that the text shows while it counts.
    int currentCardsVisible = 0;

private:
    enum class Motion { none, cards, cardsAndLevel };

    void showState(Motion motion);
    void showBar();
    void showProgressText(bool isAnimated);
    void writeProgressText();
    void showLevel(bool isAnimated);
    void showUpgradeArrow();
    void showExtraCards(bool isAnimated);

    Ref<Tween> startTween(const Ref<Object>& target, double seconds, std::string_view easing);
    /// Moves a child to the properties that the layout gives it in the current state. Null if there is no such child.
    Ref<Tween> moveToState(std::string_view child, double seconds, std::string_view easing);
    void popText(const Ref<TextField>& text, double scale, double seconds, double delay = 0);

    Value _stateProperties;
    bool _animateUpgradeArrow = false;
    CardProgress _progress;
    double _minFillWidth = 0;
    double _maxFillWidth = 0;
    std::vector<Ref<Tween>> _tweens; // Of the last change.
    Ref<Tween> _pulse;

    Ref<NineSliceBorder> _cardProgressFill;
    Ref<TextField> _cardProgressText;
    Ref<TextField> _cardLevelText;
    Ref<SpriteBase> _upgradeArrow;
    Ref<TextField> _extraCardText;
};

} // namespace zezuvuro
