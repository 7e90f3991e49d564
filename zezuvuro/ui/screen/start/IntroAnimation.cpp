/*
 * Plays a comic page by page in front of the loading screen and then calls back once. Loading runs
 * in a chain: the layout, the page files, a puppet for each file, and show() once every puppet is
 * ready. From there an action queue drives the pages, and a cover fades in and out to hide each
 * change. Every way out, be it the last tap, a failed download or an exception in a loading step,
 * leads to end(), which disposes the object before it calls back.
 */
#include "zezuvuro/ui/screen/start/IntroAnimation.h"

#include "corvex/core/action/BasicFunctionAction.h"
#include "corvex/core/action/WaitAction.h"
#include "corvex/core/assets/AssetLoader.h"
#include "corvex/core/LayoutManager.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/Corvex.h"
#include "corvex/events/Events.h"
#include "corvex/ui/puppeteer/Puppet.h"
#include "corvex/ui/screen/ScreenBase.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/utils/Debugger.h"
#include "device/Device.h"
#include "stage/Display.h"
#include "stage/Tween.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/action/PuppetAction.h"
#include "zezuvuro/ui/action/WaitActions.h"
#include "zezuvuro/ui/flow/askToQuit.h"
#include "zezuvuro/ui/flow/openScreen.h"

namespace zezuvuro {

namespace {

constexpr const char* layoutName = "introAnimation";
constexpr const char* pageInScope = "puppet_0";
constexpr std::string_view layer = ScreenManager::SCREEN_LAYER_DIALOG; // In front of the loading screen.
constexpr double secondsToCover = 0.2;
/// A tap that was still meant for the page before does not count.
constexpr double secondsToUncover = 0.35;

std::vector<std::string> pageFiles()
{
    // Counts up from 1 and stops at the first page that has no path. With pages 1, 2 and 4
    // present, only the first two are shown.
    const Ref<AssetCacheManager> downloads = AssetManager::instance()->cacheManager();
    std::vector<std::string> files;
    while (true) {
        std::string file = concat({"assets/animations/shared/intro/introPage", files.size() + 1, ".pup"});
        if (downloads->getAssetPathByName(file).empty())
            return files;
        files.push_back(std::move(file));
    }
}

} // namespace

void IntroAnimation::start(Callback<> onEnd)
{
    // Stored before anything else, because end() may already run within this call, for instance
    // when the marker exists and `_files` stays empty.
    _onEnd = std::move(onEnd);
    if (!Runtime::current().device().storage->has(MARKER_FILE_NAME))
        _files = pageFiles();
    if (_files.empty())
        return end();
    orGiveUp([this] {
        LayoutManager::instance()->preload({layoutName},
            {.onLoaded = step<&IntroAnimation::loadPages>(), .onError = method<&IntroAnimation::onLoadFailed>(this)});
    });
}

// Wraps a method as a callback for the loaders, so that what it throws ends the comic instead of
// reaching them.
template <auto Method> Callback<> IntroAnimation::step()
{
    return {this, [this] { orGiveUp([this] { (this->*Method)(); }); }};
}

void IntroAnimation::orGiveUp(const std::function<void()>& work)
{
    // The check for disposal comes first: an answer that arrives after the comic is gone must not
    // start work on it.
    if (!isDisposed() && !guard(work))
        end();
}

// Loading

void IntroAnimation::loadPages()
{
    const Ref<LayoutManager> layouts = LayoutManager::instance();
    _screen = as<ScreenBase>(layouts->createLayout(layoutName));
    // The screen has been built, so the layout's reference can be given back.
    layouts->decrementLayoutReferences(layoutName);
    own(AssetManager::instance()->load(this, AssetBundle(_files.begin(), _files.end()),
        {.onLoaded = step<&IntroAnimation::makePages>(), .onError = method<&IntroAnimation::onLoadFailed>(this)}));
}

void IntroAnimation::onLoadFailed(const std::vector<device::FailedFile>& files)
{
    for (const device::FailedFile& file : files)
        Debugger::logWarning(this, "The intro is left out because of ", file.id, ": ", file.error);
    end();
}

void IntroAnimation::makePages()
{
    for (const std::string& file : _files) {
        const auto page =
            make<Puppet>(AssetManager::instance()->getAsset<PuppetData>(file), step<&IntroAnimation::onPageReady>());
        // Added before the check for an error, so that onDispose() also disposes a page that
        // failed. After end() the loop must not go on, as everything it fills has been cleared.
        _pages.push_back(page);
        if (!page->loadError().empty())
            return end();
        page->listen(corvex::Events::PUPPET_LOAD_FAILED, method<&IntroAnimation::end>(this));
    }
}

void IntroAnimation::onPageReady()
{
    // Compared with the number of files, not of puppets made so far: if the first of three pages
    // were ready before the second was made, `_pages` would hold just one and the comic would
    // start too early.
    if (++_readyPages == _files.size())
        show();
}

// Showing

void IntroAnimation::show()
{
    ScreenManager::instance()->pushScreen(layer, _screen);
    Corvex::current()->display()->listen(Display::keyDown, method<&IntroAnimation::onKey>(this));
    const auto call = [this](auto function) {
        _queue->enqueueAction(make<BasicFunctionAction>(Callback<>{this, function}));
    };
    const auto wait = [this](double seconds) { _queue->enqueueAction(make<WaitAction>(seconds)); };
    wait(secondsToCover);
    // Only queues the actions; they run after start(). Each page is uncovered, plays "Show", waits
    // for a tap and is covered again. uncover() has to run before the actions that name
    // `pageInScope`, because it puts the puppet there. `index` is captured by value, since the
    // loop is over by then.
    for (std::size_t index = 0; index < _pages.size(); ++index) {
        call([this, index] { uncover(index); });
        _queue->enqueueAction(PuppetAction::play(pageInScope, "Show"));
        wait(secondsToUncover);
        _queue->enqueueAction(make<WaitForTapAction>(pageInScope));
        call([this] { cover(); });
        wait(secondsToCover);
        // Comes after the wait for the cover, so that the page changes out of sight.
        call([this] { _queue->removeObjectInScope(pageInScope); });
    }
    _queue->listen("ACTION_QUEUE_COMPLETE", method<&IntroAnimation::onSeen>(this));
    _queue->start();

    const auto beat = make<Tween>(_screen->requireLayoutItem<DisplayObject>("caption.hint"), 0.7, "easeInOut");
    beat->scaleTo(1.08);
    beat->setRepeat(Tween::Repeat::backAndForth);
    _screen->addAnimatable(beat);
}

void IntroAnimation::uncover(std::size_t index)
{
    _screen->requireLayoutItem<SpriteBase>("page")->addChild(_pages[index]);
    _queue->setObjectInScope(pageInScope, _pages[index], true);
    _screen->requireLayoutItem<DisplayObject>("caption")->setVisible(true);
    _screen->requireLayoutItem<TextField>("caption.text")->setTextId(concat({"INTRO_PAGE_", index + 1}));
    // Of three pages, indices 0 and 1 ask to go on, and index 2, where 3 < 3 fails, asks to begin.
    _screen->requireLayoutItem<TextField>("caption.hint")
        ->setTextId(index + 1 < _pages.size() ? "INTRO_TAP_TO_GO_ON" : "INTRO_TAP_TO_BEGIN");
    fadeCover(0, secondsToUncover);
}

void IntroAnimation::cover()
{
    playEffect(ZeZuvuroSounds::transition);
    fadeCover(1, secondsToCover);
}

/// On the loading screen behind the comic, the key ends the game.
void IntroAnimation::onKey(Event& event)
{
    auto& key = static_cast<KeyEvent&>(event);
    if (key.key().key != device::Key::back)
        return;
    // Done for repeats too, so that holding the key does not set off the default action, while
    // only the first press is acted on.
    key.preventDefault();
    if (key.key().isRepeat)
        return;
    // With something else on top, such as the question about quitting, the press is passed on as a
    // global event instead of asking again.
    if (topScreen() == _screen)
        askToQuit("QUIT_INTRO_CONTENT"); // There is no farm yet.
    else
        globalEvents()->dispatch(Events::BACK_PRESSED);
}

void IntroAnimation::fadeCover(double alpha, double seconds)
{
    const auto fade = make<Tween>(_screen->requireLayoutItem<DisplayObject>("cover"), seconds);
    fade->fadeTo(alpha);
    // The previous fade may still be running, and two tweens would then pull the cover's alpha in
    // different directions.
    if (_fade)
        _screen->removeAnimatable(_fade);
    _screen->addAnimatable(_fade = fade);
}

// The end

void IntroAnimation::onSeen()
{
    // A marker that cannot be written must not stop the game; the comic merely plays again at the
    // next start.
    try {
        Runtime::current().device().storage->write(MARKER_FILE_NAME, "");
    } catch (const Error& error) {
        Debugger::logWarning(this, "The intro will come again: ", error.message());
    }
    _screen->requireLayoutItem<DisplayObject>("caption")->setVisible(false);
    end();
}

void IntroAnimation::end()
{
    // Taken out first, because onDispose() clears `_onEnd`. The local copy outlives the disposal
    // and is called last.
    Callback<> onEnd = std::exchange(_onEnd, {});
    dispose();
    onEnd.callOnce();
}

void IntroAnimation::onDispose()
{
    _onEnd = {};
    _fade = nullptr;
    // The queue goes before the pages, since its actions work on them.
    _queue->dispose();
    for (const Ref<Puppet>& page : std::exchange(_pages, {}))
        page->dispose();
    AssetManager::instance()->unloadAssets(_files);
    if (const Ref<ScreenBase> screen = std::exchange(_screen, nullptr)) {
        // Only a screen on top of its layer is popped. One that was never pushed, or that has
        // another above it, is disposed directly.
        if (ScreenManager::instance()->getCurrentScreen(layer) == screen)
            ScreenManager::instance()->popScreen(layer, screen);
        else
            screen->dispose();
    }
    Object::onDispose();
}

} // namespace zezuvuro
