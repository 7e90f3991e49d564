#include "zezuvuro/ui/hud/FloatingRewards.h"

#include "corvex/core/ScreenManager.h"
#include "corvex/ui/SpriteBase.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/ui/hud/FloatingRewardManager.h"
#include "zezuvuro/ui/hud/Hud.h"

namespace zezuvuro {

namespace {

/// Stands for a reward where there is no HUD to show it.
class UnseenReward : public WaitingReward {
public:
    explicit UnseenReward(Callback<> onLanded) : _onLanded(std::move(onLanded)) {}
    Ref<SpriteBase> sprite() const override { return nullptr; }

protected:
    void onDispose() override
    {
        guard([&] { _onLanded.callOnce(); });
        WaitingReward::onDispose();
    }

private:
    Callback<> _onLanded;
};

} // namespace

RewardFlight flightOf(const AwardData& award, Point from)
{
    return {.from = from,
        .type = award.type(),
        .item = award.item,
        .amount = award.quantity(),
        .sendToGiftBox = award.sendToGiftBox};
}

Point stageCenter()
{
    const Rectangle stage = ScreenManager::instance()->bounds();
    return {stage.width / 2, stage.height / 2};
}

Ref<WaitingReward> showReward(RewardFlight flight)
{
    if (flight.item == PlayerInfo::CURRENCY_GUANO)
        flight.type = "guano"; // Of the currencies, only coins and zizazuvi have a counter.
    if (const Ref<Hud> hud = Hud::current())
        if (const Ref<WaitingReward> shown = hud->floatingRewardManager()->create(flight))
            return shown;
    return make<UnseenReward>(std::move(flight.onLanded));
}

void flyReward(RewardFlight flight)
{
    showReward(std::move(flight))->fly();
}

} // namespace zezuvuro
