#pragma once

#include "base/Events.h"
#include "base/OrderedMap.h"
#include "corvex/data/encryption/SecureNumber.h"

#include <string>
#include <vector>

namespace zezuvuro {

using namespace base;
using namespace corvex;

/// The cards of a player, by the gizmo that they unlock and lift. A gizmo that comes into the player's reach gets its
/// entry at once, without a card and marked as new.
///
/// Cards come and go through the player's addCards() and removeCards(), which tell the game.
class CardCollectionInfo : public Object {
public:
    bool inCollection(std::string_view gizmoId) const { return _cards.find(gizmoId); }
    int getCardQuantityById(std::string_view gizmoId) const;
    bool hasCards(std::string_view gizmoId, int quantity) const;

    void setupNewCard(std::string_view gizmoId, int quantity);
    /// For a gizmo that has its entry.
    void addCards(std::string_view gizmoId, int quantity);
    /// At most all of them.
    void subtractCards(std::string_view gizmoId, int quantity);

    // Entries that the player has not looked at yet.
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
