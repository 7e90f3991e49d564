#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/ChoiceDialog.h"
#include "zezuvuro/ui/dialog/Dialog.h"
#include "zezuvuro/ui/dialog/GenericDialog.h"
#include "zezuvuro/ui/dialog/ProducerDialog.h"
#include "zezuvuro/ui/dialog/slacker/PurchaseSlackerCapacityDialog.h"
#include "zezuvuro/ui/dialog/slacker/SlackerCapacityIncreaseDialog.h"
#include "zezuvuro/ui/dialog/slacker/SlackerInfoDialog.h"
#include "zezuvuro/ui/dialog/Spinner.h"
#include "zezuvuro/ui/dialog/story/AnimationDialog.h"
#include "zezuvuro/ui/dialog/story/CharacterOverlay.h"

void zezuvuro::registerDialogClasses(base::ClassRegistry& classes)
{
    auto dialog = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog");
    dialog.add<Dialog, ScreenBase>("Dialog");
    dialog.add<GenericDialog, DialogBase>("GenericDialog");
    dialog.add<ChoiceDialog, DialogBase>("ChoiceDialog");
    dialog.add<ProducerDialog, Dialog>("ProducerDialog");
    dialog.add<PurchaseSlackerCapacityDialog, Dialog>("PurchaseSlackerCapacityDialog");
    dialog.add<SlackerCapacityIncreaseDialog, Dialog>("SlackerCapacityIncreaseDialog");
    dialog.add<SlackerInfoDialog, Dialog>("SlackerInfoDialog");
    dialog.add<CharacterOverlay, ScreenBase>("CharacterOverlay");
    dialog.add<AnimationDialog, ScreenBase>("AnimationDialog");
    dialog.add<SpinningSprite, SpriteBase>("SpinningSprite");
}
