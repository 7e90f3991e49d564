#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/karmaScreen/FeaturedReward.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaActionRow.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaAwards.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaLeaderboardTab.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaResults.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaRewardsTab.h"
#include "zezuvuro/ui/screen/karmaScreen/KarmaScreen.h"
#include "zezuvuro/ui/screen/karmaScreen/LeaderboardPanel.h"
#include "zezuvuro/ui/screen/karmaScreen/TierText.h"
#include "zezuvuro/ui/screen/karmaScreen/TrophyShelf.h"

void zezuvuro::registerKarmaClasses(base::ClassRegistry& classes)
{
    auto package = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.karmaScreen");
    package.add<KarmaScreen, ScreenBase>("KarmaScreen");
    package.add<KarmaActionRow, SpriteBase>("KarmaActionRow");
    package.add<KarmaAwardDisplay, SpriteBase>("KarmaAwardDisplay");
    package.add<KarmaRewardRow, SpriteBase>("KarmaRewardRow");
    package.add<TierText, SpriteBase>("TierText");
    package.add<KarmaLeaderboardTab, SpriteBase>("KarmaLeaderboardTab");
    package.add<LeaderboardPanel, SpriteBase>("LeaderboardPanel");
    package.add<KarmaRewardsTab, SpriteBase>("KarmaRewardsTab");
    package.add<FeaturedReward, SpriteBase>("FeaturedReward");
    package.add<TrophyShelf, SpriteBase>("TrophyShelf");
    package.add<KarmaTrophy, SpriteBase>("KarmaTrophy");
    package.add<KarmaResults, SpriteBase>("KarmaResults");
}
