#pragma once

#include "tests/support/gallery/Gallery.h"
#include "tests/support/inLanguage.h"
#include "tests/support/MapWorld.h"

#include <gtest/gtest.h>

#include <tuple>

namespace zezuvuro {

struct PurchasableItemData;

/// What the tours are made of:
///
///     return tour<MapWorld>("kennel", startsWith("level 5\nbuild kennel"),
///         {
///             {"kennel", opens<KennelDialog>()},
///             {"quit", [](auto& world) { world.pressBack(); }},
///         });
namespace tours {

/// Opens one screen from the farm. It names items by their ids, since it runs in every language.
template <class World> struct Shot {
    using Action = std::function<void(World&)>;

    /// `itsClose` is for what has to be answered.
    Shot(const char* itsName, Action itsOpen, Action itsClose = {})
        : name(itsName), open(std::move(itsOpen)), close(std::move(itsClose))
    {
    }

    const char* name;
    Action open;
    Action close;
};

// How the game starts

using Start = std::function<ScreenWorld::Options()>;
/// On a farm that is made by a FarmScript.
Start startsWith(const std::string& farm);

// What a shot does

template <class T, class... Args> auto opens(Args... args)
{
    return [=](auto& world) { world.template open<T>(args...); };
}
/// A product with a price in real money, which a desktop has no store for.
Ref<PurchasableItemData> priced(std::string_view product);

// The tour

void closeScreens(ScreenWorld& world);
void leaveTheRoom(ScreenWorld& world);

template <class World> void openOnce(const Shot<World>& shot, World& world, const Tour::Visit& visit)
{
    SCOPED_TRACE(shot.name);
    if (visit.beforeOpening)
        visit.beforeOpening();
    try {
        shot.open(world);
        world.pass(ScreenWorld::settleSeconds);
        world.picture(concat({shot.name, "-", visit.language}));
        if (visit.whenOpen)
            visit.whenOpen(world);
        if (shot.close)
            shot.close(world);
    } catch (const Error& error) {
        if (visit.times == 1 && visit.rounds == 1)
            ADD_FAILURE() << error.message();
    }
    closeScreens(world);
}

template <class World>
Tour tour(const char* name, const Start& start, std::vector<Shot<World>> shots, bool isInTheRoom = false)
{
    return {name, [=](const Tour::Visit& visit) {
                ScreenWorld::Options options = inLanguage(visit.language, start());
                if (visit.isOnTallPhone)
                    std::tie(options.width, options.height) = std::pair(720, 1560);
                if (visit.prepare)
                    visit.prepare(options);
                World world(options);
                for (int round = 0; round < visit.rounds; ++round) {
                    for (const Shot<World>& shot : shots)
                        for (int time = 0; time < visit.times; ++time) {
                            openOnce(shot, world, visit);
                            if (!isInTheRoom)
                                leaveTheRoom(world);
                        }
                    leaveTheRoom(world);
                    if (visit.afterRound)
                        visit.afterRound(world);
                }
            }};
}

} // namespace tours

} // namespace zezuvuro
