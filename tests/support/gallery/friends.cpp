#include "tests/support/gallery/tours.h"

#include "tests/support/gallery/Shot.h"
#include "tests/support/OtherPlayer.h"
#include "zezuvuro/core/backend/Backend.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeItem.h"
#include "zezuvuro/ui/screen/deruvaDazeScreen/DeruvaDazeScreen.h"
#include "zezuvuro/ui/screen/dispensaryScreen/DispensaryScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/LocalUserProfileScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageBox.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/NameEntryScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/ProfilePopups.h"
#include "zezuvuro/ui/screen/redOrovScreen/RedOrovScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/RemoteUserProfileScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/SearchOverlay.h"
#include "zezuvuro/ui/screen/redOrovScreen/SocialConnectDialog.h"

namespace zezuvuro::tours {

namespace {

/// Restarts the game: only then it knows the player's name.
void meetOlga(ScreenWorld& world)
{
    Backend::instance()->request("service/addProfileName", Value::record({{"profileName", "myself"}}));
    world.restart();
    world.player()->setMessagingPermission(PlayerInfo::MESSAGING_PERMISSION_ALL);
    SaveManager::instance()->save(true);
    world.pass(0.1);
    OtherPlayer olga(world.backend, "olga", R"({"level": 12, "messagingPermission": 1})");
    olga.ask("addFollower", {{"followingId", world.player()->internalId()}});
    olga.write(world.player()->internalId(), "Hello! Do you have any planks to spare?");
    olga.sell("bread", 2, 100, true);
}

} // namespace

Tour friends()
{
    const auto openProfile = [](auto& world) {
        world.template open<RedOrovScreen>();
        world.tap("followersToggle");
        world.tap("friendCard/portrait");
        world.template waitFor<RemoteUserProfileScreen>();
    };
    return tour<MapWorld>("friends", startsWith("level 8"),
        {
            {"bud_book", opens<RedOrovScreen>()},
            {"bud_book_messages_empty",
                [](auto& world) {
                    world.template open<RedOrovScreen>();
                    world.tap("messagesToggle");
                }},
            {"profile_own", opens<LocalUserProfileScreen>()},
            {"name_entry", opens<NameEntryScreen>()},
            {"name_refused",
                [](auto& world) {
                    world.template open<NameEntryScreen>();
                    world.tap("nameInput");
                    world.hand().type("a!b");
                    world.hand().pressKey(device::Key::enter);
                }},
            {"profile_zodav",
                [](auto& world) {
                    world.template open<RedOrovScreen>();
                    world.tap("friendCard/portrait");
                }},
            {"bud_book_followers",
                [](auto& world) {
                    if (world.player()->profileName.empty())
                        meetOlga(world);
                    world.template open<RedOrovScreen>();
                    world.tap("followersToggle");
                }},
            {"bud_book_messages",
                [](auto& world) {
                    world.template open<RedOrovScreen>();
                    world.tap("messagesToggle");
                }},
            {"chat",
                [](auto& world) {
                    world.template open<RedOrovScreen>();
                    world.tap("messagesToggle");
                    world.tap("messageUserCard/nameField");
                    world.template waitFor<MessageScreen>();
                }},
            {"message", [](auto& world) { world.template open<MessageBox>(MessageBox::OnSend()); }},
            {"search", [](auto& world) { world.template open<SearchOverlay>(SearchOverlay::OnFound()); }},
            {"profile", openProfile},
            {"block",
                [=](auto& world) {
                    openProfile(world);
                    world.tap("blockButton");
                    world.tap("btnYes");
                }},
            {"portrait", opens<PortraitPopup>()},
            {"status", opens<UpdateStatusScreen>()},
            {"connect",
                [](auto&) {
                    openScreen<SocialConnectDialog>("socialConnectDialog", ScreenManager::SCREEN_LAYER_DIALOG,
                        [](SocialConnectDialog& dialog) { dialog.setCallbacks({}, {}); });
                }},
            {"connect_gift",
                [](auto&) {
                    openScreen<FancySocialConnectDialog>("fancySocialConnectDialog", ScreenManager::SCREEN_LAYER_DIALOG,
                        [](FancySocialConnectDialog& dialog) { dialog.setCallbacks({}, {}); });
                }},
            {"adverts",
                [](auto& world) {
                    world.template open<DeruvaDazeScreen>();
                    world.tap("refreshButton");
                }},
            {"shop",
                [](auto& world) {
                    world.template open<DeruvaDazeScreen>();
                    world.tap(world.template allShown<DeruvaDazeItem>().at(1));
                    world.template waitFor<DispensaryScreen>();
                }},
            {"visit",
                [=](auto& world) {
                    openProfile(world);
                    world.tap("footer/visitButton");
                    world.pass(4);
                }},
        });
}

} // namespace zezuvuro::tours
