#include "corvex/ui/nativeDisplay/BasicDialog.h"

#include "corvex/Corvex.h"
#include "stage/Quad.h"
#include "stage/Stage.h"
#include "stage/text/Label.h"
#include "stage/text/OutlineFont.h"

namespace corvex {

namespace {

constexpr double textWidth = 300;
constexpr double margin = 10;

Ref<Quad> makePanel(double width, double height, Color color, double alpha)
{
    auto panel = make<Quad>(width, height, color);
    panel->setAlpha(alpha);
    return panel;
}

} // namespace

BasicDialog::BasicDialog(std::string_view message, bool dimBackground, bool allowClose)
    : _message(message), _isDimming(dimBackground), _canClose(allowClose)
{
    setUsesHandCursor(true);
}

void BasicDialog::onConstruct()
{
    Container::onConstruct();
    auto text = make<Label>(textWidth, unbounded, _message, OutlineFont::bundled(), 16);
    TextFormat format = text->format();
    format.bold = true;
    format.verticalAlign = VerticalAlign::top;
    text->setFormat(format);
    const double height = text->textBounds().height;
    text->setHeight(height);

    double left = 0, top = 0;
    if (_isDimming) {
        const CorvexProperties& properties = Corvex::properties();
        addChild(makePanel(properties.stageWidth(), properties.stageHeight(), 0, 0.25));
        left = std::floor(properties.stageWidth() / 2.0 - textWidth / 2 - margin);
        top = std::floor(properties.stageHeight() / 2.0 - height / 2 - margin);
        Corvex::current()->gpuStage()->setTouchable(false);
    }
    const Ref<Quad> panel = makePanel(textWidth + 2 * margin, height + 2 * margin, white, 0.75);
    panel->setX(left);
    panel->setY(top);
    text->setX(left + margin);
    text->setY(top + margin);
    addChild(panel);
    addChild(text);
    if (_canClose)
        listen(TouchEvent::touched, {this, [this](Event& event) {
                                         if (static_cast<TouchEvent&>(event).touch(*this, TouchPhase::ended))
                                             onClick();
                                     }});
}

void BasicDialog::close()
{
    Corvex::current()->gpuStage()->setTouchable(true);
    removeFromParent(Then::dispose);
}

} // namespace corvex
