#pragma once

#include "corvex/core/Runtime.h"

#include <string_view>

namespace zezuvuro {

using namespace corvex;

struct AwardData;

/// What definitions ask about a player. The player's record is one.
class PlayerView {
public:
    virtual int level() const = 0;
    /// Of "coins", "zizazuvi" or "guano".
    virtual bool hasCurrency(std::string_view type, double amount) const = 0;
    virtual int getNumOfStashItem(std::string_view itemId) const = 0;
    virtual int getNumOfStorageItem(std::string_view itemId) const = 0;
    /// Whether at least `quantity` of a gizmo's cards are there.
    virtual bool hasCards(std::string_view gizmoId, int quantity) const = 0;
    /// What the player's gizmo of this kind makes; empty when they have none.
    virtual Ref<AwardData> getGizmoOutput(std::string_view gizmoId) const = 0;

protected:
    ~PlayerView() = default;
};

/// Gives definitions access to the player. The engine provides its own (`Runtime::provide<CurrentPlayer>`), which looks
/// up the player's record on each call, since loading replaces it.
class CurrentPlayer : public Object {
public:
    static constexpr Life life = Life::process;

    /// The one who plays, also while they visit someone.
    static const PlayerView& own() { return Runtime::current().service<CurrentPlayer>()->ownPlayer(); }
    static int level() { return own().level(); }

protected:
    /// Throws while no player is loaded.
    virtual const PlayerView& ownPlayer() const;
};

} // namespace zezuvuro
