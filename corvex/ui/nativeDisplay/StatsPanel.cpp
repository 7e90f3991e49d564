#include "corvex/ui/nativeDisplay/StatsPanel.h"

#include "corvex/core/assets/AssetManager.h"
#include "device/Device.h"
#include "stage/Quad.h"
#include "stage/text/BitmapFont.h"
#include "stage/text/Label.h"

namespace corvex {

namespace {

constexpr double panelWidth = 60;
constexpr double panelHeight = 44;
constexpr double secondsBetweenUpdates = 0.5;

} // namespace

void StatsPanel::onConstruct()
{
    Container::onConstruct();
    setTouchable(false);
    auto ground = make<Quad>(panelWidth, panelHeight, 0);
    ground->setAlpha(0.7);
    addChild(ground);
    _text = make<Label>(panelWidth - 4, panelHeight - 4, "", BitmapFont::mini(), 8, white);
    TextFormat format = _text->format();
    format.horizontalAlign = HorizontalAlign::left;
    _text->setFormat(format);
    _text->setX(2);
    _text->setY(2);
    addChild(_text);
    Runtime::current().device().frame.listen(method<&StatsPanel::onFrame>(this));
}

void StatsPanel::onFrame(double seconds)
{
    ++_frames;
    _seconds += seconds;
    if (_seconds < secondsBetweenUpdates)
        return;
    const Ref<AssetManager> assets = AssetManager::instance();
    _text->setText(concat({"FPS: ", roundHalfUp(_frames / _seconds),
        "\nMEM: ", roundHalfUp(Runtime::current().device().system->memory().usedBytes / 1048576),
        "\nTEX: ", assets->atlasCount(), "\nPUP: ", assets->puppetCount()}));
    _frames = 0;
    _seconds = 0;
}

} // namespace corvex
