#include "tests/support/HeadlessGame.h"

#include "device/Folder.h"
#include "tests/support/UndrawnWindow.h"

#include <gtest/gtest.h>

using namespace stage;

namespace {

constexpr double frameMillis = 1000.0 / 60;

Ref<DisplayObject> findIn(const Ref<DisplayObject>& object, std::string_view name)
{
    if (object->name() == name || object->name() == concat({"widget_", name}))
        return object;
    if (const auto container = as<Container>(object))
        for (int i = 0; i < container->numChildren(); ++i)
            if (Ref<DisplayObject> found = findIn(container->getChildAt(i), name))
                return found;
    return nullptr;
}

} // namespace

Player::Player(device::TestDevice& itsDevice, const Ref<Display>& itsDisplay)
    : device(itsDevice), display(itsDisplay), stage(itsDisplay->stage())
{
    if (const auto* test = testing::UnitTest::GetInstance()->current_test_info())
        film(concat({test->test_suite_name(), ".", test->name()}), {.everyNthFrame = 6});
}

HeadlessGame::HeadlessGame(Graphics graphics)
    : HeadlessDevice{device::TestDevice(graphics)}, Player(ownDevice, make<Display>(ownDevice.window))
{
    device.frame.listen(method<&Display::advanceTime>(display));
    display->start();
}

void Player::run(double millis)
{
    device.run(millis);
    display->drawFrame();
}

Ref<DisplayObject> Player::find(std::string_view name) const
{
    if (Ref<DisplayObject> found = findIn(stage, name))
        return found;
    throw Error("There is no \"", name, "\" on the stage.");
}

Point Player::pointOf(const Spot& spot) const
{
    const Ref<DisplayObject> object = spot.name.empty() ? spot.object : find(spot.name);
    return object ? object->getBounds(stage).center() : spot.point;
}

void Player::send(device::PointerEvent::Kind kind, int finger, Point point)
{
    const Rectangle& viewport = display->viewport();
    device.window->pointer.send({kind, finger, viewport.x + point.x * viewport.width / stage->stageWidth(),
        viewport.y + point.y * viewport.height / stage->stageHeight()});
    device.run(frameMillis);
}

void Player::press(const Spot& spot, int finger)
{
    _fingers[finger] = pointOf(spot);
    send(device::PointerEvent::Kind::down, finger, _fingers[finger]);
}

void Player::moveTo(const Spot& spot, int finger)
{
    _fingers[finger] = pointOf(spot);
    send(device::PointerEvent::Kind::move, finger, _fingers[finger]);
}

void Player::release(int finger)
{
    send(device::PointerEvent::Kind::up, finger, _fingers[finger]);
}

void Player::tap(const Spot& spot)
{
    press(spot);
    release();
}

void Player::doubleTap(const Spot& spot)
{
    constexpr double millisBetweenTaps = 100; // What the first one asks of the backend may be answered in between.
    const Point point = pointOf(spot);
    tap(point);
    run(millisBetweenTaps);
    tap(point);
}

void Player::drag(const Spot& from, const Spot& to, double millis)
{
    const Point start = pointOf(from);
    const Point end = pointOf(to);
    press(start);
    const int steps = std::max(1, static_cast<int>(millis / frameMillis));
    for (int step = 1; step <= steps; ++step)
        moveTo(start + (end - start) * (double(step) / steps));
    release();
}

void Player::pinch(const Spot& middle, double fromDistance, double toDistance, double millis)
{
    const Point center = pointOf(middle);
    const auto beside = [&](double distance) { return center + Point{distance / 2, 0}; };
    press(center - Point{fromDistance / 2, 0}, 1);
    press(beside(fromDistance), 2);
    const int steps = std::max(1, static_cast<int>(millis / frameMillis));
    for (int step = 1; step <= steps; ++step) {
        const double distance = fromDistance + (toDistance - fromDistance) * step / steps;
        moveTo(center - Point{distance / 2, 0}, 1);
        moveTo(beside(distance), 2);
    }
    release(1);
    release(2);
}

void Player::type(const std::string& text)
{
    device.window->typed.send(text);
    device.run(frameMillis);
}

void Player::pressKey(device::Key key)
{
    device::KeyEvent event{.key = key};
    device.window->sendKey(event);
    event.kind = device::KeyEvent::Kind::up;
    device.window->sendKey(event);
    device.run(frameMillis);
}

void Player::savePicture(const std::string& file)
{
    device::writeFile(file, device::encodePng(picture()));
}

Color Player::colorAt(double x, double y)
{
    const device::Image image = picture();
    const auto column = static_cast<std::size_t>(x * image.width / stage->stageWidth());
    const auto row = static_cast<std::size_t>(y * image.height / stage->stageHeight());
    const std::uint8_t* pixel = &image.pixels[(row * static_cast<std::size_t>(image.width) + column) * 4];
    return Color(pixel[0]) << 16 | Color(pixel[1]) << 8 | pixel[2];
}

void Player::film(std::string name, const Film::Options& options)
{
    _film = nullptr; // It writes its last pictures.
    if (Film::isWanted() && device.window->hasContext() && !as<UndrawnWindow>(device.window))
        _film = std::make_unique<Film>(display, device.frame, std::move(name), options);
}
