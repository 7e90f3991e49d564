#include "zezuvuro/classes.h"

#include "base/ClassRegistry.h"
#include "zezuvuro/ui/dialog/news/MailListDialog.h"
#include "zezuvuro/ui/dialog/news/NewsDialog.h"

void zezuvuro::registerNewsClasses(base::ClassRegistry& classes)
{
    auto dialog = classes.package("com.zezuzudedodoruvazu.zezuvuro.ui.dialog");
    dialog.add<NewsDialog, Dialog>("NewsDialog");
    dialog.add<MailListDialog, Dialog>("MailListDialog");
}
