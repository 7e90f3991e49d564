#include "corvex/ui/widget/PuppetSprite.h"

#include "corvex/data/StaticDataManager.h"
#include "corvex/ui/layout/LayoutUtil.h"

namespace corvex {

void PuppetSprite::setupFromLayout(const Value& itemDescriptor)
{
    _puppetDataName = LayoutUtil::getStringValue(itemDescriptor, "puppetDataName");
    _animation = LayoutUtil::getStringValue(itemDescriptor, "anim");
    _frame = LayoutUtil::getIntValue(itemDescriptor, "frame", 1);
    SpriteBase::setupFromLayout(itemDescriptor);
}

void PuppetSprite::init()
{
    _puppet = make<Puppet>(StaticDataManager::instance()->getStaticData<PuppetData>(_puppetDataName));
    _puppet->play(_animation);
    _puppet->setFrame(_frame);
    addChild(_puppet);
    SpriteBase::init();
}

} // namespace corvex
