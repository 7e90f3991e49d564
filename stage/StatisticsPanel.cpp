#include "stage/StatisticsPanel.h"

#include "base/Text.h"
#include "stage/Display.h"
#include "stage/Quad.h"
#include "stage/text/BitmapFont.h"
#include "stage/text/Label.h"

namespace stage {

StatisticsPanel::StatisticsPanel(const Ref<Display>& display) : _display(display) {}

void StatisticsPanel::onConstruct()
{
    constexpr double width = 90, height = 40, margin = 3;

    setTouchable(false);
    setScale(2);
    auto ground = make<Quad>(width, height, 0x000000);
    ground->setAlpha(0.6);
    addChild(ground);
    _label =
        make<Label>(width - 2 * margin, height - 2 * margin, "", BitmapFont::mini(), BitmapFont::mini()->size(), white);
    TextFormat format = _label->format();
    format.horizontalAlign = HorizontalAlign::left;
    format.verticalAlign = VerticalAlign::top;
    _label->setFormat(format);
    _label->setX(margin);
    _label->setY(margin);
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
}

std::string StatisticsPanel::text() const
{
    const Ref<Display> display = _display.lock();
    const Display::Cost cost = display ? display->lastFrame() : Display::Cost();
    return concat({roundHalfUp(_framesPerSecond), " frames/s\n", cost.draws, " draws\n", cost.quads, " quads"});
}

} // namespace stage
