#include "zezuvuro/ui/hud/element/CollectionButton.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/data/tooltips/TooltipDataSource.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/rules/CardStep.h"
#include "zezuvuro/ui/widget/tooltips/TooltipOrigin.h"

#include <algorithm>

namespace zezuvuro {

namespace {

bool canImproveNow(const Ref<GizmoData>& gizmo)
{
    const CardStep step(gizmo);
    return step.isPossible() && step.isAffordable();
}

} // namespace

void CollectionButton::init()
{
    RewardButton::init();
    _newMark = _panel->requireLayoutItem<SpriteBase>("newNotification");
    _upgradeMark = _panel->requireLayoutItem<SpriteBase>("upgradeNotification");
    _unlockLevel = GizmoData::getLowestGizmoUnlockLevel();
    _tooltipOrigin = _panel->requireLayoutItem<TooltipOrigin>("tooltipOrigin");
    _tooltipOrigin->setupDataSource(make<TooltipDataSourceLocalizationIds>(
        "TOOLTIP_LEVEL_LOCKED", "TOOLTIP_TITLE_LOCKED", Value::record({{"unlockLevel", _unlockLevel}})));
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&CollectionButton::onPlayerInfoUpdated>(this));
    globalEvents()->listen(Events::GIZMO_INFO_UPDATED, method<&CollectionButton::updateNotifications>(this));
    updateLock();
    updateNotifications();
}

void CollectionButton::setPersistantState(bool isPersistent)
{
    RewardButton::setPersistantState(isPersistent);
    updateLock();
}

void CollectionButton::onFloatingRewardHit(RewardType type, int amount, Callback<> onComplete)
{
    updateNotifications();
    RewardButton::onFloatingRewardHit(type, amount, std::move(onComplete));
}

void CollectionButton::onPlayerInfoUpdated(Event& event)
{
    const auto update = event.data().as<PlayerInfoUpdateEventData>();
    if (update->levelChanged)
        updateLock();
    if (update->levelChanged || update->coinsChanged)
        updateNotifications();
}

void CollectionButton::updateLock()
{
    const bool isLocked = CoreEngine::playerInfo()->level() < _unlockLevel;
    setEnabled(_isPersistent && !isLocked);
    _tooltipOrigin->setEnabled(isLocked);
    _panel->setDesaturated(isLocked);
}

void CollectionButton::updateNotifications()
{
    const bool hasNewCard = !CoreEngine::playerInfo()->cardCollection()->getNewAvailableCards().empty();
    _newMark->setVisible(hasNewCard);
    _upgradeMark->setVisible(!hasNewCard && std::ranges::any_of(GizmoData::getAvailableGizmos(), canImproveNow));
}

} // namespace zezuvuro
