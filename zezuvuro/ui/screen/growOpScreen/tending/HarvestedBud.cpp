#include "zezuvuro/ui/screen/growOpScreen/tending/HarvestedBud.h"

#include "base/Random.h"
#include "corvex/core/ScreenManager.h"
#include "corvex/ui/screen/ScreenBase.h"
#include "stage/Easing.h"
#include "stage/Image.h"
#include "zezuvuro/core/dialogs/ScreenLayers.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/ItemData.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/screen/growOpScreen/GrowOpScreen.h"
#include "zezuvuro/ui/widget/Motion.h"

#include <algorithm>
#include <array>
#include <cmath>
#include <numbers>

namespace zezuvuro {

/// For the rewards of one bud, in one of the rows above each other.
struct RewardPlace : Object {
    RewardPlace(int r, double at) : row(r), x(at) {}

    const int row; ///< The lowest one, 0, is the floor.
    const double x;
    bool isFree = false; ///< The rewards have flown away.
};

namespace {

constexpr double MAX_BUD_DISTANCE = 150;
constexpr double MIN_BUD_HEIGHT = 50, MAX_BUD_HEIGHT = 150;
constexpr double MIN_BUD_ROTATION = 15, MAX_BUD_ROTATION = 90;
constexpr double BOUNCE1_DISTANCE = 74, BOUNCE2_DISTANCE = 17;
constexpr double FLOOR_SHARE = 0.90625; // Of the stage's height.
constexpr double POP_SCALE = 1.5;       // It swells as it leaves the plant.
/// The star flies to the left of what the bud becomes, so it also starts there. Their numbers must not touch.
constexpr double REWARD_OFFSET = 44;
/// Where many buds lie, their rewards rise to rows above each other.
constexpr int REWARD_ROWS = 3;
constexpr double REWARD_ROW_HEIGHT = 104, NUMBER_WIDTH = 84;

constexpr double POP_UP_ANIM_TIME = 0.23, FALL_ANIM_TIME = 0.57, BOUNCE_ANIM_TIME = 0.13;
constexpr double LANDING_TIME = POP_UP_ANIM_TIME + FALL_ANIM_TIME;
constexpr double TOTAL_ANIM_TIME = LANDING_TIME + 4 * BOUNCE_ANIM_TIME;
constexpr double FLASH_TIME = 0.3;
constexpr double REST_TIME = 0.2;
// From when it has a place for its rewards.
constexpr double FADE_OUT_ANIM_TIME = 0.5;
constexpr double REWARD_DELAY = 0.05, REWARD_FADE_TIME = 0.33;

double between(double min, double max)
{
    return min + (max - min) * PlainRandom::next();
}

double progress(double seconds, double duration, std::string_view easing = "linear")
{
    return easingNamed(easing)(std::clamp(seconds / duration, 0.0, 1.0));
}

/// The places that are taken.
class RewardPlaces : public Object {
public:
    static constexpr Life life = Life::untilAnyRestart;
    static Ref<RewardPlaces> instance() { return Runtime::current().service<RewardPlaces>(); }

    /// None while the rewards of other buds are in all rows there. They soon fly away.
    Ref<RewardPlace> findFree(double x, double width);

private:
    std::vector<WeakRef<RewardPlace>> _taken;
};

Ref<WaitingReward> showUnseen(RewardFlight flight)
{
    const Ref<WaitingReward> reward = showReward(std::move(flight));
    if (const Ref<SpriteBase> sprite = reward->sprite())
        sprite->setVisible(false);
    return reward;
}

Ref<RewardPlace> RewardPlaces::findFree(double x, double width)
{
    std::array<bool, REWARD_ROWS> isTaken{};
    std::erase_if(_taken, [&](const WeakRef<RewardPlace>& weak) {
        const Ref<RewardPlace> place = weak.lock();
        if (!place || place->isFree)
            return true;
        if (std::abs(place->x - x) < width)
            isTaken[place->row] = true;
        return false;
    });
    const auto free = std::ranges::find(isTaken, false);
    if (free == isTaken.end())
        return {};
    const auto place = make<RewardPlace>(static_cast<int>(free - isTaken.begin()), x);
    _taken.emplace_back(place);
    return place;
}

} // namespace

void HarvestedBud::launch(const Ref<DisplayObject>& bud, const PlantData& plant)
{
    const Ref<ScreenBase> effects = ScreenManager::instance()->getCurrentScreen(SCREEN_LAYER_EFFECTS);
    if (!effects)
        return;
    const auto flying = make<HarvestedBud>();
    effects->addChild(flying);
    flying->setup(bud, plant);
}

void HarvestedBud::setup(const Ref<DisplayObject>& bud, const PlantData& plant)
{
    setTouchable(false);
    _start = bud->getBounds(this).center();
    _distance = between(-MAX_BUD_DISTANCE, MAX_BUD_DISTANCE);
    _peak = _start.y - between(MIN_BUD_HEIGHT, MAX_BUD_HEIGHT);
    _spin = std::copysign(between(MIN_BUD_ROTATION, MAX_BUD_ROTATION), _distance) * std::numbers::pi / 180;
    _floorLevel = std::floor(ScreenManager::instance()->bounds().height * FLOOR_SHARE);

    _flash = make<SpriteBase>("bud_flash");
    _flash->alignPivot();
    _flash->setPosition(_start);
    addChild(_flash);
    if (const auto picture = as<Image>(bud)) {
        _picture = make<Image>(picture->texture());
        const Matrix matrix = bud->getTransformationMatrix(this);
        _pictureScale = std::hypot(matrix.a, matrix.b);
    } else {
        _picture = make<Image>(make<SpriteBase>(plant.icon)->image()->texture());
        _pictureScale = 0.4;
    }
    _picture->alignPivot();
    addChild(_picture);

    const std::string yield = plant.yieldType == "buds" ? plant.productItemData()->key() : plant.yieldType;
    _xpReward = own(showUnseen({.from = _start, .type = "experience", .amount = plant.xp}));
    _budReward = own(
        showUnseen({.from = _start, .type = typeOfItem(yield), .item = yield, .amount = plant.yieldQuantityPerType}));
    _numbersWidth = NUMBER_WIDTH + (plant.yieldQuantityPerType > 1 ? 2 * REWARD_OFFSET : 0);
    showFlight();
}

double HarvestedBud::heightAt(double seconds) const
{
    struct Leg {
        double duration;
        double y;
    };
    double y = _start.y;
    for (const Leg leg : {Leg{POP_UP_ANIM_TIME, _peak}, {FALL_ANIM_TIME, _floorLevel},
             {BOUNCE_ANIM_TIME, _floorLevel - BOUNCE1_DISTANCE}, {BOUNCE_ANIM_TIME, _floorLevel},
             {BOUNCE_ANIM_TIME, _floorLevel - BOUNCE2_DISTANCE}, {BOUNCE_ANIM_TIME, _floorLevel}}) {
        if (seconds < leg.duration)
            return std::lerp(y, leg.y, progress(seconds, leg.duration, leg.y < y ? "easeOut" : "easeIn"));
        seconds -= leg.duration;
        y = leg.y;
    }
    return y;
}

void HarvestedBud::showFlight()
{
    _flash->setScale(0.4 + progress(_seconds, FLASH_TIME, "easeOut"));
    _flash->setAlpha(1 - progress(_seconds, FLASH_TIME, "easeIn"));

    const double scale = _pictureScale * std::lerp(1.0, POP_SCALE, progress(_seconds, POP_UP_ANIM_TIME, "easeOutBack"));
    const double squash =
        _seconds < LANDING_TIME ? 0 : 1 - progress(_seconds - LANDING_TIME, BOUNCE_ANIM_TIME, "easeOut");
    _picture->setX(_start.x + _distance * progress(_seconds, TOTAL_ANIM_TIME, "easeOut"));
    _picture->setY(heightAt(_seconds));
    _picture->setRotation(_spin * progress(_seconds, LANDING_TIME, "easeInOut"));
    _picture->setScaleX(scale * (1 + 0.15 * squash));
    _picture->setScaleY(scale * (1 - 0.2 * squash));
    _picture->setAlpha(1 - progress(_secondsInPlace, FADE_OUT_ANIM_TIME));
}

void HarvestedBud::showRewards()
{
    const double time = _secondsInPlace - REWARD_DELAY;
    const double alpha = progress(time, REWARD_FADE_TIME);
    const double rise = _place->row * REWARD_ROW_HEIGHT * progress(time, REWARD_FADE_TIME, "easeOut");
    for (const auto& [reward, offset] : {std::pair(_xpReward, -REWARD_OFFSET), std::pair(_budReward, REWARD_OFFSET)}) {
        if (const Ref<SpriteBase> sprite = reward->sprite()) {
            sprite->setVisible(true);
            sprite->setAlpha(alpha);
            sprite->setPosition({_picture->x() + offset, _picture->y() - rise});
        }
        if (alpha == 1)
            reward->fly();
    }
    _place->isFree = alpha == 1;
}

void HarvestedBud::onUpdateAfterChildren(double millis)
{
    SpriteBase::onUpdateAfterChildren(millis);
    if (!GrowOpScreen::current()) {
        for (const Ref<WaitingReward>& reward : {_xpReward, _budReward}) {
            if (const Ref<SpriteBase> sprite = reward->sprite())
                sprite->setVisible(true);
            reward->fly();
        }
        return removeFromParent(Then::dispose);
    }
    const double seconds = std::min(millis / 1000, Motion::maxTickSeconds());
    _seconds += seconds;
    if (_place)
        _secondsInPlace += seconds;
    else if (_seconds >= TOTAL_ANIM_TIME + REST_TIME)
        _place = RewardPlaces::instance()->findFree(_picture->x(), _numbersWidth);
    showFlight();
    if (_place)
        showRewards();
    if (_secondsInPlace >= FADE_OUT_ANIM_TIME)
        removeFromParent(Then::dispose);
}

} // namespace zezuvuro
