#include "zezuvuro/ui/screen/cardCollectionScreen/CardCollectionScreen.h"

#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/GridLayoutSprite.h"
#include "corvex/ui/widget/TextField.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialScope.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/rules/CardStep.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/hud/element/CollectionButton.h"
#include "zezuvuro/ui/hud/Hud.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CollectionGizmoCard.h"

namespace zezuvuro {

namespace {

struct Order {
    std::string_view button;
    bool (*isBefore)(const Ref<GizmoData>& a, const Ref<GizmoData>& b);
};

constexpr Order ORDERS[] = {
    {"sortButtonBackgroud.unlockedSortButton", GizmoData::gizmoSort},
    {"sortButtonBackgroud.raritySortButton", GizmoData::rarityGizmoSort},
    {"sortButtonBackgroud.outputSortButton", GizmoData::outputGizmoSort},
};

Ref<GizmoInfo> ownedOf(const GizmoData& gizmo)
{
    return CoreEngine::playerInfo()->gizmos()->getByDataId(gizmo.gizmoId());
}

} // namespace

void CardCollectionScreen::open()
{
    openScreen<CardCollectionScreen>(
        "cardCollectionScreen", SCREEN_LAYER_SCREENS, [](CardCollectionScreen& screen) { screen.openFirstPage(); });
}

void CardCollectionScreen::setupFromLayout(const Value& itemDescriptor)
{
    _activeDotColor = LayoutUtil::getColorValue(itemDescriptor, "activeDotColor");
    _inactiveDotColor = LayoutUtil::getColorValue(itemDescriptor, "inactiveDotColor");
    FullScreen::setupFromLayout(itemDescriptor);
}

void CardCollectionScreen::init()
{
    FullScreen::init();
    for (std::size_t order = 0; order < std::size(ORDERS); ++order)
        onTap(ORDERS[order].button, {this, [this, order] { sortBy(order); }});
    _leftButton = onTap("footerBar.leftButton", {this, [this] { setPage(_pageIndex - 1); }});
    _rightButton = onTap("footerBar.rightButton", {this, [this] { setPage(_pageIndex + 1); }});
    nameForTutorials("cardCollectionScreen", this);
}

void CardCollectionScreen::openFirstPage()
{
    const auto grid = requireLayoutItem<GridLayoutSprite>("cardContainer");
    for (int i = 0; i < CARDS_PER_PAGE; ++i) {
        _cells.push_back(buildLayout<SpriteBase>("cardCollectionScreenPlaceholder"));
        grid->addChild(_cells.back());
    }
    grid->invalidate();
    sortBy(0);
    globalEvents()->listen(Events::GIZMO_INFO_UPDATED, method<&CardCollectionScreen::onGizmoInfoUpdated>(this));
}

void CardCollectionScreen::sortBy(std::size_t order)
{
    for (std::size_t i = 0; i < std::size(ORDERS); ++i)
        requireLayoutItem<ButtonBase>(ORDERS[i].button)->setSelected(i == order);
    _availableGizmoData = GizmoData::getAvailableGizmos();
    std::ranges::stable_sort(_availableGizmoData, ORDERS[order].isBefore);
    showProgress();
    setPage(_pageIndex);
    if (_focus) // Its place now shows another gizmo.
        focusOnGizmoCard(_focusedGizmo);
}

void CardCollectionScreen::setPage(int page)
{
    _pageIndex = page;
    const std::span<const Ref<GizmoData>> all = _availableGizmoData;
    const auto startOf = [&](int index) { return std::min<std::size_t>(index * CARDS_PER_PAGE, all.size()); };
    showArrow(*_leftButton, all.first(startOf(page)));
    showArrow(*_rightButton, all.subspan(startOf(page + 1)));
    showDots();
    setupCards();
}

void CardCollectionScreen::setupCards()
{
    for (std::size_t i = 0; i < _cells.size(); ++i) {
        const std::size_t position = _pageIndex * CARDS_PER_PAGE + i;
        const bool hasCard = position < _availableGizmoData.size();
        if (hasCard && i == _cards.size()) {
            _cards.push_back(buildLayout<CollectionGizmoCard>("cardCollectionScreenGizmoCard"));
            _cells[i]->addChild(_cards.back());
        }
        if (hasCard)
            _cards[i]->setup(_availableGizmoData[position], ownedOf(*_availableGizmoData[position]));
        if (i < _cards.size())
            _cards[i]->setVisible(hasCard);
        _cells[i]->getLayoutItem("placeholder")->setVisible(!hasCard);
    }
}

/// Its mark stands for the cards that lie beyond it: a new one, or else one that can be unlocked or upgraded.
void CardCollectionScreen::showArrow(ButtonBase& arrow, std::span<const Ref<GizmoData>> beyond)
{
    const bool hasNew = std::ranges::any_of(beyond, [](const Ref<GizmoData>& gizmo) {
        return CoreEngine::playerInfo()->cardCollection()->getCardNewStateById(gizmo->gizmoId());
    });
    const bool hasStep =
        std::ranges::any_of(beyond, [](const Ref<GizmoData>& gizmo) { return CardStep(gizmo).isPossible(); });
    arrow.setVisible(!beyond.empty());
    arrow.getLayoutItem("newMark")->setVisible(hasNew);
    arrow.getLayoutItem("upgradeMark")->setVisible(hasStep && !hasNew);
}

void CardCollectionScreen::showDots()
{
    const int pages = (static_cast<int>(_availableGizmoData.size()) + CARDS_PER_PAGE - 1) / CARDS_PER_PAGE;
    const auto dots = requireLayoutItem<GridLayoutSprite>("footerBar.pageDotContainer");
    dots->clear();
    for (int page = 0; pages > 1 && page < pages; ++page) {
        const auto dot = make<SpriteBase>("page_dot");
        dot->setColor(page == _pageIndex ? _activeDotColor : _inactiveDotColor);
        dots->addChild(dot);
    }
    dots->invalidate();
    dots->setPivotX(dots->width() / 2);
}

void CardCollectionScreen::showProgress()
{
    requireLayoutItem<TextField>("footerBar.collectionProgressText")
        ->setTextId("COLLECTION_PROGRESS",
            Value::record(
                {{"complete", CoreEngine::playerInfo()->gizmos()->length()}, {"total", _availableGizmoData.size()}}));
}

void CardCollectionScreen::onGizmoInfoUpdated(Event& event)
{
    if (const Ref<GizmoInfo> changed = event.data().as<GizmoInfo>())
        for (const Ref<CollectionGizmoCard>& card : _cards)
            if (card->gizmo() == changed->data())
                card->setup(changed->data(), changed);
    showProgress();
}

Ref<CollectionGizmoCard> CardCollectionScreen::focusOnGizmoCard(std::string_view gizmoId)
{
    const auto found = std::ranges::find_if(_availableGizmoData, [&](const Ref<GizmoData>& gizmo) {
        return gizmoId.empty() ? !ownedOf(*gizmo) && gizmo->canUnlock() : gizmo->gizmoId() == gizmoId;
    });
    if (found == _availableGizmoData.end())
        return nullptr;
    const auto position = static_cast<int>(found - _availableGizmoData.begin());
    if (position / CARDS_PER_PAGE != _pageIndex)
        setPage(position / CARDS_PER_PAGE);
    const Ref<CollectionGizmoCard> card = _cards[position % CARDS_PER_PAGE];
    _focusedGizmo = (*found)->gizmoId();
    _focus = nullptr;
    _focus = addToTutorialScope("focusGizmoCard", card);
    return card;
}

void CardCollectionScreen::onOutComplete(Then then)
{
    if (const Ref<Hud> hud = Hud::current())
        hud->collectionButton()->updateNotifications();
    FullScreen::onOutComplete(then);
}

void CardCollectionScreen::onDispose()
{
    clearFocus();
    FullScreen::onDispose();
}

} // namespace zezuvuro
