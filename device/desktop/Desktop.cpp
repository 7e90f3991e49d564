#include "device/desktop/Desktop.h"

#include "device/desktop/SdlSoundOutput.h"
#include "device/desktop/SdlWindow.h"

#include <SDL.h>

#include <arpa/inet.h>
#include <chrono>
#include <csignal>
#include <cstdlib>
#include <filesystem>
#include <ifaddrs.h>
#include <malloc.h>
#include <net/if.h>
#include <unistd.h>

namespace device {

namespace {

class SystemClock : public Clock {
public:
    SteadyTime steadyTime() const override
    {
        return {std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - _start).count()};
    }
    WallTime wallTime() const override
    {
        return {std::chrono::duration<double, std::milli>(std::chrono::system_clock::now().time_since_epoch()).count()};
    }
    int utcOffsetMinutes(WallTime at) const override
    {
        const auto seconds = static_cast<std::time_t>(std::floor(at.millis / 1000));
        std::tm local{};
        tzset(); // The zone may have changed since the start, with a laptop on a journey.
        localtime_r(&seconds, &local);
        return static_cast<int>(local.tm_gmtoff / 60);
    }
    std::string timeZone() const override
    {
        std::string zone;
        if (const char* chosen = std::getenv("TZ"))
            zone = chosen;
        std::error_code unknown;
        if (zone.empty())
            zone = std::filesystem::read_symlink("/etc/localtime", unknown).string();
        const std::string_view folder = "zoneinfo/";
        if (const std::size_t place = zone.find(folder); place != zone.npos)
            zone = zone.substr(place + folder.size());
        return zone.empty() ? "UTC" : zone;
    }

private:
    std::chrono::steady_clock::time_point _start = std::chrono::steady_clock::now();
};

/// The first line of a small file of the system's, or nothing.
std::string firstLine(const char* path)
{
    try {
        const std::string content = readFile(path);
        return content.substr(0, content.find('\n'));
    } catch (const Error&) {
        return {};
    }
}

class DesktopSystem : public System {
public:
    std::string maker() const override { return firstLine("/sys/class/dmi/id/sys_vendor"); }
    std::string brand() const override { return maker(); }
    std::string model() const override { return firstLine("/sys/class/dmi/id/product_name"); }
    std::string version() const override
    {
        return concat({firstLine("/proc/sys/kernel/ostype"), " ", firstLine("/proc/sys/kernel/osrelease")});
    }
    std::string language() const override { return desktopLanguage(); }
    Memory memory() const override
    {
        const double page = static_cast<double>(sysconf(_SC_PAGESIZE));
        double allPages = 0, usedPages = 0;
        std::sscanf(firstLine("/proc/self/statm").c_str(), "%lf %lf", &allPages, &usedPages);
        return {usedPages * page, static_cast<double>(sysconf(_SC_AVPHYS_PAGES)) * page};
    }

    void copyText(const std::string& text) override { SDL_SetClipboardText(text.c_str()); }
    std::string copiedText() const override
    {
        const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), SDL_free);
        return text ? text.get() : "";
    }

protected:
    void openAllowedLink(const std::string& address) override { SDL_OpenURL(address.c_str()); }
};

/// Always has a connection: the backend may run on this very machine.
class DesktopNetwork : public Network {
public:
    std::vector<std::string> addresses() const override
    {
        std::vector<std::string> found;
        ifaddrs* all = nullptr;
        if (getifaddrs(&all) != 0)
            return found;
        for (const ifaddrs* one = all; one; one = one->ifa_next) {
            if (!one->ifa_addr || one->ifa_addr->sa_family != AF_INET || !(one->ifa_flags & IFF_UP))
                continue;
            char text[INET_ADDRSTRLEN] = "";
            inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(one->ifa_addr)->sin_addr, text, sizeof text);
            found.emplace_back(text);
        }
        freeifaddrs(all);
        return found;
    }
};

/// A file that only its user may read.
class FileKeychain : public Keychain {
public:
    explicit FileKeychain(Ref<KeyValueStore> store) : _store(std::move(store)) {}

    bool isSupported() const override { return true; }
    std::optional<std::string> read(const std::string& key) const override
    {
        const Value text = (*_store->open(record))[key];
        return text.isText() ? std::optional(std::string(text.text())) : std::nullopt;
    }
    void store(const std::string& key, const std::string& text) override
    {
        const Ref<StoredRecord> all = _store->open(record);
        all->set(key, text);
        all->flush();
    }

private:
    static constexpr const char* record = "keychain";

    Ref<KeyValueStore> _store;
};

/// Left to itself, the C library keeps the memory of freed pictures for later, once for each thread that decoded any.
void returnLargeBlocksToTheSystem()
{
#ifdef __GLIBC__
    mallopt(M_MMAP_THRESHOLD, 512 * 1024);
    mallopt(M_TRIM_THRESHOLD, 1024 * 1024);
#endif
}

/// The desktop groups windows by the app's id, and finds the app's entry in its menu by it.
void nameForDesktop(const AppInfo& app)
{
    SDL_SetHint(SDL_HINT_APP_NAME, app.name.c_str());
    for (const char* variable : {"SDL_VIDEO_X11_WMCLASS", "SDL_VIDEO_WAYLAND_WMCLASS"}) // SDL has no hint for it.
        setenv(variable, app.id.c_str(), 0);
}

/// SDL turns SIGINT and SIGTERM into a request to quit, but not the signal of a closed terminal.
void quitAtHangUp()
{
    if (std::signal(SIGHUP, [](int) { std::raise(SIGTERM); }) == SIG_IGN)
        std::signal(SIGHUP, SIG_IGN); // Started with nohup.
}

} // namespace

std::string DesktopSettings::dataFolder() const
{
    return data.empty() ? userFolder("XDG_DATA_HOME", ".local/share") + "/" + app.id : data;
}

std::string desktopLanguage()
{
    const std::unique_ptr<SDL_Locale, decltype(&SDL_free)> locales(SDL_GetPreferredLocales(), SDL_free);
    return locales && locales->language ? locales->language : "en";
}

void showFailureBox(const std::string& title, const std::string& message)
{
    const char* driver = std::getenv("SDL_VIDEODRIVER");
    if (!driver || std::string_view(driver) != "offscreen")
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, title.c_str(), message.c_str(), nullptr);
}

Desktop::Desktop(const DesktopSettings& settings) : Device(make<SystemClock>())
{
    returnLargeBlocksToTheSystem();
    app = settings.app;
    nameForDesktop(app);
    const Ref<SdlWindow> ownWindow = make<SdlWindow>(app.name, settings.width, settings.height);
    ownWindow->focusLost.listen({ownWindow, [this] { focusLost.send(); }});
    window = ownWindow;
    quitAtHangUp();
    sound = make<SdlSoundOutput>(clock);

    const std::string data = settings.dataFolder();
    resources = make<Folder>(settings.resources);
    if (!settings.icon.empty())
        ownWindow->setIcon(resources->read(settings.icon));
    storage = make<Folder>(data + "/storage");
    documents = make<Folder>(data + "/documents");
    cache = make<Folder>(data + "/cache"); // Not in ~/.cache, which all farms of one user would share.
    keyValues = make<KeyValueStore>(make<Folder>(data + "/records"));

    system = make<DesktopSystem>();
    network = make<DesktopNetwork>();
    keychain = make<FileKeychain>(keyValues);
}

void Desktop::rest()
{
    // Showing a frame waits for the screen. Where it does not (no screen, an old driver, a window out of sight), we do.
    const double frameMillis = window->isActive() ? 1000 / window->refreshRate() : 100;
    const SteadyTime now = clock->steadyTime();
    _frameEnd = std::max(_frameEnd + frameMillis, now + -frameMillis); // What a long frame took is not made up for.
    if (const double left = _frameEnd - now; left >= 1)
        SDL_Delay(static_cast<std::uint32_t>(left));
}

} // namespace device
