#include "zezuvuro/ui/dialog/levelUp/LevelUpRewardsDialog.h"

#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/serialization/rewards/RewardRoute.h"
#include "zezuvuro/data/static/PlayerLevelData.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"

namespace zezuvuro {

namespace {

void collectLevel(LevelUpRewardsDialog::Request request)
{
    if (!CoreEngine::isPlaying())
        return; // The saved player has not reached the level yet.
    for (const RewardType store : CoreEngine::playerInfo()->giveLevelRewards(request.level))
        DialogUtil::instance()->showGiftBoxOverflowDialog(store);
    request.onCollected.callOnce();
}

} // namespace

void LevelUpRewardsDialog::open(Request request)
{
    openScreen<LevelUpRewardsDialog>("levelUpRewardsDialog", SCREEN_LAYER_CONFIRMATION,
        [request](LevelUpRewardsDialog& dialog) { dialog.show(request); },
        {.placement = OpenOptions::queue, .onFailed = unowned([request] { collectLevel(request); })});
}

void LevelUpRewardsDialog::show(const Request& request)
{
    requireLayoutItem<TextField>("levelText")->setTextString(numberToText(request.level));

    if (const Ref<PlayerLevelData> level = PlayerLevelData::getLevelDataForLevel(request.level))
        _rewards = level->rewards();
    std::vector<Ref<RewardListItem>> cards;
    for (const Ref<AwardData>& reward : _rewards)
        cards.push_back(RewardListItem::create(*reward));
    showCards(cards);
    sparkle(cards.size() < 2 ? "DialogSparklesSmall" : "DialogSparklesSmallRectangle", 0.5);
    _request = request; // Last: what fails before is collected without the dialog.
}

void LevelUpRewardsDialog::onConfirmClick()
{
    answer({this, [this] {
                const std::vector<Ref<WaitingReward>> flights = showFlights();
                collect();
                for (const Ref<WaitingReward>& flight : flights)
                    flight->fly();
            }});
}

/// Before the grant, so that the counters wait for the landings.
std::vector<Ref<WaitingReward>> LevelUpRewardsDialog::showFlights() const
{
    constexpr double secondsBetweenFlights = 0.08;
    std::vector<Ref<WaitingReward>> flights;
    const std::vector<Point> places = cardPlaces();
    for (std::size_t i = 0; i < _rewards.size(); ++i) {
        const RewardRoute route = routeReward(*_rewards[i], RewardRoad::levelUp);
        if (!route.flies)
            continue;
        RewardFlight flight = flightOf(*_rewards[i], places[i]);
        flight.sendToGiftBox = route.toGiftBox;
        flight.delaySeconds = static_cast<double>(i) * secondsBetweenFlights;
        flights.push_back(showReward(std::move(flight)));
    }
    return flights;
}

void LevelUpRewardsDialog::collect()
{
    if (_request.level > 0 && !std::exchange(_isCollected, true))
        collectLevel(_request);
}

void LevelUpRewardsDialog::onDispose()
{
    collect();
    RewardCardsDialog::onDispose();
}

} // namespace zezuvuro
