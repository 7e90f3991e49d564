#include "corvex/ui/social/friends/FriendSelector.h"

#include "corvex/core/assets/AssetManager.h"
#include "corvex/ui/FontRegistry.h"
#include "corvex/ui/social/friends/FriendSelectorItem.h"
#include "corvex/ui/widget/PaginatedTileGroup.h"
#include "corvex/ui/widget/TextInput.h"
#include "stage/text/BitmapFont.h"
#include "stage/text/InputField.h"
#include "tests/support/UiTest.h"

using namespace corvex;

namespace {

struct FriendSelectorTest : UiTest {
    FriendSelectorTest()
    {
        for (const char* name : {"off", "on"}) {
            addTexture(name, 100, 100);
            AssetManager::instance()->getAssetReference(name); // Stays loaded.
        }
        FontRegistry::instance()->registerBitmapFont(BitmapFont::mini(), "mini");
        addLayouts(R"({"friendItem": {"layout": {
            "classType": "com.zezuzudedodoruvazu.corvex.ui.social.friends.FriendSelectorItem", "id": "friendItem",
            "upAsset": "off", "downAsset": "on", "showPortraits": false, "items": [
                {"classType": "com.zezuzudedodoruvazu.corvex.ui.widget.TextField", "id": "nameText",
                    "fontFamily": "mini", "width": 80, "height": 20}]}}})");
    }
    void show(int maxSelectable, bool doCheckMax)
    {
        selector = as<FriendSelector>(build(concat({R"({
            "classType": "com.zezuzudedodoruvazu.corvex.ui.social.friends.FriendSelector", "id": "selector",
            "showSearch": true, "showCheckMax": true, "doCheckMax": )",
            doCheckMax ? "true" : "false", R"(, "friendItemLayout": "friendItem", "maxSelectable": )", maxSelectable,
            R"(, "items": [
                {"classType": "PaginatedTileGroup", "id": "tileGroup", "rows": 1, "columns": 3, "itemPadding": 5},
                {"classType": "ButtonBase", "id": "nextButton", "upAsset": "off", "y": 100},
                {"classType": "ToggleButton", "id": "selectMaxButton", "upAsset": "off", "downAsset": "on", "y": 200},
                {"classType": "TextInput", "id": "searchText", "width": 100, "height": 30, "y": 300},
                {"classType": "TextField", "id": "numSelectedText", "fontFamily": "mini"}]})"})));
        selector->listen(FriendSelector::MAX_SELECTED, unowned([this] { ++refusals; }));
        for (const char* name : {"Ann", "Bob", "Joanna", "Carl", "Hannah"})
            friends.push_back(make<FriendData>(name, "", ""));
        selector->setup(friends);
        screens->pushScreen(ScreenManager::SCREEN_LAYER_GAME, selector);
    }
    std::string picked() const
    {
        std::string names;
        for (const Ref<FriendData>& each : selector->selectedFriends())
            names += each->name + " ";
        return names;
    }
    Ref<FriendSelectorItem> item(int place) const
    {
        return as<FriendSelectorItem>(selector->requireLayoutItem<PaginatedTileGroup>("tileGroup")->getChildAt(place));
    }

    Ref<FriendSelector> selector;
    std::vector<Ref<FriendData>> friends;
    int refusals = 0;
};

} // namespace

TEST_F(FriendSelectorTest, picksUpToTheMaximum)
{
    show(2, false);
    tap(item(0));
    tap(item(1));
    EXPECT_EQ(picked(), "Ann Bob ");
    tap(item(2));
    EXPECT_EQ(picked(), "Ann Bob ");
    EXPECT_EQ(refusals, 1);
    EXPECT_FALSE(item(2)->isOn());
    tap(item(0));
    EXPECT_EQ(picked(), "Bob ");

    tap("nextButton");
    EXPECT_EQ(item(0)->friendData()->name, "Carl");
    tap("nextButton");
    EXPECT_TRUE(item(1)->isOn()) << "Picks outlive their page.";
}

TEST_F(FriendSelectorTest, picksAsManyAsAllowedFromWhatWasSearched)
{
    show(2, true);
    EXPECT_EQ(picked(), "Ann Bob ");
    selector->requireLayoutItem<TextInput>("searchText")->setTextString("ANN");
    EXPECT_EQ(selector->requireLayoutItem<PaginatedTileGroup>("tileGroup")->numChildren(), 3);
    EXPECT_FALSE(selector->getLayoutItem("nextButton")->visible()) << "One page.";
    tap("selectMaxButton");
    EXPECT_EQ(picked(), "");
    tap("selectMaxButton");
    EXPECT_EQ(picked(), "Ann Joanna ");
}
