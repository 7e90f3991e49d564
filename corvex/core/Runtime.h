#pragma once

#include "base/Events.h"

#include <vector>

namespace device {
class Device;
}

namespace corvex {

using namespace base;

/// How long a service lives. The game restarts inside its process: wholly (new definitions, texts and assets) or in
/// part (only the player's state is loaded again).
enum class Life { untilAnyRestart, untilFullRestart, process };

/// One running game: the machine it runs on and its services. Tests make as many as they like, one after the other.
///
/// A class becomes a service with two lines:
///
///     static constexpr Life life = Life::untilFullRestart;
///     static Ref<AssetManager> instance() { return Runtime::current().service<AssetManager>(); }
///
/// It is made at its first use, and made anew at the next use after it was disposed.
class Runtime final : public Object {
public:
    explicit Runtime(device::Device* device = nullptr);
    ~Runtime() override;

    /// The newest one. Throws when no game is running.
    static Runtime& current();
    static bool isRunning();

    device::Device& device() const;

    template <class T> Ref<T> service()
    {
        if (Ref<T> made = serviceIfMade<T>())
            return made;
        provide(make<T>());
        return serviceIfMade<T>();
    }
    /// The service only if it is there: for what has nothing to do otherwise, like an end.
    template <class T> Ref<T> serviceIfMade()
    {
        Object* service = slotOf<T>().service.get();
        return service && !service->isDisposed() ? static_cast<T*>(service) : nullptr;
    }
    /// Puts an object of the caller's in the service's place: a class of the game for one of the framework, a stand-in.
    template <class T> void provide(Ref<T> service)
    {
        Ref<Object> replaced = std::exchange(slotOf<T>(), {service, T::life, ++_madeServices}).service;
    }

    /// Disposes the services that do not outlive this, the youngest first.
    void end(Life life);

protected:
    void onDispose() override;

private:
    struct Slot {
        Ref<Object> service;
        Life life = Life::process;
        int age = 0;
    };

    template <class T> Slot& slotOf()
    {
        static const std::size_t place = newPlace(); // One for each class, the same in every runtime.
        if (place >= _slots.size())
            _slots.resize(place + 1);
        return _slots[place];
    }
    static std::size_t newPlace();

    Runtime* _previous;
    device::Device* _device;
    std::vector<Slot> _slots;
    int _madeServices = 0;
};

/// Dispatches the events for the whole game: "resize", "PLAYER_INFO_UPDATED", "SCREEN_ADDED" and their like. Events
/// that bubble through the display tree do not arrive here. A listener that fails is reported; the others receive the
/// event, and dispatch() returns as usual.
class GlobalEvents : public EventDispatcher {
public:
    static constexpr Life life = Life::process;

protected:
    bool outlivesFailures() const override { return true; }
};

Ref<GlobalEvents> globalEvents();

} // namespace corvex
