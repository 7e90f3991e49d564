#include "zezuvuro/ui/widget/SupportIdLine.h"

#include "device/Device.h"
#include "stage/Touch.h"
#include "zezuvuro/core/links.h"

namespace zezuvuro {

void SupportIdLine::onConstruct()
{
    _id = supportId();
    _text->setVisible(!_id.empty());
    _hitBox->setVisible(!_id.empty());
    _hitBox->listen(TouchEvent::touched, method<&SupportIdLine::onTouch>(this));
    showId();
}

void SupportIdLine::showId()
{
    _isConfirming = false;
    _text->setTextId("USER_ID_COPY_CONFIRMATION_LABEL", Value::record({{"userId", _id}}));
}

void SupportIdLine::onTouch(Event& event)
{
    if (_isConfirming || !static_cast<TouchEvent&>(event).touch(*_hitBox, TouchPhase::began))
        return;
    _isConfirming = true;
    device::Device& device = Runtime::current().device();
    device.system->copyText(_id);
    _text->setTextId("COPIED_ID_TO_CLIPBOARD");
    own(device.timers->after(confirmationMillis, method<&SupportIdLine::showId>(this)));
}

} // namespace zezuvuro
