#pragma once

#include "tests/support/Film.h"
#include "tests/support/TestDevice.h"

/// Someone who plays a game on a device that nobody sees: looks at it, taps, drags. Time passes only when the test says
/// so, or while the player does something.
class Player {
public:
    using Graphics = device::TestDevice::Graphics;

    Player(device::TestDevice& itsDevice, const base::Ref<stage::Display>& itsDisplay);

    device::TestDevice& device;
    const base::Ref<stage::Display> display;
    const base::Ref<stage::Stage> stage;

    /// Only the last frame is drawn.
    void run(double millis);

    /// The object of this name, wherever it is; of layouts, the id is enough. Throws when there is none.
    base::Ref<stage::DisplayObject> find(std::string_view name) const;

    /// Where something is done: a point of the stage, or the middle of an object or of a named one.
    struct Spot {
        Spot(stage::Point p) : point(p) {}
        Spot(double x, double y) : point{x, y} {}
        Spot(const base::Ref<stage::DisplayObject>& o) : object(o) {}
        template <class T> Spot(const base::Ref<T>& o) : object(o) {}
        Spot(const char* n) : name(n) {}

        stage::Point point;
        base::Ref<stage::DisplayObject> object;
        std::string name;
    };
    void tap(const Spot& spot);
    void doubleTap(const Spot& spot);
    /// Puts a finger down, moves it there in steps, one for each frame, and lifts it.
    void drag(const Spot& from, const Spot& to, double millis = 200);
    /// Two fingers beside each other that change their distance.
    void pinch(const Spot& middle, double fromDistance, double toDistance, double millis = 200);
    // One thing at a time.
    void press(const Spot& spot, int finger = 1);
    void moveTo(const Spot& spot, int finger = 1);
    void release(int finger = 1);

    /// As if typed on a keyboard.
    void type(const std::string& text);
    void pressKey(device::Key key);

    device::Image picture() { return display->takePicture(); }
    void savePicture(const std::string& file);
    /// 0xRRGGBB at a point of the stage.
    stage::Color colorAt(double x, double y);

    /// With FILMS=folder, films what follows until the next film begins. Before the first one, the whole test is
    /// filmed, with ten pictures a second.
    void film(std::string name, const Film::Options& options = {});

private:
    stage::Point pointOf(const Spot& spot) const;
    void send(device::PointerEvent::Kind kind, int finger, stage::Point point);

    std::map<int, stage::Point> _fingers;
    std::unique_ptr<Film> _film;
};

struct HeadlessDevice {
    device::TestDevice ownDevice;
};

/// A stage of 800 by 1280 points without a screen, and a player for it. A picture takes three lines:
///
///     HeadlessGame game(device::TestDevice::Graphics::real);
///     game.stage->addChild(dialog);
///     game.savePicture("dialog.png");
class HeadlessGame : private HeadlessDevice, public Player {
public:
    explicit HeadlessGame(Graphics graphics = Graphics::none);
};
