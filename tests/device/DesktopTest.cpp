#include "device/desktop/Desktop.h"

#include "tests/support/ProjectFiles.h"
#include "tests/support/TestDevice.h"

#include <gmock/gmock.h>
#include <SDL2/SDL.h>

#include <cstdlib>
#include <pwd.h>
#include <unistd.h>

namespace device {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;

/// Another value for a variable of the environment, or none, until the end of the test.
class Environment {
public:
    Environment(const char* name, std::optional<std::string> value) : _name(name)
    {
        if (const char* old = std::getenv(name))
            _old = old;
        set(value);
    }
    ~Environment() { set(_old); }

private:
    void set(const std::optional<std::string>& value) { value ? setenv(_name, value->c_str(), 1) : unsetenv(_name); }

    const char* _name;
    std::optional<std::string> _old;
};

struct DesktopTest : testing::Test {
    TestDevice files; // For its folder.
    DesktopSettings settings{
        .app = {"test.app", "Test"}, .resources = files.folder, .data = files.folder, .width = 480, .height = 768};

    struct Player : Object {};
    Ref<Player> player = make<Player>();
    std::vector<std::string> seen;

    void watch(Desktop& desktop)
    {
        const auto note = [this](const PointerEvent& event) {
            const char* kinds[] = {"down", "move", "up", "cancel", "hover", "leave"};
            seen.push_back(concat({kinds[int(event.kind)], " ", event.id, " ", event.x}));
        };
        desktop.window->pointer.listen({player, note});
        desktop.window->deactivated.listen({player, [this] { seen.push_back("background"); }});
        desktop.focusLost.listen({player, [this] { seen.push_back("unfocused"); }});
        desktop.window->activated.listen({player, [this] { seen.push_back("awake"); }});
        desktop.window->typed.listen({player, [this](const std::string& text) { seen.push_back(text); }});
    }
};

void push(SDL_Event event)
{
    SDL_PushEvent(&event);
}

SDL_Event finger(Uint32 type, SDL_FingerID id, float x)
{
    SDL_Event event{};
    event.tfinger.type = type;
    event.tfinger.fingerId = id;
    event.tfinger.x = x;
    return event;
}

SDL_Event mouse(Uint32 type, int x)
{
    SDL_Event event{};
    event.type = type;
    if (type == SDL_MOUSEMOTION) {
        event.motion.x = x;
    } else {
        event.button.button = SDL_BUTTON_LEFT;
        event.button.x = x;
    }
    return event;
}

SDL_Event windowEvent(Uint8 kind)
{
    SDL_Event event{};
    event.type = SDL_WINDOWEVENT;
    event.window.event = kind;
    return event;
}

TEST_F(DesktopTest, fingersAndMouseArriveInPixelsAndAreCancelledInTheBackground)
{
    Desktop desktop(settings);
    watch(desktop);
    push(mouse(SDL_MOUSEMOTION, 5));
    push(mouse(SDL_MOUSEBUTTONDOWN, 6));
    push(mouse(SDL_MOUSEMOTION, 7));
    push(mouse(SDL_MOUSEBUTTONUP, 8));
    push(finger(SDL_FINGERDOWN, 901, 0.5F));
    push(finger(SDL_FINGERDOWN, 902, 0.25F));
    push(finger(SDL_FINGERUP, 901, 0.5F));
    push(finger(SDL_FINGERDOWN, 903, 0));
    push(windowEvent(SDL_WINDOWEVENT_MINIMIZED));
    push(finger(SDL_FINGERUP, 902, 0));
    desktop.round();
    EXPECT_THAT(seen,
        ElementsAre("hover 0 5", "down 0 6", "move 0 7", "up 0 8", "down 1 240", "down 2 120", "up 1 240", "down 1 0",
            "cancel 1 0", "cancel 2 120", "background"));
}

TEST_F(DesktopTest, anotherWindowInFrontOnlyEndsTouchesAndTheFocusWakesAMinimisedOne)
{
    Desktop desktop(settings);
    watch(desktop);
    push(mouse(SDL_MOUSEBUTTONDOWN, 6));
    push(finger(SDL_FINGERDOWN, 901, 0.5F));
    push(windowEvent(SDL_WINDOWEVENT_FOCUS_LOST));
    push(mouse(SDL_MOUSEMOTION, 7));
    desktop.round();
    EXPECT_TRUE(desktop.window->isActive());
    push(windowEvent(SDL_WINDOWEVENT_MINIMIZED));
    push(windowEvent(SDL_WINDOWEVENT_FOCUS_GAINED));
    push(windowEvent(SDL_WINDOWEVENT_RESTORED));
    desktop.round();
    EXPECT_THAT(seen,
        ElementsAre(
            "down 0 6", "down 1 240", "cancel 1 240", "cancel 0 6", "unfocused", "hover 0 7", "background", "awake"));
}

TEST_F(DesktopTest, withCtrlHeldTheMouseCanBeTwoFingers)
{
    Desktop desktop(settings);
    desktop.window->setSecondFingerSimulated(true);
    watch(desktop);
    SDL_SetModState(KMOD_LCTRL);
    push(mouse(SDL_MOUSEBUTTONDOWN, 100));
    desktop.round();
    SDL_SetModState(KMOD_NONE);
    push(mouse(SDL_MOUSEMOTION, 110));
    push(mouse(SDL_MOUSEBUTTONUP, 110));
    push(mouse(SDL_MOUSEMOTION, 120));
    desktop.round();
    EXPECT_THAT(seen,
        ElementsAre("down 0 100", "down -1 380", "move 0 110", "move -1 370", "up 0 110", "up -1 370", "hover 0 120"));
}

TEST_F(DesktopTest, theBackKeyClosesTheGameUnlessItIsHandled)
{
    Desktop desktop(settings);
    bool isHandled = true;
    desktop.window->key.listen({player, [&](KeyEvent& event) { event.isHandled = isHandled; }});
    SDL_Event escape{};
    escape.type = SDL_KEYDOWN;
    escape.key.keysym.sym = SDLK_ESCAPE;
    push(escape);
    desktop.round();
    EXPECT_FALSE(desktop.shouldQuit());
    isHandled = false;
    push(escape);
    desktop.round();
    EXPECT_TRUE(desktop.shouldQuit());
}

TEST_F(DesktopTest, theContextCanBeLostAndMadeAgain)
{
    Desktop desktop(settings);
    EXPECT_TRUE(desktop.window->hasContext());
    EXPECT_TRUE(desktop.window->glFunction("glClear"));
    desktop.window->contextLost.listen({player, [&] { seen.push_back(desktop.window->hasContext() ? "?" : "lost"); }});
    desktop.window->contextCreated.listen(
        {player, [&] { seen.push_back(desktop.window->hasContext() ? "created" : "?"); }});
    desktop.window->renewContext();
    EXPECT_THAT(seen, ElementsAre("lost", "created"));
}

TEST_F(DesktopTest, aMissingScreenOrDriverIsNamed)
{
    const Environment noX("DISPLAY", std::nullopt), noWayland("WAYLAND_DISPLAY", std::nullopt);
    for (const auto& driver : {std::optional<std::string>(), std::optional<std::string>("x11")}) {
        const Environment chosen("SDL_VIDEODRIVER", driver);
        EXPECT_THAT([&] { Desktop desktop(settings); }, ThrowsMessage<Error>(HasSubstr("There is no display")));
    }
    const Environment noGl("SDL_VIDEODRIVER", "dummy");
    EXPECT_THAT([&] { Desktop desktop(settings); }, ThrowsMessage<Error>(HasSubstr("The game needs OpenGL ES 3.0")));
}

TEST_F(DesktopTest, withoutASoundCardTheGameGoesOnInSilence)
{
    const Environment none("SDL_AUDIODRIVER", "no such driver");
    Desktop desktop(settings);
    const Ref<Sound> sound = make<Sound>(readFile(projectFile("tests/device/files/tap.mp3")), "tap.mp3");
    bool hasEnded = false;
    desktop.sound->play(sound)->ended.listen({player, [&](SoundChannel&) { hasEnded = true; }});
    for (int i = 0; i < 100 && !hasEnded; ++i)
        desktop.round();
    EXPECT_TRUE(hasEnded);
}

TEST_F(DesktopTest, theTimeOfDayFollowsALaptopOnItsJourney)
{
    const Desktop desktop(settings);
    for (const auto& [zone, hours] : {std::pair("UTC0", 0), {"JST-9", 9}, {"EST5", -5}}) {
        const Environment here("TZ", zone);
        EXPECT_EQ(desktop.clock->utcOffsetMinutes({0}), 60 * hours) << zone;
    }
}

TEST_F(DesktopTest, withoutAHomeInTheEnvironmentDataStillLiesInTheUsersOwn)
{
    settings.data.clear();
    const Environment data("XDG_DATA_HOME", {});
    for (const std::optional<std::string>& home : {std::optional<std::string>(), std::optional<std::string>("")}) {
        const Environment none("HOME", home);
        EXPECT_EQ(settings.dataFolder(), concat({getpwuid(getuid())->pw_dir, "/.local/share/test.app"}));
    }
}

TEST_F(DesktopTest, theKeychainSurvives)
{
    Desktop(settings).keychain->store("id", "abc");
    EXPECT_EQ(Desktop(settings).keychain->read("id"), "abc");
    EXPECT_EQ(Desktop(settings).keychain->read("other"), std::nullopt);
}

TEST_F(DesktopTest, opensOnlyLinksForABrowser)
{
    EXPECT_THROW(files.system->openLink("file:///etc/passwd"), Error);
    EXPECT_NO_THROW(files.system->openLink("https://example.com"));
}

} // namespace
} // namespace device
