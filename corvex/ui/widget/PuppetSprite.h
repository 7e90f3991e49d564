#pragma once

#include "corvex/ui/puppeteer/Puppet.h"

namespace corvex {

/// Shows a puppet where a layout wants it: {"puppetDataName": "raccoon", "anim": "wave", "frame": 12}. Its file has to
/// be loaded.
class PuppetSprite : public SpriteBase {
public:
    void setupFromLayout(const Value& itemDescriptor) override;
    void init() override;

    const Ref<Puppet>& puppet() const { return _puppet; }

private:
    std::string _puppetDataName;
    std::string _animation;
    int _frame = 1;
    Ref<Puppet> _puppet;
};

} // namespace corvex
