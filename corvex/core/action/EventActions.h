#pragma once

#include "corvex/core/action/Action.h"
#include "corvex/events/GameScrollEvent.h"

namespace corvex {

/// Sends a global event. What it carries is saved with it, so that has to be plain data.
class SendEventAction : public Action {
public:
    explicit SendEventAction(std::string eventId = "", bool bubbles = false, const Value& data = nullptr)
        : _eventId(std::move(eventId)), _bubbles(bubbles), _data(data)
    {
    }

    void start() override;
    Value serialize() const override;
    void deserialize(const Value& saved) override;

private:
    std::string _eventId;
    bool _bubbles;
    Value _data;
};

/// Asks scrolling views to move: "SCROLL_TO" a place, or "SCROLL_BY" a distance.
class ScrollToAction : public Action {
public:
    /// An axis that is not used stays as it is.
    ScrollToAction(std::string type, double x, bool useX, double y, bool useY, bool animate = false)
        : _type(std::move(type))
        , _x(useX ? x : GameScrollEvent::unchanged)
        , _y(useY ? y : GameScrollEvent::unchanged)
        , _animate(animate)
    {
    }

    void start() override;

private:
    std::string _type;
    double _x;
    double _y;
    bool _animate;
};

/// Waits until one object announces an event. Its queue counts as yielding meanwhile.
class EventDelayAction : public Action {
public:
    EventDelayAction(Ref<EventDispatcher> target, std::string type) : _target(std::move(target)), _type(std::move(type))
    {
    }

    void start() override;

protected:
    void onDispose() override;

private:
    void onEvent();

    Ref<EventDispatcher> _target;
    std::string _type;
};

/// Waits for a global event. Each key of `conditions` has to be a member of the event's data with the same value;
/// numbers and texts are compared by what they spell.
class WaitForEventAction : public Action {
public:
    explicit WaitForEventAction(std::string eventId = "", const Value& conditions = {});

    void start() override;
    bool canPause() const override { return false; }
    Value serialize() const override;
    void deserialize(const Value& saved) override;

protected:
    void onDispose() override;
    virtual bool matches(const Value& data) const;
    /// It has happened: listens no more.
    void completeWait();

private:
    void onEvent(Event& event);

    std::string _eventId;
    Value _conditions;
};

/// Waits until a layer is on top, if it is not there already.
class WaitForScreenRevealedAction : public WaitForEventAction {
public:
    explicit WaitForScreenRevealedAction(std::string layerName);

    void start() override;

protected:
    bool matches(const Value& data) const override;

private:
    std::string _layerName;
};

} // namespace corvex
