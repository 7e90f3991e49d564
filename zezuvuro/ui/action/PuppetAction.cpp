#include "zezuvuro/ui/action/PuppetAction.h"

#include "base/Error.h"
#include "corvex/core/action/ActionQueue.h"
#include "corvex/ui/puppeteer/Puppet.h"

namespace zezuvuro {

void PuppetAction::start()
{
    Action::start();
    const Ref<Puppet> puppet = actionQueue()->getObjectInScope(_name).as<Puppet>();
    if (!puppet)
        throw Error("There is no puppet \"", _name, "\" that could play \"", _animation, "\".");
    puppet->play(_animation);
    complete();
}

} // namespace zezuvuro
