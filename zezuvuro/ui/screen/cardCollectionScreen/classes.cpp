#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CardCollectionScreen.h"
#include "zezuvuro/ui/screen/cardCollectionScreen/CollectionGizmoCard.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"

void zezuvuro::registerCardCollectionClasses(base::ClassRegistry& classes)
{
    auto collection = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.screen.cardCollectionScreen");
    collection.add<CardCollectionScreen, ScreenBase>("CardCollectionScreen")
        .member<&CardCollectionScreen::closeButton>("closeButton")
        .member<&CardCollectionScreen::leftButton>("leftButton")
        .member<&CardCollectionScreen::rightButton>("rightButton");
    collection.add<CollectionGizmoCard, GizmoCard>("CollectionGizmoCard")
        .member<&CollectionGizmoCard::infoButton>("infoButton")
        .member<&CollectionGizmoCard::gizmoIcon>("gizmoIcon");
}
