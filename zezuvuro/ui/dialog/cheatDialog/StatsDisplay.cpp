#include "zezuvuro/ui/dialog/cheatDialog/StatsDisplay.h"

#include "corvex/Corvex.h"
#include "device/Device.h"
#include "stage/Display.h"
#include "stage/text/BitmapFont.h"

namespace zezuvuro {

using namespace stage;

void StatsDisplay::setShown(bool isShown)
{
    device::Device& device = Runtime::current().device();
    if (_label)
        std::exchange(_label, nullptr)->removeFromParent(Then::dispose);
    if (!isShown)
        return device.frame.unlisten(method<&StatsDisplay::onFrame>(this));
    _label = make<Label>(320, 32, "", BitmapFont::mini(), 24, 0xFFFFFFU);
    _label->setTouchable(false);
    Corvex::current()->display()->overlay()->addChild(_label);
    device.frame.listen(method<&StatsDisplay::onFrame>(this));
}

void StatsDisplay::onFrame(double seconds)
{
    ++_frames;
    _seconds += seconds;
    if (_seconds < 0.5)
        return;
    const double megabytes = Runtime::current().device().system->memory().usedBytes / (1024 * 1024);
    _label->setText(concat({std::round(_frames / _seconds), " FPS  ", std::round(megabytes), " MB"}));
    _frames = 0;
    _seconds = 0;
}

} // namespace zezuvuro
