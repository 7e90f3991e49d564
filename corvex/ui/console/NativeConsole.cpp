#include "corvex/ui/console/NativeConsole.h"

#include "base/Text.h"
#include "stage/Quad.h"
#include "stage/Stage.h"
#include "stage/text/Label.h"
#include "stage/text/OutlineFont.h"

#include <algorithm>
#include <numbers>

namespace corvex {

NativeConsole::NativeConsole(bool rotated)
    : _rotated(rotated)
    , _background(make<Quad>(1, 1, 0))
    , _text(make<Label>(1, 1, "", OutlineFont::bundled(), 14, 0xBBBBBB))
{
    _background->setAlpha(0.8);
    TextFormat format = _text->format();
    format.horizontalAlign = HorizontalAlign::left;
    format.verticalAlign = VerticalAlign::top;
    _text->setFormat(format);
}

void NativeConsole::onConstruct()
{
    Container::onConstruct();
    addChild(_background);
    addChild(_text);
    clear();
}

void NativeConsole::clear()
{
    _text->setText(getSystemInformation() + "\n" + std::string(82, '#') + "\n\n");
}

void NativeConsole::addOutput(std::string_view text)
{
    _text->setText(concat({_text->text(), "\n", text}));
}

void NativeConsole::render(Painter& painter)
{
    const Ref<Stage> screen = stage();
    if (screen && (_background->width() != screen->stageWidth() || _background->height() != screen->stageHeight()))
        fitTo(screen->stageWidth(), screen->stageHeight());
    Container::render(painter);
}

void NativeConsole::fitTo(double stageWidth, double stageHeight)
{
    _background->setUnscaledSize(stageWidth, stageHeight);
    const double width = std::max(stageWidth - 2 * PADDING, 1.0), height = std::max(stageHeight - 2 * PADDING, 1.0);
    _text->setWidth(_rotated ? height : width);
    _text->setHeight(_rotated ? width : height);
    _text->setRotation(_rotated ? -std::numbers::pi / 2 : 0);
    _text->setX(PADDING);
    _text->setY(_rotated ? stageHeight - PADDING : PADDING);
}

} // namespace corvex
