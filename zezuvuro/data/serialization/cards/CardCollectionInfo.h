#pragma once

#include "base/Events.h"
#include "base/OrderedMap.h"
#include "corvex/data/encryption/SecureNumber.h"

#include <string>
#include <vector>

namespace zezuvuro {

using namespace base;
using namespace corvex;

/// The player's cards, by the gizmo that they unlock and upgrade. When the player reaches a gizmo's unlock level, its
/// entry is added with 0 cards; it counts as new from its first card until the player has looked at it.
///
/// Use addCards() and removeCards() of PlayerInfo to change the counts: they also dispatch the change.
class CardCollectionInfo : public Object {
public:
    bool inCollection(std::string_view gizmoId) const { return _cards.find(gizmoId); }
    int getCardQuantityById(std::string_view gizmoId) const;
    bool hasCards(std::string_view gizmoId, int quantity) const;

    void setupNewCard(std::string_view gizmoId, int quantity);
    /// For a gizmo with an entry; otherwise call setupNewCard().
    void addCards(std::string_view gizmoId, int quantity);
    /// Leaves 0 if there are fewer.
    void subtractCards(std::string_view gizmoId, int quantity);

    // Cards that the player has, and has not looked at yet.
    std::vector<std::string> getNewAvailableCards() const;
    bool getCardNewStateById(std::string_view gizmoId) const;
    void markCardViewedById(std::string_view gizmoId);

    Value serialize() const;
    void deserialize(const Value& saved);

protected:
    void onConstruct() override;

private:
    struct Card {
        SecureNumber quantity;
        bool isNew = false;
    };

    void onPlayerInfoUpdated(Event& event);
    void addUnlockedGizmos();

    OrderedMap<Card> _cards;
};

} // namespace zezuvuro
