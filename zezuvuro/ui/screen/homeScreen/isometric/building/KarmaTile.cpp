#include "zezuvuro/ui/screen/homeScreen/isometric/building/KarmaTile.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/karma/KarmaManager.h"
#include "zezuvuro/core/tutorial/TutorialFlags.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/MapItemData.h"
#include "zezuvuro/data/static/TweakableData.h"
#include "zezuvuro/event/PlayerInfoUpdateEventData.h"
#include "zezuvuro/ui/flow/karmaEntry.h"
#include "zezuvuro/ui/widget/PuppetView.h"

namespace zezuvuro {

namespace {

constexpr const char* source = "karmaTrailer";

bool isContestRunning()
{
    return KarmaManager::instance()->isContestRunning();
}

} // namespace

void KarmaTile::init()
{
    _puppet = requireLayoutItem<PuppetView>("building.picture.puppet");
    hideWhileTutorialFlag(TUTORIAL_FLAG_HIDE_CONTRAPTIONS);
    KarmaManager::instance()->listen(KarmaManager::KARMA_CONTEST_UPDATED, method<&KarmaTile::refreshIfShown>(this));
    BuildingTile::init();
}

void KarmaTile::refresh(bool needsDataReset)
{
    BuildingTile::refresh(needsDataReset);
    _puppet->show(animation());
    showBubble(animation() == ANIM_ATTRACT);
}

std::string_view KarmaTile::animation() const
{
    if (TweakableData::getKarmaDisabled() || lockedUntil())
        return ANIM_IDLE;
    const Ref<KarmaManager> karma = KarmaManager::instance();
    if ((karma->playAttract || karma->hasContestResults()) && !isVisiting())
        return ANIM_ATTRACT;
    return isContestRunning() ? ANIM_ACTIVE : ANIM_IDLE;
}

/// The first contest comes with the reply to the next save.
void KarmaTile::onPlayerInfoUpdated(const PlayerInfoUpdateEventData& change)
{
    BuildingTile::onPlayerInfoUpdated(change);
    if (change.levelChanged && player()->level() == as<MapItemData>(_tileData)->unlockLevel)
        KarmaManager::instance()->setBusy(true);
}

void KarmaTile::onButtonTouch()
{
    const Ref<KarmaManager> karma = KarmaManager::instance();
    if (const std::optional<int> lock = lockedUntil()) {
        CoreEngine::logFirstActionAfterTutorial("KarmaLevelLocked", false);
        showLevelBubble(*lock);
    } else if (player()->profileName.empty()) {
        askForKarmaName(source, method<&KarmaTile::onButtonTouch>(this));
    } else if (TweakableData::getKarmaDisabled()) {
        CoreEngine::logFirstActionAfterTutorial("KarmaDisabled", false);
        say("COMING_SOON");
    } else if (karma->isBusy()) {
        CoreEngine::logFirstActionAfterTutorial("KarmaTrailerBusy");
        say("KARMA_TRAILER_BUSY", isContestRunning());
    } else if (karma->isFTUE && (isVisiting() || !(isContestRunning() || karma->hasContestResults()))) {
        CoreEngine::logFirstActionAfterTutorial("KarmaFTUE_ComingSoon");
        say("COMING_SOON");
    } else {
        CoreEngine::logFirstActionAfterTutorial(karma->isFTUE ? "KarmaFTUE" : "KarmaScreen");
        enterKarma(source);
    }
}

void KarmaTile::say(std::string_view textId, bool hasInvertedTail)
{
    Value settings = _levelBubbleSettings.copy();
    settings.set("locId", textId);
    settings.set("invertTail", hasInvertedTail);
    showSpeechBubble(settings);
}

} // namespace zezuvuro
