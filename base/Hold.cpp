#include "base/Hold.h"

#include "base/Error.h"

namespace base {

void Hold::onDispose()
{
    end();
    Object::onDispose();
}

void Hold::end()
{
    guard(std::exchange(_onEnd, {}));
}

struct HoldCounter::Count : Object {
    int holds = 0;
};

HoldCounter::HoldCounter() : _count(make<Count>()) {}

Ref<Hold> HoldCounter::take(WeakCallback<> onLastEnded)
{
    ++_count->holds;
    return make<Hold>(WeakCallback<>(_count, [count = _count.get(), onLastEnded] {
        if (--count->holds == 0)
            onLastEnded();
    }));
}

bool HoldCounter::isHeld() const
{
    return _count->holds > 0;
}

void HoldCounter::reset()
{
    _count = make<Count>();
}

} // namespace base
