#pragma once

#include "zezuvuro/ui/screen/FullScreen.h"

#include <span>

namespace zezuvuro {

class CollectionGizmoCard;
struct GizmoData;

/// All gizmos that the player can know of, as pages of cards in one of three orders. Layout "cardCollectionScreen",
/// which is also its name for tutorials.
///
/// Items: "sortButtonBackgroud" with the tabs "unlockedSortButton", "raritySortButton" and "outputSortButton";
/// "cardContainer" (a grid); "footerBar" with "collectionProgressText", "pageDotContainer" (a grid), and "leftButton"
/// and "rightButton", each with a "newMark" and an "upgradeMark". Keys: "activeDotColor", "inactiveDotColor".
class CardCollectionScreen : public FullScreen {
public:
    static constexpr int CARDS_PER_PAGE = 12;

    /// On its first page.
    static void open();

    CardCollectionScreen() : FullScreen(HudState::shopping) {}

    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;
    void onOutComplete(Then then) override;

    /// Turns to a gizmo's card, or for an empty id to the first that can be unlocked, and names it "focusGizmoCard"
    /// for tutorials. Returns null, and changes nothing, if there is no such card.
    Ref<CollectionGizmoCard> focusOnGizmoCard(std::string_view gizmoId);
    void clearFocus() { _focus = nullptr; }

    const Ref<ButtonBase>& closeButton() const { return _closeButton; }
    const Ref<ButtonBase>& leftButton() const { return _leftButton; }
    const Ref<ButtonBase>& rightButton() const { return _rightButton; }

private:
    void openFirstPage();
    void sortBy(std::size_t order);
    void setPage(int page);
    void setupCards();
    void showArrow(ButtonBase& arrow, std::span<const Ref<GizmoData>> beyond);
    void showDots();
    void showProgress();
    void onGizmoInfoUpdated(Event& event);
    void onDispose() override;

    std::vector<Ref<GizmoData>> _availableGizmoData;
    int _pageIndex = 0;
    Color _activeDotColor = 0;
    Color _inactiveDotColor = 0;
    std::vector<Ref<CollectionGizmoCard>> _cards; // By cell, built when first needed.
    std::vector<Ref<SpriteBase>> _cells;          // Each holds a "placeholder", and perhaps a card.
    Ref<ButtonBase> _leftButton, _rightButton;
    Ref<Hold> _focus;
    std::string _focusedGizmo;
};

} // namespace zezuvuro
