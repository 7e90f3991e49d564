#pragma once

#include "base/Callback.h"
#include "base/Error.h"

#include <algorithm>
#include <vector>

namespace device {

using namespace base;

/// One kind of notice from the machine, with its listeners:
///
///     window->pointer.listen(method<&Stage::onPointer>(this));
///
/// A listener ends with its receiver. Each one is a way into the game: a failure in it is reported, and the others are
/// still called. Listeners may come and go meanwhile; new ones wait for the next notice.
template <class... Args> class Signal {
public:
    using Listener = WeakCallback<void(Args...)>;

    Signal() = default;
    Signal(const Signal&) = delete;
    ~Signal() { unlistenAll(); }

    /// Listening twice with the same listener is listening once.
    void listen(Listener listener)
    {
        if (!_list)
            _list = make<List>();
        std::erase_if(_list->listeners, [](const Listener& old) { return old.isGone(); });
        if (!_list->has(listener))
            _list->listeners.push_back(std::move(listener));
    }
    void unlisten(const Listener& listener)
    {
        if (_list)
            std::erase(_list->listeners, listener);
    }
    void unlistenAll()
    {
        if (_list)
            _list->listeners.clear();
    }

    void send(Args... args) const
    {
        const Ref<List> list = _list; // A listener may end the object that this signal belongs to.
        if (!list)
            return;
        const std::vector<Listener> listeners = list->listeners;
        for (const Listener& listener : listeners)
            if (list->has(listener))
                guard([&] { listener(args...); });
    }

private:
    struct List : Object {
        bool has(const Listener& listener) const
        {
            return std::find(listeners.begin(), listeners.end(), listener) != listeners.end();
        }
        std::vector<Listener> listeners;
    };

    Ref<List> _list; // Most signals have no listener.
};

} // namespace device
