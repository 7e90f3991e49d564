#include "zezuvuro/data/serialization/cards/CardCollectionInfo.h"

#include "base/Convert.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/static/GizmoData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"

#include <algorithm>

namespace zezuvuro {

void CardCollectionInfo::onConstruct()
{
    globalEvents()->listen(Events::PLAYER_INFO_UPDATED, method<&CardCollectionInfo::onPlayerInfoUpdated>(this));
}

void CardCollectionInfo::onPlayerInfoUpdated(Event& event)
{
    if (event.data().as<PlayerInfoUpdateEventData>()->levelChanged)
        addUnlockedGizmos();
}

void CardCollectionInfo::addUnlockedGizmos()
{
    for (const Ref<GizmoData>& gizmo : GizmoData::getAvailableGizmos())
        if (gizmo->isInPlayerLevelRange() && !inCollection(gizmo->gizmoId()))
            setupNewCard(gizmo->gizmoId(), 0);
}

int CardCollectionInfo::getCardQuantityById(std::string_view gizmoId) const
{
    const Card* card = _cards.find(gizmoId);
    return card ? toInt32(card->quantity.value()) : 0;
}

bool CardCollectionInfo::hasCards(std::string_view gizmoId, int quantity) const
{
    return inCollection(gizmoId) && getCardQuantityById(gizmoId) >= quantity;
}

void CardCollectionInfo::setupNewCard(std::string_view gizmoId, int quantity)
{
    _cards.set(gizmoId, {SecureNumber(quantity), true});
}

void CardCollectionInfo::addCards(std::string_view gizmoId, int quantity)
{
    if (Card* card = _cards.find(gizmoId))
        card->quantity.add(quantity);
}

void CardCollectionInfo::subtractCards(std::string_view gizmoId, int quantity)
{
    addCards(gizmoId, -std::min(quantity, getCardQuantityById(gizmoId)));
}

std::vector<std::string> CardCollectionInfo::getNewAvailableCards() const
{
    std::vector<std::string> gizmoIds;
    for (const auto& entry : _cards.entries())
        if (getCardNewStateById(entry.key.text()))
            gizmoIds.emplace_back(entry.key.text());
    return gizmoIds;
}

bool CardCollectionInfo::getCardNewStateById(std::string_view gizmoId) const
{
    const Card* card = _cards.find(gizmoId);
    // Nobody could look at the card of a gizmo that was withdrawn.
    return card && card->isNew && card->quantity.value() > 0 && GizmoData::getGizmoById(gizmoId);
}

void CardCollectionInfo::markCardViewedById(std::string_view gizmoId)
{
    if (!getCardNewStateById(gizmoId))
        return;
    _cards.find(gizmoId)->isNew = false;
    flagForSave();
}

Value CardCollectionInfo::serialize() const
{
    Value list = Value::list();
    for (const auto& [gizmoId, card] : _cards.entries())
        list.push(Value::record({{"id", gizmoId}, {"quantity", card.quantity.value()}, {"isNew", card.isNew}}));
    return list;
}

void CardCollectionInfo::deserialize(const Value& saved)
{
    _cards = {};
    for (const Value& card : saved.items())
        if (card.isRecord())
            _cards.set(toText(card["id"]), {SecureNumber(toInt(card["quantity"])), truthy(card["isNew"])});
    addUnlockedGizmos();
}

} // namespace zezuvuro
