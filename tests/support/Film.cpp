#include "tests/support/Film.h"

#include "device/Folder.h"
#include "device/Window.h"
#include "tests/support/CpuTime.h"

#include <cstdio>
#include <cstdlib>

using namespace stage;

namespace {

constexpr int maxStripWidth = 1568, maxStripHeight = 980, gap = 4;

/// In a row of the strip.
int picturesOf(int width)
{
    return std::max(1, maxStripWidth / (width + gap));
}

device::Image blank(int width, int height)
{
    return {width, height, std::vector<std::uint8_t>(static_cast<std::size_t>(4 * width * height), 255)};
}

std::uint8_t* pixelAt(device::Image& image, int x, int y)
{
    return &image.pixels[static_cast<std::size_t>(4 * (y * image.width + x))];
}

/// A part of a picture in fewer pixels, each the mean of those that it stands for.
device::Image shrink(device::Image picture, const Rectangle& part, int width)
{
    device::Image small = blank(width, static_cast<int>(std::lround(width * part.height / part.width)));
    const double step = part.width / width;
    const auto column = [&](int x) { return std::clamp(static_cast<int>(part.x + step * x), 0, picture.width - 1); };
    const auto row = [&](int y) { return std::clamp(static_cast<int>(part.y + step * y), 0, picture.height - 1); };
    for (int y = 0; y < small.height; ++y)
        for (int x = 0; x < width; ++x)
            for (int channel = 0; channel < 3; ++channel) {
                int sum = 0, count = 0;
                for (int fromY = row(y); fromY < std::max(row(y) + 1, row(y + 1)); ++fromY)
                    for (int fromX = column(x); fromX < std::max(column(x) + 1, column(x + 1)); ++fromX, ++count)
                        sum += pixelAt(picture, fromX, fromY)[channel];
                pixelAt(small, x, y)[channel] = static_cast<std::uint8_t>(sum / count);
            }
    return small;
}

void drawBox(device::Image& image, int left, int top, int width, int height, int grey)
{
    for (int y = std::max(top, 0); y < std::min(top + height, image.height); ++y)
        for (int x = std::max(left, 0); x < std::min(left + width, image.width); ++x)
            std::fill_n(pixelAt(image, x, y), 3, static_cast<std::uint8_t>(grey));
}

void drawRing(device::Image& image, Point center)
{
    constexpr int dots = 60;
    for (const auto& [radius, grey] : {std::pair(11, 0), std::pair(9, 255)})
        for (int i = 0; i < dots; ++i) {
            const double angle = 2 * std::numbers::pi * i / dots;
            drawBox(image, static_cast<int>(center.x + radius * std::cos(angle)) - 1,
                static_cast<int>(center.y + radius * std::sin(angle)) - 1, 2, 2, grey);
        }
}

/// In the corner, with digits of three by five dots.
void drawTime(device::Image& image, double seconds)
{
    constexpr std::array digits{0b111101101101111, 0b010110010010111, 0b111001111100111, 0b111001111001111,
        0b101101111001001, 0b111100111001111, 0b111100111101111, 0b111001001001001, 0b111101111101111,
        0b111101111001111};
    constexpr int point = 0b000000000000010, dot = 2;
    std::array<char, 16> text{};
    std::snprintf(text.data(), text.size(), "%.2f", seconds);
    int left = dot;
    for (const char letter : std::string_view(text.data())) {
        const int dots = letter == '.' ? point : digits.at(static_cast<std::size_t>(letter - '0'));
        drawBox(image, left - dot, 0, 5 * dot, 7 * dot, 0);
        for (int i = 0; i < 15; ++i)
            if (dots >> (14 - i) & 1)
                drawBox(image, left + i % 3 * dot, (1 + i / 3) * dot, dot, dot, 255);
        left += 4 * dot;
    }
}

/// Films of the same name, as after a restart of the game, are numbered.
std::string numbered(std::string name)
{
    static std::map<std::string, int> takes;
    std::ranges::replace(name, '/', '_'); // In the names of tests with parameters.
    const int take = ++takes[name];
    return take == 1 ? name : concat({name, "_take", take});
}

} // namespace

bool Film::isWanted()
{
    return std::getenv("FILMS") != nullptr;
}

Film::Film(const Ref<Display>& display, device::Signal<double>& frame, std::string name, Options options)
    : _display(display), _name(numbered(std::move(name))), _options(options)
{
    frame.listen({_listener, [this](double seconds) { onFrame(seconds); }});
    display->window()->pointer.listen({_listener, [this](const device::PointerEvent& event) { onPointer(event); }});
}

Film::~Film()
{
    guard([this] { writeStrip(); });
}

void Film::onPointer(const device::PointerEvent& event)
{
    using Kind = device::PointerEvent::Kind;
    if (event.kind == Kind::up || event.kind == Kind::cancel)
        _fingers.erase(event.id);
    else if (event.kind == Kind::down || _fingers.contains(event.id))
        _fingers[event.id] = _display->toStage(event.x, event.y);
}

void Film::onFrame(double seconds)
{
    const zezuvuro::CpuTime::OwnWork ownWork;
    if (_frames++ % _options.everyNthFrame == 0 && _display->isContextValid())
        addPicture();
    _seconds += seconds;
}

void Film::addPicture()
{
    const Stage& stage = *_display->stage();
    const Rectangle area = _options.area.isEmpty()
        ? Rectangle{0, 0, double(stage.stageWidth()), double(stage.stageHeight())}
        : _options.area;
    device::Image picture = _display->takePicture();
    const double pixels = double(picture.width) / stage.stageWidth(); // For each point.
    const Rectangle part{area.x * pixels, area.y * pixels, area.width * pixels, area.height * pixels};
    device::Image small = shrink(std::move(picture), part, _options.width);
    for (const auto& [id, place] : _fingers)
        drawRing(small, (place - Point{area.x, area.y}) * (_options.width / area.width));
    drawTime(small, _seconds);
    _pictures.push_back(std::move(small));
    const int rows = std::max(1, maxStripHeight / (_pictures[0].height + gap));
    if (static_cast<int>(_pictures.size()) == rows * picturesOf(_options.width))
        writeStrip();
}

void Film::writeStrip()
{
    const std::vector<device::Image> pictures = std::exchange(_pictures, {});
    if (pictures.empty())
        return;
    const int count = static_cast<int>(pictures.size());
    const int width = pictures[0].width + gap, height = pictures[0].height + gap;
    const int inRow = picturesOf(_options.width);
    device::Image strip = blank(std::min(count, inRow) * width, (count + inRow - 1) / inRow * height);
    for (int i = 0; i < count; ++i)
        for (int y = 0; y < pictures[0].height; ++y) {
            const auto row = pictures[static_cast<std::size_t>(i)].pixels.begin() + 4 * y * pictures[0].width;
            std::copy_n(row, 4 * pictures[0].width, pixelAt(strip, i % inRow * width, i / inRow * height + y));
        }
    const std::string number = std::to_string(++_strips);
    device::writeFile(concat({std::getenv("FILMS"), "/", _name, number.size() < 2 ? "_0" : "_", number, ".png"}),
        device::encodePng(strip));
}
