#include "zezuvuro/ui/hud/Hud.h"

#include "corvex/ui/widget/ButtonGroup.h"
#include "zezuvuro/core/dialogs/HudLink.h"
#include "zezuvuro/core/NotBuilt.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/hud/ScreenTransitionEffect.h"

namespace zezuvuro {

namespace {

class LinkToHud : public HudLink {
public:
    explicit LinkToHud(const Ref<Hud>& linked) : hud(linked) {}

    void show() override { Hud::show(); }
    bool isScreenTransitionInProgress() const override { return Hud::isScreenTransitionInProgress(); }
    void startScreenTransition(Callback<> onCovered) override { Hud::startScreenTransition(std::move(onCovered)); }
    void finishScreenTransition() override { Hud::finishScreenTransition(); }

    const WeakRef<Hud> hud;
};

/// A service and not a member of the HUD, so that the map's buildings can join it whether there is a HUD or not.
class MainButtonGroup : public ButtonGroup {
public:
    static constexpr Life life = Life::untilAnyRestart;

    Ref<Hold> lock()
    {
        addLock(lockName);
        return _locks.take({this, [this] { removeLock(lockName); }});
    }

private:
    static constexpr const char* lockName = "hold";

    HoldCounter _locks;
};

Ref<Hold> holdOnNothing()
{
    return make<Hold>(WeakCallback<>());
}

} // namespace

Ref<Hud> Hud::current()
{
    const Ref<LinkToHud> link = as<LinkToHud>(Runtime::current().serviceIfMade<HudLink>());
    const Ref<Hud> hud = link ? link->hud.lock() : nullptr;
    return hud && !hud->isEnding() ? hud : nullptr;
}

void Hud::init()
{
    ScreenBase::init();
    _screenTransitionEffect =
        own(make<ScreenTransitionEffect>(unowned([] { globalEvents()->dispatch(Events::HUD_READY); })));
}

void Hud::provideLink()
{
    Runtime::current().provide<HudLink>(make<LinkToHud>(this));
}

// States

HudState Hud::state()
{
    const Ref<Hud> hud = current();
    return hud ? hud->_state : HudState::hidden;
}

void Hud::setState(HudState state)
{
    if (const Ref<Hud> hud = current()) {
        hud->_farmState = state;
        hud->updateState();
    }
}

Ref<Hold> Hud::holdState(HudState state)
{
    const Ref<Hud> hud = current();
    if (!hud)
        return holdOnNothing();
    const int id = ++hud->_lastHoldId;
    hud->_heldStates.push_back({id, state});
    hud->updateState();
    return make<Hold>(WeakCallback<>(hud, [hud = hud.get(), id] {
        std::erase_if(hud->_heldStates, [id](const HeldState& held) { return held.id == id; });
        hud->updateState();
    }));
}

void Hud::updateState()
{
    _state = _heldStates.empty() ? _farmState : _heldStates.back().state;
}

void Hud::show()
{
    if (const Ref<Hud> hud = current())
        hud->setVisible(true);
}

// Buttons and counters

Ref<ButtonGroup> Hud::mainButtonGroup()
{
    return Runtime::current().service<MainButtonGroup>();
}

Ref<Hold> Hud::lockButtons()
{
    return Runtime::current().service<MainButtonGroup>()->lock();
}

Ref<Hold> Hud::holdCounter(std::string_view /*currency*/)
{
    notBuiltYet("CurrencyBar");
    return holdOnNothing();
}

void Hud::setButtonVisibility(bool /*isVisible*/, const std::vector<HudButton>& /*buttons*/, const Slide& /*slide*/)
{
    notBuiltYet("HudButton");
}

// The cover

bool Hud::isScreenTransitionInProgress()
{
    const Ref<Hud> hud = current();
    return hud && hud->_screenTransitionEffect->inProgress();
}

void Hud::startScreenTransition(Callback<> onCovered)
{
    if (const Ref<Hud> hud = current())
        hud->_screenTransitionEffect->start(std::move(onCovered));
    else
        onCovered();
}

void Hud::finishScreenTransition()
{
    if (isScreenTransitionInProgress())
        current()->_screenTransitionEffect->finish();
}

} // namespace zezuvuro
