#include "zezuvuro/ui/screen/growOpScreen/planting/PlantingPanel.h"

#include "base/Hold.h"
#include "corvex/core/Runtime.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "corvex/ui/widget/ScrollingContainer.h"
#include "stage/DragDrop.h"
#include "stage/Stage.h"
#include "stage/Touch.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/tutorial/TutorialScope.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/offerSeed.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/SeedInfoWindow.h"
#include "zezuvuro/ui/screen/growOpScreen/planting/SeedItem.h"
#include "zezuvuro/ui/screen/growOpScreen/PlotPanel.h"
#include "zezuvuro/ui/widget/AwardIcon.h"
#include "zezuvuro/ui/widget/scrollers/ScrollingSwipeContainer.h"
#include "zezuvuro/ui/widget/SpeechBubble.h"

#include <algorithm>

namespace zezuvuro {

namespace {

/// After so many points a press is either a drag, within 60 degrees of straight up, or a scroll.
constexpr double DRAG_DISTANCE = 20;
constexpr double MIN_UPWARD_SHARE = 0.5;

} // namespace

void PlantingPanel::setupFromLayout(const Value& itemDescriptor)
{
    _totalHeight = LayoutUtil::getNumberValue(itemDescriptor, "totalHeight");
    _lockedBubbleData = LayoutUtil::getValue(itemDescriptor, "lockedSeedBubbleData");
    SpriteBase::setupFromLayout(itemDescriptor);
}

void PlantingPanel::init()
{
    SpriteBase::init();
    _shelf = requireLayoutItem<SpriteBase>("shelf");
    _seedContainer = _shelf->requireLayoutItem<ScrollingSwipeContainer>("swipingSeedContainer");
    _lockedBubble = _shelf->requireLayoutItem<SpeechBubble>("seedLockedSpeechBubble");
    _infoWindow = requireLayoutItem<SeedInfoWindow>("seedInfoWindow");
    listen(TouchEvent::touched, method<&PlantingPanel::onTouch>(this));
    listen(DragEvent::dragComplete, method<&PlantingPanel::onSeedItemDropped>(this));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&PlantingPanel::onPlayerInfoUpdated>(this));
    close(false);
    if (CoreEngine::playerInfo())
        populateSeeds();
}

void PlantingPanel::onDispose()
{
    cancelDrag();
    _sourceName = _targetName = nullptr;
    _cards.clear();
    SpriteBase::onDispose();
}

void PlantingPanel::populateSeeds()
{
    _cards.clear();
    _seedContainer->clear(Then::dispose);
    for (const Ref<PlantData>& seed : PlantData::getSortedPlantData()) {
        if (seed->isMysterySeed)
            continue;
        const auto card = buildLayout<SeedItem>("seedItem");
        card->setup(seed);
        card->setX(double(_cards.size()) * _seedContainer->itemSpacing());
        _seedContainer->addChild(card);
        _cards.push_back(card);
        if (!card->isUnlocked())
            break;
    }
    _seedContainer->invalidate();
    _seedContainer->scrollTo(_seedContainer->paddingLeft(), ScrollingContainer::unchanged, false);
    _seedContainer->settleOnIndex(0);
}

void PlantingPanel::onPlayerInfoUpdated(Event& event)
{
    if (event.data().as<PlayerInfoUpdateEventData>()->levelChanged)
        populateSeeds();
}

// Opening and closing

void PlantingPanel::setup(const Ref<PlotPanel>& plotPanel, const Ref<DisplayObject>& dropTarget)
{
    setPlotPanel(plotPanel);
    dropTarget->listen(DragEvent::dragEnter, method<&PlantingPanel::onDragEnter>(this));
    _sourceName = addToTutorialScope("seedDragSource", this);
    _targetName = addToTutorialScope("seedDropTarget", dropTarget);
}

void PlantingPanel::setPlotPanel(const Ref<PlotPanel>& plotPanel)
{
    if (const Ref<PlotPanel> previous = std::exchange(_plotPanel, plotPanel).lock())
        previous->setShelfOpen(false);
    plotPanel->setShelfOpen(_isOpen);
}

void PlantingPanel::setOpen(bool isOpen)
{
    cancelDrag();
    endPress();
    _slide.stop();
    _isOpen = isOpen;
    _isBeingTouched = false;
    if (_plotPanel)
        _plotPanel->setShelfOpen(isOpen);
}

void PlantingPanel::open(bool animate, WeakCallback<> onOpened)
{
    setOpen(true);
    for (const Ref<SeedItem>& card : _cards)
        card->refresh();
    _shelf->setVisible(true);
    if (animate)
        _slide.play(_shelf, {{0.5, "easeOutBack", {.position = Point{0, 0}}}}, std::move(onOpened));
    else
        _shelf->setY(0);
}

void PlantingPanel::close(bool animate, WeakCallback<> onClosed)
{
    setOpen(false);
    if (!animate) {
        _shelf->setY(_totalHeight);
        return _shelf->setVisible(false);
    }
    _slide.play(_shelf, {{0.3, "easeInBack", {.position = Point{0, _totalHeight}}}}, {this, [this, onClosed] {
                                                                                          _shelf->setVisible(false);
                                                                                          onClosed();
                                                                                      }});
}

// A finger on a card

void PlantingPanel::onTouch(Event& event)
{
    const Ref<Touch> touch = static_cast<TouchEvent&>(event).touch(*this);
    if (!touch || !_isOpen)
        return;
    if (touch->phase() == TouchPhase::ended)
        _isBeingTouched = false;
    if (isDragging())
        return;
    if (touch->phase() == TouchPhase::began)
        beginPress(*touch);
    else if (touch->phase() == TouchPhase::moved && _press)
        followPress(touch);
    else if (touch->phase() == TouchPhase::ended)
        endPress();
}

void PlantingPanel::beginPress(const Touch& touch)
{
    endPress();
    _isBeingTouched = true;
    const auto found = std::ranges::find_if(_cards, [&](const Ref<SeedItem>& card) { return touch.isOn(*card); });
    if (found == _cards.end() || !_plotPanel)
        return;
    const Ref<SeedItem> card = *found;
    _press = Press{card, card->plantData(), touch.stagePosition()};
    card->setPressed(true);
    playEffect(ZeZuvuroSounds::buttonSubClick);
    if (card->isUnlocked())
        return _infoWindow->show(*card->plantData(), *_plotPanel->plotInfo());

    Value bubble = _lockedBubbleData.copy();
    const double left = _seedContainer->x(), right = left + _seedContainer->width();
    bubble.set("x", std::clamp(card->getBounds(_shelf).center().x, left, right)); // The last card peeks in.
    bubble.set("inserts", Value::record({{"level", card->plantData()->unlockLevel}}));
    _lockedBubble->show({}, bubble);
}

void PlantingPanel::followPress(const Ref<Touch>& touch)
{
    const Point way = touch->stagePosition() - _press->start;
    if (way.length() <= DRAG_DISTANCE)
        return;
    if (-way.normalized().y > MIN_UPWARD_SHARE && _press->card && _press->card->isUnlocked())
        startDragging(touch);
    else
        endPress();
}

void PlantingPanel::endPress()
{
    const std::optional<Press> press = std::exchange(_press, {});
    if (!press)
        return;
    if (const Ref<SeedItem> card = press->card.lock(); card && !card->isDisposed()) {
        card->setPressed(false);
        card->icon()->setVisible(true);
    }
    _infoWindow->hide();
    _lockedBubble->hide();
}

// The drag

void PlantingPanel::startDragging(const Ref<Touch>& touch)
{
    const Ref<DragDrop> dragDrop = stage()->dragDrop();
    dragDrop->cancel();
    _seedContainer->stopScrolling();
    _press->card->icon()->setVisible(false);
    _dragAvatar = buildLayout<SpriteBase>("draggableSeedIcon");
    _dragAvatar->requireLayoutItem<AwardIcon>("icon")->showImage(_press->seed->icon);
    dragDrop->start(this, touch, Value::record({{"plantData", _press->seed}}), _dragAvatar);
}

void PlantingPanel::cancelDrag()
{
    if (const Ref<Stage> top = stage(); top && isDragging())
        top->dragDrop()->cancel();
}

void PlantingPanel::onDragEnter(Event& event)
{
    if (event.data().has("plantData"))
        static_cast<DragEvent&>(event).accept();
}

void PlantingPanel::onSeedItemDropped(Event& event)
{
    if (const Ref<SpriteBase> avatar = std::exchange(_dragAvatar, nullptr))
        avatar->removeFromParent(Then::dispose);
    _isBeingTouched = false;
    endPress();
    if (static_cast<DragEvent&>(event).isDropped() && _plotPanel)
        sowOrOffer(event.data()["plantData"].as<PlantData>(), _plotPanel->plotInfo());
}

} // namespace zezuvuro
