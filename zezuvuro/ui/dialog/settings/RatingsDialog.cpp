#include "zezuvuro/ui/dialog/settings/RatingsDialog.h"

#include "corvex/analytics/AnalyticsManager.h"
#include "corvex/analytics/QuentaEvents.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/core/links.h"
#include "zezuvuro/core/messages/RatingsManager.h"
#include "zezuvuro/data/static/TweakableData.h"

namespace zezuvuro {

namespace {

constexpr double secondsBetweenStars = 0.08;
constexpr double secondsBetweenWaves = 1;

/// Up to 1.2 in 0.15 s, and back in the same time.
double pulseScale(double seconds)
{
    return 1 + 0.2 * std::max(0.0, 1 - std::abs(seconds / 0.15 - 1));
}

void leaveForPageOf(int rating)
{
    if (rating >= TweakableData::getTweakableAsInt("ratingsPromptAppStoreThreshold"))
        return openLink(TweakableData::getRatingsUrl());
    constexpr std::string_view feedbackPage = "ratingsPromptLowRatingUrl";
    if (!TweakableData::hasTweakable(feedbackPage))
        return;
    Value query = deviceQuery();
    query.set("rating", rating);
    openLink(TweakableData::getTweakableAsString(feedbackPage), query);
}

Callback<> postpone(RatingsManager::PromptState state, const char* analyticSource)
{
    return unowned([=] {
        RatingsManager::instance()->setPromptState(state);
        sendAnalytic(make<QuentaActionEvent>("RateGame", analyticSource));
    });
}

} // namespace

void RatingsDialog::open(std::string message, Callback<> onShown)
{
    openScreen<RatingsDialog>("ratingsDialog", SCREEN_LAYER_CONFIRMATION, [=](RatingsDialog& dialog) mutable {
        dialog.setup({.titleStringId = "RATINGS_DIALOG_TITLE",
            .contentStringId = message,
            .btnYesStringId = "RATINGS_DIALOG_CONFIRM"});
        dialog.setRating(0);
        onShown.callOnce();
    });
}

void RatingsDialog::init()
{
    GenericDialog::init();
    int rating = 0;
    for (Ref<ButtonBase>& star : _starButtons) {
        ++rating;
        star = onTap(concat({"starContainer.star", rating}), {this, [this, rating] { setRating(rating); }});
    }
}

void RatingsDialog::setRating(int rating)
{
    _currentRating = rating;
    _pulseSeconds = 0;
    _btnYes->setEnabled(rating > 0);
    for (int star = 0; star < std::ssize(_starButtons); ++star)
        _starButtons[std::size_t(star)]->setUpAsset(star < rating ? "star_on" : "star_off");
}

/// A wave runs through the stars until one is tapped. From then on, each tap pulses the lit ones once.
void RatingsDialog::onUpdateBeforeChildren(double millis)
{
    GenericDialog::onUpdateBeforeChildren(millis);
    _pulseSeconds += millis / 1000;
    for (int star = 0; star < std::ssize(_starButtons); ++star) {
        const double inWave = std::fmod(_pulseSeconds, secondsBetweenWaves) - star * secondsBetweenStars;
        const double afterTap = star < _currentRating ? _pulseSeconds : 0;
        _starButtons[std::size_t(star)]->setScale(pulseScale(_currentRating == 0 ? inWave : afterTap));
    }
}

void RatingsDialog::okay()
{
    if (!canAnswer())
        return;
    const int rating = _currentRating;
    GenericDialog::okay();
    RatingsManager::instance()->setRating(rating);
    leaveForPageOf(rating);
}

void RatingsDialog::close()
{
    if (!canAnswer())
        return;
    GenericDialog::close();
    DialogUtil::instance()->decisionDialog({.title = "RATINGS_DIALOG_LATER_TITLE",
        .message = "RATINGS_DIALOG_LATER_CONTENT",
        .accept = "RATINGS_DIALOG_NEVER_BUTTON",
        .cancel = "RATINGS_DIALOG_LATER_BUTTON",
        .accepting = Accepting::refuses,
        .onAccept = postpone(RatingsManager::STATE_NEVER, "never"),
        .onCancel = postpone(RatingsManager::STATE_LATER, "later")});
}

} // namespace zezuvuro
