#pragma once

#include "device/Image.h"
#include "device/Signal.h"
#include "stage/Display.h"

#include <map>

/// What a stage shows while time passes, as strips of pictures: NAME_01.png, NAME_02.png, … Each picture has its time
/// in seconds, and a ring where a finger is down. Player::film() starts one.
class Film {
public:
    struct Options {
        int everyNthFrame = 2;      ///< Of 60 a second.
        stage::Rectangle area = {}; ///< Of the stage, in points; else all of it.
        int width = 192;            ///< Of each picture, in pixels.
    };

    /// Whether the tests run with FILMS=folder.
    static bool isWanted();

    Film(const base::Ref<stage::Display>& display, device::Signal<double>& frame, std::string name, Options options);
    Film(const Film&) = delete;
    ~Film();

private:
    void onFrame(double seconds);
    void onPointer(const device::PointerEvent& event);
    void addPicture();
    void writeStrip();

    const base::Ref<stage::Display> _display;
    const base::Ref<base::Object> _listener = base::make<base::Object>();
    const std::string _name;
    const Options _options;

    std::map<int, stage::Point> _fingers; // On the stage.
    int _frames = 0;
    double _seconds = 0;
    std::vector<device::Image> _pictures; // Of the next strip.
    int _strips = 0;
};
