/*
 * Fills the parts of the window outside the stage with a tinted, tiled picture. onConstruct reads
 * the texture that fit needs; fit then drops the old strips and builds new ones from the present
 * sizes, so it has to run again when either size changes.
 */
#include "zezuvuro/start/WindowMargins.h"

#include "corvex/Corvex.h"
#include "device/Device.h"
#include "device/Image.h"
#include "stage/Display.h"
#include "stage/Image.h"

namespace zezuvuro {

namespace {

constexpr const char* picture = "embedded/leaves.png";
constexpr Color leafColor = 0x5DB84A;

} // namespace

void WindowMargins::onConstruct()
{
    Container::onConstruct();
    _leaves = make<Texture>(device::decodeImage(Runtime::current().device().resources->read(picture), picture));
    setTouchable(false);
}

void WindowMargins::fit()
{
    removeChildren(0, -1, Then::dispose);
    const Ref<Display>& display = Corvex::current()->display();
    const double width = display->window()->width(), height = display->window()->height();
    const double scale = display->contentScaleFactor();
    const Rectangle& stage = display->viewport();
    // The side strips take the whole window height and the others just the stage's width, so no
    // corner is drawn twice. With a stage 800 wide at x 100 in a window 1000 wide, the sides cover
    // 0 to 100 and 900 to 1000.
    for (const Rectangle& margin : {Rectangle{0, 0, stage.x, height},
             Rectangle{stage.right(), 0, width - stage.right(), height}, Rectangle{stage.x, 0, stage.width, stage.y},
             Rectangle{stage.x, stage.bottom(), stage.width, height - stage.bottom()}}) {
        // Where the stage touches or passes a window edge, the strip is empty or negative.
        if (margin.width < 1 || margin.height < 1)
            continue;
        const auto leaves = make<Image>(_leaves);
        leaves->setTileGrid(Rectangle{0, 0, _leaves->width() * scale, _leaves->height() * scale});
        leaves->setColor(leafColor);
        leaves->setX(margin.x);
        leaves->setY(margin.y);
        leaves->setUnscaledSize(margin.width, margin.height);
        addChild(leaves);
    }
}

} // namespace zezuvuro
