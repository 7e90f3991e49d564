#include "zezuvuro/ui/flow/KitScreen.h"

#include "zezuvuro/core/tutorial/TutorialScope.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

/// Passes the back key on to the screens, and remembers which one was on top before any of them answered. Otherwise
/// one press could close a screen and then the one that it uncovers.
class BackKeyRelay : public EventDispatcher {
public:
    static constexpr Life life = Life::process;
    static Ref<BackKeyRelay> instance() { return Runtime::current().service<BackKeyRelay>(); }

    bool wasOnTop(const ScreenBase& screen) const { return _topScreen.lock() == &screen; }

protected:
    void onConstruct() override { globalEvents()->listen(Events::BACK_PRESSED, method<&BackKeyRelay::relay>(this)); }
    bool outlivesFailures() const override { return true; }

private:
    void relay()
    {
        _topScreen = topScreen();
        dispatch(Events::BACK_PRESSED);
    }

    WeakRef<ScreenBase> _topScreen;
};

} // namespace

template <class Base> void KitScreen<Base>::dismiss()
{
    ScreenManager::instance()->popScreen(this->layerName(), this);
}

template <class Base> void KitScreen<Base>::answer(Callback<> callback)
{
    if (!canAnswer())
        return;
    const Ref<Object> self = this; // The callback may dispose the screen.
    const auto finish = [this] {
        _isAnswering = false;
        dismiss();
    };
    _isAnswering = true;
    try {
        callback.callOnce();
    } catch (...) {
        finish();
        throw;
    }
    finish();
}

template <class Base> void KitScreen<Base>::onTap(ButtonBase& button, WeakCallback<> handler)
{
    const auto onTriggered = [this, handler] {
        if (canAnswer())
            handler();
    };
    button.listen(ButtonBase::triggered, {this, onTriggered});
}

template <class Base> void KitScreen<Base>::simulateTap(std::string_view targetId)
{
    if (const auto button = this->template findLayoutItem<ButtonBase>(targetId))
        button->simulateTap();
}

template <class Base> void KitScreen<Base>::onBackKey(WeakCallback<> handler)
{
    _backKeyHandler = std::move(handler);
    BackKeyRelay::instance()->listen(Events::BACK_PRESSED, method<&KitScreen::onBackPressed>(this));
}

template <class Base> void KitScreen<Base>::onBackPressed()
{
    if (canAnswer() && BackKeyRelay::instance()->wasOnTop(*this))
        _backKeyHandler();
}

template <class Base> void KitScreen<Base>::nameForTutorials(std::string_view name, const Ref<Object>& item)
{
    _tutorialNames.push_back({std::string(name), item, addToTutorialScope(name, item)});
}

template <class Base> void KitScreen<Base>::onRevealed()
{
    for (TutorialName& named : _tutorialNames) {
        named.hold = nullptr;
        if (const Ref<Object> item = named.item.lock())
            named.hold = addToTutorialScope(named.name, item);
    }
    Base::onRevealed();
}

template <class Base> void KitScreen<Base>::onDispose()
{
    _tutorialNames.clear();
    Base::onDispose();
}

template class KitScreen<ScreenBase>;
template class KitScreen<DialogBase>;

} // namespace zezuvuro
