#pragma once

#include "base/Error.h"
#include "corvex/analytics/QuentaErrorEvent.h"
#include "corvex/core/Runtime.h"

#include <vector>

namespace device {
class StoredRecord;
}

namespace corvex {

/// Remembers from run to run that definitions or assets were missing, which is what damaged downloads look like, and
/// decides early in the next start whether to clear the asset cache. It also remembers that the player asked for that.
///
/// At a start the game sets `settings`, calls initialize(), asks shouldClearCache(), and then reports what it did.
class AutoErrorHandler : public Object {
public:
    static constexpr Life life = Life::process;
    static Ref<AutoErrorHandler> instance() { return Runtime::current().service<AutoErrorHandler>(); }

    struct Settings {
        bool enabled = false; ///< Without it nothing is stored, and no clear is advised.
        bool autoClearEnabled = false;
        bool playerRequestClearEnabled = false;
        double clearCacheCooldown = 0; ///< Milliseconds after a clear in which one error is not enough for another.
        int consecutiveErrorsUntilClear = 0; ///< So many are enough at any time.
    };
    Settings settings;

    /// Loads what earlier runs left.
    void initialize();
    bool shouldClearCache() const;
    void recordCacheCleared();
    void recordCacheNotCleared();

    void recordError();
    /// At the player's wish. `source` names the dialog, for analytics.
    void requestClear(std::string source);

    // For the game to report, once analytics run.

    /// Failures of the store. The sender empties the list.
    std::vector<Ref<QuentaErrorEvent>>& getErrorEvents() { return _errorEvents; }
    /// Why the cache was cleared.
    const std::vector<std::string>& getActionSources() const { return _state.actionSources; }
    void clearActionSources();

    /// Whether a missing asset may come from a damaged download: not when it is a picture from the web.
    static bool isValidAssetManagerError(std::string_view assetName);
    /// The same for a missing record; the type as in "[class LayoutData]".
    static bool isValidStaticDataError(std::string_view type);

private:
    struct State {
        double lastClearDate = 0; // Unix time in milliseconds.
        bool errorLastSession = false;
        int consecutiveErrors = 0;
        bool playerRequestedClear = false;
        std::vector<std::string> actionSources;

        static void eachField(auto& self, auto&& field)
        {
            field("lastClearDate", self.lastClearDate);
            field("errorLastSession", self.errorLastSession);
            field("consecutiveErrors", self.consecutiveErrors);
            field("playerRequestedClear", self.playerRequestedClear);
            field("cachedActionSources", self.actionSources);
        }
    };

    void initializeOnce();
    Ref<device::StoredRecord> openStore(std::string_view function);
    void load();
    void save();
    void keepErrorEvent(std::string_view problem, std::string_view function, const Error* error = nullptr);

    State _state;
    bool _isInitialized = false;
    std::vector<Ref<QuentaErrorEvent>> _errorEvents;
};

} // namespace corvex
