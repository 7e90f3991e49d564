#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/store/CornerStore.h"
#include "zezuvuro/ui/screen/store/OfferScreen.h"
#include "zezuvuro/ui/screen/store/StoreCard.h"
#include "zezuvuro/ui/screen/store/StoreGroup.h"

void zezuvuro::registerStoreClasses(base::ClassRegistry& classes)
{
    auto store = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.cornerStore");
    store.add<CornerStore, ScreenBase>("CornerStore").member<&CornerStore::scroller>("scroller");
    store.add<StoreGroup, FlowGroup>("StoreGroup").member<&StoreGroup::freeButton>("freeButton");
    store.add<StoreCard, SpriteBase>("StoreCard");
    store.add<OfferScreen, ScreenBase>("OfferScreen");
}
