#pragma once

#include "corvex/core/GameLoop.h"
#include "stage/Container.h"
#include "stage/Texture.h"

namespace corvex {

using namespace stage;

class BasicDialog;

/// The game's root on the stage: all layers of screens stand in it. It starts the services that the whole game shares.
/// The game derives its own engine; overrides call the base first.
class Engine : public Container, public IUpdateable {
public:
    /// Behind the stage and in the bars beside it.
    static void setBgColor(Color color);

    /// Shows a message over everything, in place of an earlier one. With `blockInput` nothing else can be touched until
    /// hideMessage(); otherwise a tap closes it.
    Ref<BasicDialog> showMessage(std::string_view message, bool blockInput = true);
    void hideMessage();

    /// Makes the screens' layers, the assets and the loop. `background` is a picture for behind everything, or none.
    virtual void init(const Ref<Texture>& background);
    void update(double) override {}

protected:
    /// The stage has got another size.
    virtual void onResize() {}
    /// The graphics are lost; their textures are being loaded again.
    virtual void onContextReloadingStarted();
    virtual void onContextReloadingFinished();
    /// The app comes to the front or goes to the background.
    virtual void onAppActivate();
    virtual void onAppDeactivate();

private:
    void onContextCreated(Event& event);

    Ref<BasicDialog> _message;
};

} // namespace corvex
