#pragma once

#include "base/Callback.h"
#include "corvex/core/action/ActionQueue.h"

#include <functional>
#include <vector>

namespace corvex {
class Puppet;
class ScreenBase;
} // namespace corvex
namespace device {
struct FailedFile;
}
namespace stage {
class Tween;
}

namespace zezuvuro {

using namespace corvex;

/// The comic that tells a new player how they came to the farm. A tap turns the page; the back key asks whether to
/// quit.
///
/// Its pages are the puppets "introPage1", "introPage2" and so on, as many as were downloaded; the caption of each is
/// the text "INTRO_PAGE_1", …. It is shown until it has been seen to its end once on this device.
class IntroAnimation : public Object {
public:
    /// In the device's storage, once the comic has been seen.
    static constexpr const char* MARKER_FILE_NAME = "intrcooc.dat";

    /// Calls once: after the last page, or as soon as it is clear that there is nothing to show. Disposing the comic
    /// removes it without a callback.
    void start(Callback<> onEnd);

protected:
    void onDispose() override;

private:
    /// A step that throws ends the comic: nothing of it may keep the player from the game.
    void orGiveUp(const std::function<void()>& work);
    template <auto Method> Callback<> step();

    void loadPages();
    void onLoadFailed(const std::vector<device::FailedFile>& files);
    void makePages();
    void onPageReady();
    void show();
    void uncover(std::size_t index);
    void cover();
    void onKey(Event& event);
    void fadeCover(double alpha, double seconds);
    void onSeen();
    void end();

    Callback<> _onEnd;
    std::vector<std::string> _files;
    std::vector<Ref<Puppet>> _pages;
    std::size_t _readyPages = 0;
    Ref<ScreenBase> _screen;
    Ref<stage::Tween> _fade;
    Ref<ActionQueue> _queue = make<ActionQueue>();
};

} // namespace zezuvuro
