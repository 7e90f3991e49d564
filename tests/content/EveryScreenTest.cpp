#include "corvex/events/Events.h"
#include "corvex/ui/layout/Layout.h"
#include "corvex/ui/widget/NineSliceBorder.h"
#include "corvex/ui/widget/TextField.h"
#include "corvex/ui/widget/ThreeSliceSprite.h"
#include "corvex/ui/widget/TiledSprite.h"
#include "device/Folder.h"
#include "tests/support/gallery/Gallery.h"
#include "tests/support/ProjectFiles.h"

#include <gtest/gtest.h>

#include <cstdlib>
#include <filesystem>
#include <map>
#include <sstream>

namespace zezuvuro {

namespace {

struct Gallery : testing::TestWithParam<std::tuple<std::string, Tour>> {};

/// Where something stands in its parent.
struct Place {
    Ref<DisplayObject> object; // Held, so that no other one gets its address.
    Rectangle area;            // Without a size if that depends on what is in the object.

    explicit Place(const Ref<DisplayObject>& o) : object(o), area(o->x(), o->y(), 0, 0)
    {
        if (as<TextField>(o) || as<NineSliceBorder>(o) || as<ThreeSliceSprite>(o) || as<TiledSprite>(o))
            area = {o->x(), o->y(), o->width(), o->height()};
    }
    bool operator==(const Place& other) const
    {
        const auto isNear = [](double a, double b) { return std::abs(a - b) <= 1; };
        return isNear(area.x, other.area.x) && isNear(area.y, other.area.y) && isNear(area.width, other.area.width)
            && isNear(area.height, other.area.height);
    }
    std::string describe() const { return concat({area.x, ",", area.y, " ", area.width, "x", area.height}); }
};
using Places = std::map<const DisplayObject*, Place>;

Places placesOnStage(const ScreenWorld& world)
{
    Places places;
    forEachShown(world.stage(), [&](const Ref<DisplayObject>& object) {
        if (object->name().starts_with(Layout::namePrefix)) // The parts of puppets never rest.
            places.emplace(object.get(), object);
    });
    return places;
}

/// Turns the window while a screen comes in: a phone that is turned back, a window that grows late.
class RestlessWindow : public Object {
public:
    explicit RestlessWindow(ScreenWorld& world) : _window(as<device::TestWindow>(world.device.window))
    {
        if (!_window) // The one that draws for PICTURES keeps its size.
            return;
        globalEvents()->listen(corvex::Events::SCREEN_ADDED, {this, [this] { _framesLeft = framesUntilTurned; }});
        world.device.frame.listen({this, [this](double) { onFrame(); }});
    }

private:
    static constexpr int framesUntilTurned = 9, framesTurned = 4;

    void onFrame()
    {
        if (_framesLeft > 0 && --_framesLeft == framesTurned)
            _window->resize(1000, 1280);
        else if (_framesLeft == 0 && std::exchange(_framesLeft, -1) == 0)
            _window->resize(800, 1280);
    }

    Ref<device::TestWindow> _window;
    int _framesLeft = -1;
};

/// Constraints are applied anew with each size of the window, and must not undo what code has arranged.
void resizeThereAndBack(ScreenWorld& world)
{
    const auto window = as<device::TestWindow>(world.device.window);
    if (!window) // The one that draws for PICTURES keeps its size.
        return;
    std::vector<Places> before{placesOnStage(world)};
    for (const double seconds : {0.13, 0.29, 0.41}) { // What moves by itself is left out.
        world.pass(seconds);
        before.push_back(placesOnStage(world));
    }
    for (const int width : {1000, 800}) {
        window->resize(width, 1280);
        world.pass(0.1);
    }
    const Places after = placesOnStage(world);
    for (const auto& [object, place] : before.back()) {
        const auto isThere = [&](const Places& places) {
            return places.contains(object) && places.at(object) == place;
        };
        if (after.contains(object) && std::ranges::all_of(before, isThere))
            EXPECT_TRUE(isThere(after)) << layoutPathOf(*object) << " went from " << place.describe() << " to "
                                        << after.at(object).describe();
    }
}

} // namespace

/// ScreenCheck judges every screen while it is open. To look at them: PICTURES=folder ./test Gallery, and then
/// tools/gallery folder. With TALL=en, English gets the tall phone instead of German.
TEST_P(Gallery, everyScreenFitsItsTextsAndTheWindow)
{
    const auto& [language, tour] = GetParam();
    const char* tall = std::getenv("TALL");
    Tour::Visit visit{.language = language, .isOnTallPhone = language == (tall ? tall : "de")};
    if (!visit.isOnTallPhone) {
        visit.whenOpen = resizeThereAndBack;
        visit.prepare = [](ScreenWorld::Options& options) {
            options.beforeStart = [start = options.beforeStart, window = Ref<RestlessWindow>()](
                                      ScreenWorld& world) mutable {
                if (start)
                    start(world);
                window = make<RestlessWindow>(world);
            };
        };
    }
    tour.run(visit);
}

TEST(GalleryTours, openEveryScreenThatHasAnOpenOfItsOwn)
{
    const std::set<std::string> leftOut{"AnimationDialog", // No series of pictures is shipped for it.
        "CheatDialog", "CheatSelectorDialog",              // For developers, in English.
        "ReconnectDialog",                                 // Only while a save fails: see DialogUtilTest.
        "SpeedUpOffer"};                                   // Opens a SpeedBuyDialog.
    std::string tours;
    for (const auto& file : std::filesystem::directory_iterator(projectFile("tests/support/gallery")))
        tours += device::readFile(file.path());
    int screens = 0;
    for (const auto& file : std::filesystem::recursive_directory_iterator(projectFile("zezuvuro/ui"))) {
        if (file.path().extension() != ".h")
            continue;
        std::istringstream header(device::readFile(file.path()));
        std::string name;
        for (std::string line; std::getline(header, line);) {
            if (line.starts_with("class ") && line.find(" : public ") != std::string::npos)
                name = line.substr(6, line.find(' ', 6) - 6);
            else if (line.starts_with("};"))
                name = "";
            if (name.empty() || !line.starts_with("    static ") || line.find(" open(") == std::string::npos)
                continue;
            ++screens;
            EXPECT_TRUE(tours.find("<" + name + ">") != std::string::npos || leftOut.contains(name))
                << "Open " << name << " in one of the tours of tests/support/gallery.";
        }
    }
    EXPECT_GT(screens, 60) << "The search does not fit the code any more.";
}

INSTANTIATE_TEST_SUITE_P(Each, Gallery, testing::Combine(testing::Values("en", "de"), testing::ValuesIn(allTours())),
    [](const auto& test) { return std::get<0>(test.param) + "_" + std::get<1>(test.param).name; });

} // namespace zezuvuro
