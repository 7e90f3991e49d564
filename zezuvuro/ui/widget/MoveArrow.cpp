#include "zezuvuro/ui/widget/MoveArrow.h"

#include "corvex/data/puppet/PuppetData.h"
#include "corvex/ui/puppeteer/Puppet.h"

namespace zezuvuro {

void MoveArrow::init()
{
    const auto puppet = make<Puppet>(PuppetData::getPuppetData("homeScreenEffects"));
    addChild(puppet);
    puppet->play("MoveArrow", {.onLoop = method<&MoveArrow::onPlayed>(this)});
    setTouchable(false);
    SpriteBase::init();
}

} // namespace zezuvuro
