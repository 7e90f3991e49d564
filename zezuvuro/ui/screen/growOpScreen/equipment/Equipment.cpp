#include "zezuvuro/ui/screen/growOpScreen/equipment/Equipment.h"

#include "base/Convert.h"
#include "base/Text.h"
#include "corvex/core/Runtime.h"
#include "corvex/ui/layout/LayoutUtil.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/Turns.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/growOp/PlotInfo.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeEquipmentIdentifier.h"
#include "zezuvuro/data/serialization/upgrade/UpgradeInfo.h"
#include "zezuvuro/data/static/servingLevel.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/UpgradeCompleteEventData.h"
#include "zezuvuro/rules/plots.h"
#include "zezuvuro/rules/SpeedUp.h"
#include "zezuvuro/ui/dialog/rewards/celebration.h"
#include "zezuvuro/ui/dialog/speedBuy/SpeedUpOffer.h"
#include "zezuvuro/ui/dialog/upgrade/UpgradeDialog.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/screen/growOpScreen/growRoom.h"
#include "zezuvuro/ui/screen/growOpScreen/sparkle.h"
#include "zezuvuro/ui/screen/growOpScreen/TapBubble.h"
#include "zezuvuro/ui/screen/workers/RaccoonJobQuestInfoScreen.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

namespace {

constexpr double SECONDS_BEFORE_SPARKLE = 0.5;
constexpr double REVEAL_SECONDS = 0.7;

Ref<UpgradeInfo> upgrades()
{
    return CoreEngine::playerInfo()->upgradeInfo();
}

} // namespace

void offerUpgradeSpeedUp()
{
    SpeedUpOffer::open(
        SpeedUp::ofRunningUpgrade(), {.onTooExpensive = {upgrades(), [] { countRoomAction("speedbuy"); }}});
}

void EquipmentLook::setupFromLayout(const Value& itemDescriptor)
{
    animationPrefix = LayoutUtil::getStringValue(itemDescriptor, "animationPrefix");
    levelBubbleSettings = LayoutUtil::getValue(itemDescriptor, "levelBubbleSettings");
    upgradeSparkle = LayoutUtil::getValue(itemDescriptor, "upgradeSparkle");
    lightPoolColor = LayoutUtil::getColorValue(itemDescriptor, "lightPoolColor", 0xFFFFD9);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void Equipment::init()
{
    ButtonBase::init();
    setTouchable(false);
    _levelBubble = own(make<TapBubble>());
    listen(triggered, method<&Equipment::onEquipmentClicked>(this));
    globalEvents()->listen(Events::UPGRADE_STARTED, method<&Equipment::refresh>(this));
    globalEvents()->listen(Events::UPGRADE_COMPLETE, method<&Equipment::onUpgradeComplete>(this));
}

void Equipment::buildLayout()
{
    _upgradeIdentifier = CoreEngine::isVisiting() ? nullptr : makeIdentifier();
    _isRevealPending = _upgradeIdentifier && upgrades()->hasRecentUpgrade(*_upgradeIdentifier);

    const auto look = zezuvuro::buildLayout<EquipmentLook>(getLayoutId());
    _upgradeTimer.showIn(nullptr);
    if (const Ref<EquipmentLook> old = std::exchange(_look, look))
        old->removeFromParent(Then::dispose);
    _puppet = look->requireLayoutItem<PuppetView>("puppetContainer");
    addChildAt(look, 0);
    refresh();
}

void Equipment::activate()
{
    _isActive = _upgradeIdentifier != nullptr;
    setTouchable(_isActive);
}

void Equipment::deactivate()
{
    _isActive = false;
    setTouchable(false);
}

void Equipment::refresh()
{
    if (!_look || !hasRecord())
        return;
    const bool isUpgrading = _upgradeIdentifier && upgrades()->isCurrentlyUpgrading(*_upgradeIdentifier);
    _look->requireLayoutItem<SpriteBase>("upgradeIcon")
        ->setVisible(
            _upgradeIdentifier && allowsUpgradeIcon() && upgrades()->shouldShowUpgradeIcon(*_upgradeIdentifier));
    _upgradeTimer.showIn(isUpgrading ? _look->requireLayoutItem<SpriteBase>("upgradeTimerContainer") : nullptr);
    showState();
}

void Equipment::onUpdateAfterChildren(double millis)
{
    _upgradeTimer.update();
    if (_isRevealPending && _isActive && !_isRevealing && isRoomUncovered()
        && !Turns::instance()->isWaiting(Turns::news))
        showUpgrade();
    ButtonBase::onUpdateAfterChildren(millis);
}

// Upgrades

void Equipment::offerUpgrade(const Ref<PlotInfo>& plot)
{
    const Ref<UpgradeEquipmentIdentifier> identifier = makeIdentifier();
    const Ref<UpgradeData> next = identifier->nextLevelData();
    if (upgrades()->isCurrentlyUpgrading(*identifier))
        offerUpgradeSpeedUp();
    else if (plot && plot->hasPlant())
        UpgradeDialog::handlePlotHasPlant({.identifier = identifier, .plot = plot});
    else if (next && next->unlockLevel > CoreEngine::playerInfo()->level())
        _levelBubble->show(this, _look->levelBubbleSettings, Value::record({{"level", next->unlockLevel}}));
    else
        UpgradeDialog::showDialog({.identifier = identifier, .plot = plot});
}

void Equipment::onUpgradeComplete(Event& event)
{
    const auto upgrade = event.data().as<UpgradeCompleteEventData>();
    if (_upgradeIdentifier && hasRecord() && upgrade->subType == _upgradeIdentifier->subType()
        && upgrade->floorIndex == _upgradeIdentifier->floorIndex()
        && upgrade->plotIndex == _upgradeIdentifier->plotIndex())
        buildLayout();
}

void Equipment::showUpgrade()
{
    _isRevealing = true;
    delayCall(SECONDS_BEFORE_SPARKLE, {this, [this] {
                                           const Value& sparkle = _look->upgradeSparkle;
                                           playSparkle(*this, toText(sparkle["id"]), LayoutUtil::readPoint(sparkle));
                                           playEffect(RewardSounds::sparkle);
                                       }});
    delayCall(REVEAL_SECONDS, method<&Equipment::endReveal>(this));
}

void Equipment::endReveal()
{
    _isRevealing = false;
    if (!_upgradeIdentifier || !hasRecord())
        return;
    upgrades()->removeRecentUpgrade(*_upgradeIdentifier);
    buildLayout();
}

// Light and pump

void PlotEquipment::setup(const Ref<PlotInfo>& plotInfo)
{
    _plotInfo = plotInfo;
    buildLayout();
}

Ref<UpgradeEquipmentIdentifier> PlotEquipment::makeIdentifier() const
{
    return make<UpgradeEquipmentIdentifier>(_type, _plotInfo->floorIndex().value, _plotInfo->plotIndex());
}

std::string PlotEquipment::getLayoutId() const
{
    return concat({_type, "Level", servingLevel(_type, getUpgradeLevel())->artState});
}

bool PlotEquipment::hasRecord() const
{
    return _plotInfo && !_plotInfo->isDisposed();
}

bool PlotEquipment::allowsUpgradeIcon() const
{
    return !isGrowing(*_plotInfo) && !RaccoonJobQuestInfoScreen::isShowing();
}

void PlotEquipment::onEquipmentClicked()
{
    if (hasRecord() && !isTutorialFlagSet(TUTORIAL_FLAG_BLOCK_ALL_UPGRADES))
        offerUpgrade(_plotInfo);
}

} // namespace zezuvuro
