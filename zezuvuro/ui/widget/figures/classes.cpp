#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/widget/AwardDisplay.h"
#include "zezuvuro/ui/widget/cards/GizmoCard.h"
#include "zezuvuro/ui/widget/cards/GizmoCardLevelDisplay.h"
#include "zezuvuro/ui/widget/figures/PuppetIcons.h"
#include "zezuvuro/ui/widget/figures/WorkerIcon.h"
#include "zezuvuro/ui/widget/LevelDisplay.h"
#include "zezuvuro/ui/widget/Portrait.h"
#include "zezuvuro/ui/widget/ProductReward.h"

void zezuvuro::registerFigureClasses(base::ClassRegistry& classes)
{
    auto widget = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.widget");
    widget.add<PuppetView, SpriteBase>("PuppetView");
    widget.add<CharacterSprite, SpriteBase>("CharacterSprite");
    widget.add<WorkerSprite, CharacterSprite>("WorkerSprite");
    widget.add<WorkerIcon, SpriteBase>("WorkerIcon");
    widget.add<GachaChestIcon, SpriteBase>("GachaChestIcon");
    widget.add<DecorationIcon, SpriteBase>("DecorationIcon");
    widget.add<GizmoIcon, SpriteBase>("GizmoIcon");
    widget.add<MapItemFigure, SpriteBase>("MapItemFigure");
    widget.add<GizmoCard, QuadSprite>("GizmoCard");
    widget.add<GizmoCardLevelDisplay, QuadSprite>("GizmoCardLevelDisplay");
    widget.add<AwardIcon, SpriteBase>("AwardIcon");
    widget.add<AwardDisplay, SpriteBase>("AwardDisplay");
    widget.add<Portrait, AnimatedButton>("Portrait");
    widget.add<LevelDisplay, SpriteBase>("LevelDisplay");
    widget.add<ProductReward, ButtonBase>("ProductReward");
}
