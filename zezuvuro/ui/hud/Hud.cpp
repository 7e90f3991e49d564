#include "zezuvuro/ui/hud/Hud.h"

#include "zezuvuro/core/dialogs/HudLink.h"
#include "zezuvuro/event/Events.h"

namespace zezuvuro {

namespace {

class LinkToHud : public HudLink {
public:
    explicit LinkToHud(Ref<Hud> hud) : _hud(std::move(hud)) {}

    void show() override { _hud->setVisible(true); }

    bool isScreenTransitionInProgress() const override { return _hud->screenTransitionEffect()->inProgress(); }
    void startScreenTransition(Callback<> onCovered) override
    {
        _hud->screenTransitionEffect()->start(std::move(onCovered));
    }
    void finishScreenTransition() override
    {
        if (isScreenTransitionInProgress())
            _hud->screenTransitionEffect()->finish();
    }

private:
    Ref<Hud> _hud;
};

} // namespace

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

} // namespace zezuvuro
