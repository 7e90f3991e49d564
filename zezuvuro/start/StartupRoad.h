#pragma once

#include "base/Callback.h"
#include "base/Error.h"
#include "corvex/core/IUpdateable.h"
#include "corvex/core/Runtime.h"
#include "corvex/remote/http/Response.h"
#include "zezuvuro/core/save/SaveManager.h"

#include <string>
#include <string_view>

namespace device {
struct FailedFile;
}

namespace zezuvuro {

using namespace corvex;

class LoadingScreen;

/// The way from the started program to the farm that can be played: logo, connection, settings, files, the player, the
/// map. One object is one attempt; whatever still arrives for one that has failed or was given up changes nothing.
///
/// A step that fails or takes too long ends the attempt with the dialog of its error, whose button leads to a new one.
class StartupRoad : public Object, public IUpdateable {
public:
    enum class From {
        beginning, ///< Nothing is there yet.
        player,    ///< Settings and files are. Only the player is loaded again.
    };
    void start(From from);

    void update(double millis) override;

protected:
    void onDispose() override;

private:
    /// What has to go on in time. Time in the background does not count.
    struct TimeLimit {
        double millisLeft = 0;
        const char* error = nullptr; // None while nothing is waited for.
    };
    /// Parts of the loading bar, in percent.
    struct Stage {
        const char* textId;
        double begin;
        double end;
    };
    static constexpr Stage caching{"LOADING_CACHING", 0, 50};
    static constexpr Stage loading{"LOADING_LOADING", 50, 65};
    static constexpr Stage generating{"LOADING_GENERATING", 65, 80};
    static constexpr Stage finishing{"LOADING_FINISHING", 80, 100};

    // The steps, in their order.
    void showFirstScreen();
    void showLoadingScreen();
    void checkConnection();
    void checkConnectionAgain();
    void checkDeletion();
    void onDeletionStatus(const Response& reply);
    void loadSettings();
    void onSettings(const Response& reply);
    void askToDownload(double bytes);
    void download();
    void registerFiles();
    void makePlayer();
    void showIntro();
    void loadPlayer();
    void onPlayerLoaded(Event& event);
    void onPlayerLoadFailed();
    void preloadLayouts();
    void buildHud();
    void openFarm();
    void onFarmReady();
    void onScreenRemoved(Event& event);

    /// Runs a step. One that throws fails with this error.
    template <class Step> void attempt(const char* error, Step&& step);
    /// A callback for this attempt only: nothing happens when it is over.
    template <class... Args, class Step> Callback<void(Args...)> ifGoingOn(const char* error, Step step);
    void fail(const char* error, std::string_view reason);
    void failLoad(const char* error, const std::vector<device::FailedFile>& failed);
    void limitTime(double seconds, const char* error) { _limit = {seconds * 1000, error}; }
    void stopTimer() { _limit = {}; }
    void show(const Stage& stage, double progress = 0);

    Ref<LoadingScreen> _screen;
    double _reachedPercent = 0; // Where the present stage begins.
    TimeLimit _limit;
    Ref<Hold> _heldSaves; // Until the farm is there.
    Value _settings;      // The reply, until the files are there.
};

} // namespace zezuvuro
