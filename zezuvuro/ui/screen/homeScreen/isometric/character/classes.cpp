#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/character/JobChainCharacterTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/character/QuestCharacterTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/character/SlackerTile.h"
#include "zezuvuro/ui/screen/homeScreen/isometric/character/TutorialCharacterTile.h"

void zezuvuro::registerCharacterTileClasses(base::ClassRegistry& classes)
{
    auto map = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.homeScreen.isometric");
    map.add<CharacterTile, ZeIsometricTile>("CharacterTile");
    map.add<QuestCharacterTile, CharacterTile>("QuestCharacterTile");
    map.add<JobChainCharacterTile, CharacterTile>("JobChainCharacterTile");
    map.add<DezoCharacterTile, JobChainCharacterTile>("DezoCharacterTile");
    map.add<SlackerTile, CharacterTile>("SlackerTile");
    map.add<TutorialCharacterTile, CharacterTile>("TutorialCharacterTile");
}
