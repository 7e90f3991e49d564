/*
 * Keeps track of the running game and ends its services in the reverse order of their making. A
 * new runtime becomes the current one and remembers its predecessor, which takes over again when
 * the newer one is disposed.
 */
#include "corvex/core/Runtime.h"

#include "base/Error.h"

namespace corvex {

namespace {

Runtime* newestRuntime = nullptr;

} // namespace

Runtime::Runtime(device::Device* device) : _previous(std::exchange(newestRuntime, this)), _device(device) {}

Runtime::~Runtime()
{
    if (!isDisposed())
        dispose();
}

Runtime& Runtime::current()
{
    if (!newestRuntime)
        throw Error("No game is running.");
    return *newestRuntime;
}

bool Runtime::isRunning()
{
    return newestRuntime;
}

device::Device& Runtime::device() const
{
    if (!_device)
        throw Error("This game runs without a device.");
    return *_device;
}

void Runtime::end(Life life)
{
    // One service may end others or make new ones, so each time the youngest is looked for again.
    const int madeBefore = _madeServices;
    while (true) {
        Slot* youngest = nullptr;
        // Ages count up with each service provided. If 5 were made before, one made during the end
        // has age 6 and is passed over, so the loop comes to an end.
        for (Slot& slot : _slots)
            if (slot.service && slot.life <= life && slot.age <= madeBefore && (!youngest || slot.age > youngest->age))
                youngest = &slot;
        if (!youngest)
            return;
        Ref<Object> ending = youngest->service;
        guard([&] { ending->dispose(); });
        // Searches again instead of using the pointer: the disposal may have made services and so
        // moved the slots, or put a successor in this one, which must stay.
        for (Slot& slot : _slots)
            if (slot.service == ending)
                slot.service = nullptr;
    }
}

void Runtime::onDispose()
{
    end(Life::process);
    _slots.clear();
    if (newestRuntime == this)
        newestRuntime = _previous;
    Object::onDispose();
}

std::size_t Runtime::newPlace()
{
    static std::size_t places = 0;
    return places++;
}

Ref<GlobalEvents> globalEvents()
{
    return Runtime::current().service<GlobalEvents>();
}

} // namespace corvex
