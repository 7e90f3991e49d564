#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/contraption/BonusExperienceLabel.h"
#include "zezuvuro/ui/dialog/contraption/ContraptionDialog.h"
#include "zezuvuro/ui/dialog/contraption/ContraptionProductButton.h"
#include "zezuvuro/ui/dialog/contraption/HintBubble.h"
#include "zezuvuro/ui/dialog/contraption/PastureContraptionDialog.h"
#include "zezuvuro/ui/dialog/contraption/ProductPanel.h"
#include "zezuvuro/ui/dialog/contraption/WorkerDetails.h"
#include "zezuvuro/ui/dialog/contraption/WorkerPanel.h"
#include "zezuvuro/ui/dialog/contraption/WorkerSlot.h"

void zezuvuro::registerContraptionClasses(base::ClassRegistry& classes)
{
    auto inside = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog.contraption");
    inside.add<BonusExperienceLabel, SpriteBase>("BonusExperienceLabel");
    inside.add<ContraptionDialog, ScreenBase>("ContraptionDialog");
    inside.add<ContraptionProductButton, ButtonBase>("ContraptionProductButton");
    inside.add<HintBubble, SpriteBase>("HintBubble");
    inside.add<PastureContraptionDialog, ContraptionDialog>("PastureContraptionDialog");
    inside.add<ProductPanel, SpriteBase>("ProductPanel");
    inside.add<WorkerDetails, SpriteBase>("WorkerDetails");
    inside.add<WorkerPanel, SpriteBase>("WorkerPanel");
    inside.add<WorkerSlot, SpriteBase>("WorkerSlot");
}
