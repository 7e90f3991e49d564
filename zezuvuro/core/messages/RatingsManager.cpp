#include "zezuvuro/core/messages/RatingsManager.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "corvex/Corvex.h"
#include "corvex/NativeUtils.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/dialogs/PopupDialogs.h"
#include "zezuvuro/core/save/SaveManager.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

const std::string& currentVersion()
{
    return Corvex::platformProperties().clientVersion;
}

} // namespace

void RatingsManager::setRating(int rating)
{
    _rating = rating;
    setPromptState(STATE_RATED);
    sendAnalytic(make<QuentaActionEvent>("RateGame", numberToText(rating)));
}

void RatingsManager::setPromptState(PromptState state)
{
    _promptState = state;
    flagForSave();
}

void RatingsManager::checkForRatingsPrompt(bool forceOpen)
{
    const bool isDue =
        CoreEngine::playerInfo()->level() >= TweakableData::getTweakableAsInt("ratingsPromptMinimumLevel")
        && CoreEngine::currentTime().millis >= _nextPromptMillis;
    if (!TweakableData::isRatingsPromptEnabled() || !(forceOpen || isDue))
        return;
    if (_promptState == STATE_NEVER && !forceOpen)
        return;
    if (_promptState != STATE_RATED)
        showPrompt(_lastVersionPrompted.empty() ? "RATINGS_DIALOG_CONTENT" : "RATINGS_DIALOG_CONTENT_NEW_VERSION");
    else if (_lastVersionPrompted != currentVersion())
        showPrompt("RATINGS_DIALOG_CONTENT_NEW_VERSION");
    else if (forceOpen)
        DialogUtil::instance()->oneButtonConfirmation(
            {.title = "RATINGS_DIALOG_THANKS_TITLE", .message = "RATINGS_DIALOG_THANKS_CONTENT", .button = "OKAY"});
}

void RatingsManager::showPrompt(std::string_view message)
{
    const Ref<NativeUtils> device = NativeUtils::instance();
    if (!device->isRateAppSupported())
        return PopupDialogs::instance()->ratingsDialog(message, method<&RatingsManager::handlePromptDisplayed>(this));
    device->requestRateApp(); // It does not report the player's answer.
    setPromptState(STATE_RATED);
    handlePromptDisplayed();
}

void RatingsManager::handlePromptDisplayed()
{
    waitAtLeast(1000.0 * TweakableData::getTweakableAsInt("ratingsPromptLaterDelay"));
    _lastVersionPrompted = currentVersion();
    flagForSave();
}

void RatingsManager::waitAtLeast(double millis)
{
    _nextPromptMillis = std::max(_nextPromptMillis, CoreEngine::currentTime().millis + millis);
}

void RatingsManager::reset()
{
    _rating = 0;
    _promptState = STATE_NEW;
    _nextPromptMillis = 0;
    _lastVersionPrompted.clear();
    _lastVersionPlayed.clear();
}

void RatingsManager::deserialize(const Value& saved)
{
    if (saved.isRecord())
        readFields(*this, saved);
    if (std::isnan(_nextPromptMillis))
        _nextPromptMillis = 0;
    if (!_lastVersionPlayed.empty() && _lastVersionPlayed != currentVersion())
        waitAtLeast(1000.0 * TweakableData::getTweakableAsInt("ratingsPromptNewVersionDelay"));
    _lastVersionPlayed = currentVersion();
}

} // namespace zezuvuro
