#include "zezuvuro/ui/hud/FloatingRewardManager.h"

#include "corvex/core/LayoutManager.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/utils/LogFailure.h"
#include "stage/Easing.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/core/ZeZuvuroSounds.h"
#include "zezuvuro/ui/hud/element/CollectionButton.h"
#include "zezuvuro/ui/hud/element/CurrencyBar.h"
#include "zezuvuro/ui/hud/element/GiftBoxButton.h"
#include "zezuvuro/ui/hud/element/LevelPotLeaf.h"
#include "zezuvuro/ui/hud/element/StashButton.h"
#include "zezuvuro/ui/hud/FloatingReward.h"
#include "zezuvuro/ui/hud/Hud.h"

#include <algorithm>

namespace zezuvuro {

namespace {

constexpr int pooledWithoutText = 20;
constexpr int pooledWithText = 10;
constexpr double secondsAcross = 0.9;
constexpr double secondsUp = 1;

/// Rising in pitch, for coins that land one after the other.
constexpr SoundClass coinSounds[] = {{"embedded/sounds/sfx_coin1.mp3"}, {"embedded/sounds/sfx_coin2.mp3"},
    {"embedded/sounds/sfx_coin3.mp3"}, {"embedded/sounds/sfx_coin4.mp3"}, {"embedded/sounds/sfx_coin5.mp3"},
    {"embedded/sounds/sfx_coin6.mp3"}};
constexpr double secondsBetweenRows = 0.5;
constexpr SoundClass goodsSound{"embedded/sounds/sfx_collect_goods.mp3"};

Ref<FloatingReward> buildSprite(bool hasText)
{
    return as<FloatingReward>(
        LayoutManager::instance()->createLayout(hasText ? "floatingReward" : "floatingRewardNoText"));
}

Ref<ScreenBase> effectsScreen()
{
    return ScreenManager::instance()->getCurrentScreen(SCREEN_LAYER_EFFECTS);
}

} // namespace

struct FloatingRewardManager::Flight : Object {
    /// `abandoned`: its producer dropped it without flying it, so it flies with the next tick.
    enum class Phase { waiting, abandoned, flying, hit, over };

    RewardFlight request;
    Ref<FloatingReward> sprite;
    IFloatingRewardTarget* target = nullptr; // Null for a type without an element.
    Phase phase = Phase::waiting;
    Point to;
    double elapsedSeconds = 0; // Negative during the delay.
};

class FloatingRewardManager::Waiting : public WaitingReward {
public:
    Waiting(FloatingRewardManager* manager, Ref<Flight> flight) : _manager(manager), _flight(std::move(flight)) {}
    ~Waiting() override
    {
        if (isWaiting())
            _flight->phase = Flight::Phase::abandoned;
    }

    Ref<SpriteBase> sprite() const override { return isWaiting() ? _flight->sprite : nullptr; }

protected:
    void onDispose() override
    {
        if (isWaiting())
            _manager->launch(*_flight);
        else // The HUD has ended meanwhile.
            logFailure(this, [&] { _flight->request.onLanded.callOnce(); });
        WaitingReward::onDispose();
    }

private:
    bool isWaiting() const { return _flight->phase == Flight::Phase::waiting; }

    WeakRef<FloatingRewardManager> _manager;
    Ref<Flight> _flight;
};

FloatingRewardManager::FloatingRewardManager(Hud& hud) : _hud(hud)
{
    for (int i = 0; i < pooledWithoutText + pooledWithText; ++i)
        _freeSprites.push_back(buildSprite(i >= pooledWithoutText));
}

void FloatingRewardManager::onDispose()
{
    for (const Ref<Flight>& flight : std::exchange(_flights, {})) {
        const bool isHeldByProducer = std::exchange(flight->phase, Flight::Phase::over) == Flight::Phase::waiting;
        flight->sprite->removeFromParent(Then::dispose);
        if (!isHeldByProducer)
            logFailure(this, [&] { flight->request.onLanded.callOnce(); });
    }
    for (const Ref<FloatingReward>& sprite : std::exchange(_freeSprites, {}))
        sprite->dispose();
    Object::onDispose();
}

bool FloatingRewardManager::isAnyFlying()
{
    const Ref<Hud> hud = Hud::current();
    return hud && hud->floatingRewardManager()->numRewardsInUse() > 0;
}

IFloatingRewardTarget* FloatingRewardManager::targetOf(const RewardFlight& request) const
{
    if (request.sendToGiftBox)
        return _hud.giftBoxButton().get();
    if (request.type == "currency")
        return _hud.counterOf(request.item).get();
    if (request.type == "experience")
        return _hud.levelPotLeaf().get();
    if (request.type == "card")
        return _hud.collectionButton().get();
    return StashButton::receives(request.type) ? _hud.stashButton().get() : nullptr;
}

// The pool

Ref<FloatingReward> FloatingRewardManager::takeSprite(bool hasText)
{
    const auto found = std::ranges::find_if(_freeSprites, [&](const auto& each) { return each->hasText() == hasText; });
    if (found == _freeSprites.end())
        return buildSprite(hasText);
    const Ref<FloatingReward> sprite = *found;
    _freeSprites.erase(found);
    return sprite;
}

void FloatingRewardManager::putBack(const Ref<FloatingReward>& sprite)
{
    sprite->removeFromParent();
    if (!sprite->isDisposed()) // A producer that took it as a child may have ended.
        _freeSprites.push_back(sprite);
}

// Flights

Ref<WaitingReward> FloatingRewardManager::create(const RewardFlight& request)
{
    const Ref<ScreenBase> screen = effectsScreen();
    if (!screen)
        return nullptr;
    const auto flight = make<Flight>();
    flight->request = request;
    flight->target = targetOf(request);
    flight->sprite = takeSprite(request.amount > 1);
    logFailure(this, [&] { flight->sprite->setup(request.type, request.item, request.amount); });
    flight->sprite->setPosition(request.from);
    screen->addChild(flight->sprite);
    _flights.push_back(flight);
    if (flight->target)
        flight->target->onFloatingRewardCreated(request.type, request.amount);
    return make<Waiting>(this, flight);
}

void FloatingRewardManager::launch(Flight& flight)
{
    const Ref<FloatingReward> sprite = flight.sprite;
    if (sprite->stage())
        flight.request.from = sprite->parent()->localToGlobal(sprite->position());
    if (const Ref<ScreenBase> screen = effectsScreen(); screen && !sprite->isDisposed() && sprite->parent() != screen)
        screen->addChild(sprite);
    sprite->setPosition(flight.request.from);
    sprite->setVisible(flight.request.delaySeconds <= 0);
    flight.elapsedSeconds = -flight.request.delaySeconds;
    flight.to = flight.target ? flight.target->landingPoint() : Point();
    flight.phase = Flight::Phase::flying;
    if (flight.request.type != "experience") // It comes with nearly everything that the player does.
        playEffect(StashButton::receives(flight.request.type) ? goodsSound : ZeZuvuroSounds::collect,
            {.alreadyPlaying = AlreadyPlaying::ignore});
    if (!flight.target)
        guard([&] { flight.request.onLanded.callOnce(); });
}

void FloatingRewardManager::update(double millis)
{
    const double seconds = std::min(millis / 1000, Motion::maxTickSeconds());
    _secondsSinceCoin += seconds;
    // A landing may start more flights, or end the HUD.
    for (std::size_t i = 0, count = _flights.size(); i < std::min(count, _flights.size()); ++i) {
        const Ref<Flight> flight = _flights[i];
        if (flight->phase == Flight::Phase::abandoned)
            launch(*flight);
        else if (flight->phase != Flight::Phase::waiting)
            advance(*flight, seconds);
    }
    std::erase_if(_flights, [](const Ref<Flight>& flight) { return flight->phase == Flight::Phase::over; });
}

void FloatingRewardManager::advance(Flight& flight, double seconds)
{
    static const Easing easeIn = easingNamed("easeIn");
    const double time = flight.elapsedSeconds += seconds;
    if (time < 0)
        return;
    RewardFlight& request = flight.request;
    if (!flight.sprite->visible()) { // Its delay is over.
        flight.sprite->setVisible(true);
        flight.sprite->playBurst();
    }
    flight.sprite->setX(std::lerp(request.from.x, flight.to.x, std::min(time / secondsAcross, 1.0)));
    flight.sprite->setY(std::lerp(request.from.y, flight.to.y, easeIn(std::min(time / secondsUp, 1.0))));

    if (flight.phase == Flight::Phase::flying && time >= secondsAcross) {
        flight.phase = Flight::Phase::hit;
        if (request.item == "coins")
            playCoin();
        if (flight.target)
            guard(
                [&] { flight.target->onFloatingRewardHit(request.type, request.amount, std::move(request.onLanded)); });
    } else if (time >= secondsUp) {
        flight.phase = Flight::Phase::over;
        putBack(flight.sprite);
    }
}

void FloatingRewardManager::playCoin()
{
    if (_secondsSinceCoin > secondsBetweenRows)
        _coinsInARow = 0;
    _secondsSinceCoin = 0;
    playEffect(coinSounds[std::min(_coinsInARow++, std::size(coinSounds) - 1)]);
}

} // namespace zezuvuro
