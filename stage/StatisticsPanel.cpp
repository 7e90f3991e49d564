#include "stage/StatisticsPanel.h"

#include "base/Text.h"
#include "stage/Display.h"
#include "stage/Quad.h"
#include "stage/text/BitmapFont.h"
#include "stage/text/Label.h"

namespace stage {

namespace {

constexpr double panelWidth = 90;
constexpr double panelMargin = 3;

} // namespace

StatisticsPanel::StatisticsPanel(const Ref<Display>& display) : _display(display) {}

void StatisticsPanel::onConstruct()
{
    setTouchable(false);
    setScale(2);
    _ground = make<Quad>(panelWidth, 2 * panelMargin, 0x000000);
    _ground->setAlpha(0.6);
    addChild(_ground);
    _label =
        make<Label>(panelWidth - 2 * panelMargin, unbounded, "", BitmapFont::mini(), BitmapFont::mini()->size(), white);
    TextFormat format = _label->format();
    format.horizontalAlign = HorizontalAlign::left;
    format.verticalAlign = VerticalAlign::top;
    _label->setFormat(format);
    _label->setX(panelMargin);
    _label->setY(panelMargin);
    addChild(_label);
    listen(enterFrame, method<&StatisticsPanel::onFrame>(this));
}

void StatisticsPanel::onFrame(Event& event)
{
    ++_frames;
    _seconds += event.data().number();
    if (_seconds < 1)
        return;
    _framesPerSecond = _frames / _seconds;
    _frames = 0;
    _seconds = 0;
    _label->setText(text());
    _ground->setUnscaledSize(panelWidth, _label->textBounds().height + 2 * panelMargin);
}

std::string StatisticsPanel::text() const
{
    const Ref<Display> display = _display.lock();
    const Display::Cost cost = display ? display->lastFrame() : Display::Cost();
    return concat({roundHalfUp(_framesPerSecond), " frames/s\n", cost.draws, " draws\n", cost.quads, " quads"});
}

} // namespace stage
