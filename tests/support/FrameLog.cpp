#include "tests/support/FrameLog.h"

#include "corvex/core/ScreenManager.h"
#include "tests/support/CpuTime.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"

namespace zezuvuro {

void FrameLog::onConstruct()
{
    UndrawnWindow::onConstruct();
    _lastEnd = CpuTime::ofProcess();
    pointer.listen({this, [this](const device::PointerEvent& event) {
                        if (event.kind != device::PointerEvent::Kind::move)
                            beginAction();
                    }});
}

void FrameLog::poll()
{
    _frameStart = CpuTime::ofThread();
    UndrawnWindow::poll();
}

void FrameLog::present()
{
    UndrawnWindow::present();
    const double frameEnd = CpuTime::ofThread(), end = CpuTime::ofProcess();
    const double processMillis = end - std::exchange(_lastEnd, end);
    if (CoreEngine::startupInProgress())
        return;
    _frames.push_back({frameEnd - _frameStart, processMillis});

    const std::set<std::string> before = std::exchange(_current, currentScreens());
    for (const std::string& screen : _current)
        if (!before.contains(screen))
            noteOpening(screen);
}

std::set<std::string> FrameLog::currentScreens() const
{
    std::set<std::string> screens;
    for (const std::string& layer : gameScreenLayers())
        if (layer != SCREEN_LAYER_EFFECTS)
            if (const Ref<ScreenBase> screen = ScreenManager::instance()->getCurrentScreen(layer))
                screens.insert(concat({className(*screen), " \"", screen->name(), "\""}));
    return screens;
}

void FrameLog::noteOpening(const std::string& screen)
{
    const bool isFirst = _known.insert(screen).second;
    double millis = 0;
    const double usual = usualMillis();
    for (std::size_t i = _actionStart; i < _frames.size(); ++i) {
        millis += _frames[i].processMillis - usual;
        _frames[i].opensNewScreen |= isFirst;
    }
    _openings.push_back({screen, isFirst, std::max(0.0, millis)});
}

/// The median of the frames before the action.
double FrameLog::usualMillis() const
{
    constexpr std::size_t frames = 60;
    std::vector<double> millis;
    for (std::size_t i = _actionStart - std::min(_actionStart, frames); i < _actionStart; ++i)
        millis.push_back(_frames[i].processMillis);
    if (millis.empty())
        return 0;
    const auto middle = millis.begin() + static_cast<std::ptrdiff_t>(millis.size() / 2);
    std::ranges::nth_element(millis, middle);
    return *middle;
}

double FrameLog::percentile(double part) const
{
    std::vector<double> millis;
    for (const Frame& frame : _frames)
        if (!frame.opensNewScreen)
            millis.push_back(frame.millis);
    if (millis.empty())
        return 0;
    std::ranges::sort(millis);
    return millis[std::min(millis.size() - 1, static_cast<std::size_t>(part * static_cast<double>(millis.size())))];
}

} // namespace zezuvuro
