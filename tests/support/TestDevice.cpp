#include "tests/support/TestDevice.h"

#include "device/desktop/SdlWindow.h"

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <thread>

namespace device {

void TestWindow::resize(int width, int height)
{
    _width = width;
    _height = height;
    resized.send();
}

std::string TestDevice::newFolder()
{
    std::string path = (std::filesystem::temp_directory_path() / "zezuvuro-test-XXXXXX").string();
    if (!mkdtemp(path.data()))
        throw Error("There is no place for the files of a test.");
    return path;
}

TestDevice::TestDevice(Graphics graphics) : TestDevice(graphics, make<ManualClock>()) {}

TestDevice::TestDevice(Graphics graphics, Ref<ManualClock> ownClock)
    : Device(ownClock), manualClock(ownClock), folder(newFolder())
{
    app = {"test.app", "Test", "1.0"};
    if (graphics == Graphics::real)
        window = make<SdlWindow>("Test", 800, 1280);
    else
        window = make<TestWindow>();
    resources = make<Folder>(folder + "/resources");
    storage = make<Folder>(folder + "/storage");
    cache = make<Folder>(folder + "/cache");
    documents = make<Folder>(folder + "/documents");
    keyValues = make<KeyValueStore>(make<Folder>(folder + "/records"));
}

TestDevice::~TestDevice()
{
    std::error_code ignored;
    std::filesystem::remove_all(folder, ignored);
}

void TestDevice::openWindow(int width, int height)
{
    if (const auto unseen = as<TestWindow>(window))
        return unseen->resize(width, height);
    window = nullptr;
    window = make<SdlWindow>("Test", width, height);
}

void TestDevice::run(double millis)
{
    for (double left = millis; left > 0; left -= frameMillis) {
        manualClock->advance(std::min(left, frameMillis));
        if (waitsForWorkers) { // Also for the work that this frame starts: else chance decides whether it ends in time.
            timers->runDue();
            http->poll();
            workers->waitForAll();
        }
        round();
    }
}

void TestDevice::runUntil(const std::function<bool()>& isDone)
{
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(60);
    while (!isDone()) {
        if (std::chrono::steady_clock::now() > end)
            throw Error("What the test waits for has not happened within a minute.");
        run(frameMillis);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

} // namespace device
