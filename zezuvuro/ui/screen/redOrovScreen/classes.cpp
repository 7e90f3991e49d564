/*
 * Enters the screens, rows and dialogs of the bud book in the class registry, each under a name
 * given as a string and together with a base class. The three bases used are ScreenBase for
 * screens and popups, SpriteBase for parts placed inside them, and DialogBase for the invitations
 * to connect.
 */
#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/redOrovScreen/BlockReasonPopup.h"
#include "zezuvuro/ui/screen/redOrovScreen/LocalUserProfileScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageBox.h"
#include "zezuvuro/ui/screen/redOrovScreen/MessageScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/NameEntryScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/ProfilePopups.h"
#include "zezuvuro/ui/screen/redOrovScreen/RedOrovScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/RemoteUserProfileScreen.h"
#include "zezuvuro/ui/screen/redOrovScreen/SearchOverlay.h"
#include "zezuvuro/ui/screen/redOrovScreen/SocialButtons.h"
#include "zezuvuro/ui/screen/redOrovScreen/SocialConnectDialog.h"
#include "zezuvuro/ui/screen/redOrovScreen/SocialPanels.h"

void zezuvuro::registerRedOrovClasses(base::ClassRegistry& classes)
{
    // The names are plain strings, so renaming a C++ class does not change its entry, and the two
    // have to be kept in step by hand. The base named here need not be the direct one: FriendCard
    // derives from UserCardBase but is entered with SpriteBase. UserCardBase itself has no entry,
    // as only the cards derived from it are registered.
    auto package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.redOrovScreen");
    package.add<RedOrovScreen, ScreenBase>("RedOrovScreen");
    package.add<FriendCard, SpriteBase>("FriendCard");
    package.add<MessageUserCard, SpriteBase>("MessageUserCard");
    package.add<SocialConnectPanel, SpriteBase>("SocialConnectPanel");
    package.add<ReauthorizeFriendsPanel, SpriteBase>("ReauthorizeFriendsPanel");
    package.add<SocialButtons, SpriteBase>("SocialButtons");
    package.add<SearchOverlay, ScreenBase>("SearchOverlay");
    package.add<BlockReasonPopup, ScreenBase>("BlockReasonPopup");
    package.add<MessageScreen, ScreenBase>("MessageScreen");
    package.add<MessageItem, SpriteBase>("MessageItem");
    package.add<MessageBox, ScreenBase>("MessageBox");
    package.add<NameEntryScreen, ScreenBase>("NameEntryScreen");
    package.add<LocalUserProfileScreen, ScreenBase>("LocalUserProfileScreen");
    package.add<RemoteUserProfileScreen, ScreenBase>("RemoteUserProfileScreen");
    package.add<PortraitPopup, ScreenBase>("PortraitPopup");
    package.add<UpdateStatusScreen, ScreenBase>("UpdateStatusScreen");
    package.add<SocialConnectDialog, DialogBase>("SocialConnectDialog");
    package.add<FancySocialConnectDialog, DialogBase>("FancySocialConnectDialog");
}
