#pragma once

#include "base/Hold.h"
#include "zezuvuro/ui/hud/IFloatingRewardTarget.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace corvex {
class AnimatedNumber;
class ButtonBase;
} // namespace corvex

namespace zezuvuro {

/// Shows one balance of the own player, with a button that opens the store there.
///
/// The number follows the record, except while a reward is on its way: then it counts up when the first one lands. A
/// bar that is not persistent is hidden, and drops in for each reward.
///
/// Children: "container" with "currencyIcon", "currencyCount" and "addCurrencyButton".
class CurrencyBar : public SpriteBase, public IFloatingRewardTarget {
public:
    void init() override;

    const Ref<ButtonBase>& button() const { return _addButton; }

    /// Keeps the number until a reward lands or the hold ends.
    [[nodiscard]] Ref<Hold> hold();
    /// Keeps the number until a reward lands, or for three seconds if none is announced.
    void expectReward();
    /// Shows the balance at once, without counting, unless the number is being kept.
    void validateCount();

    void onFloatingRewardCreated(RewardType type, int amount) override;
    void onFloatingRewardHit(RewardType type, int amount, Callback<> onComplete) override;
    Point landingPoint() const override;
    void setPersistantState(bool isPersistent) override;
    bool isPersistantMode() const override { return _isPersistent; }

protected:
    struct Currency {
        double (*balance)();
        std::string_view firstAction;
        std::string_view analyticsAction;
        std::string_view storeElement;
    };
    explicit CurrencyBar(Currency currency) : _currency(currency) {}

private:
    bool isWaiting() const { return _isRewardAnnounced || _holds.isHeld(); }
    void followBalance();
    void onAddButtonClicked();

    const Currency _currency;
    bool _isPersistent = true;
    bool _isRewardAnnounced = false;
    HoldCounter _holds;
    Ref<SpriteBase> _container;
    Ref<SpriteBase> _icon;
    double _iconScale = 1;
    Ref<AnimatedNumber> _count;
    Ref<ButtonBase> _addButton;
    Motion _move;
    Motion _pulse;
};

class CoinBar : public CurrencyBar {
public:
    CoinBar();
};

class ZizazuviBar : public CurrencyBar {
public:
    ZizazuviBar();
};

} // namespace zezuvuro
