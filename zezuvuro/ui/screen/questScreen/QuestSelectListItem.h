#pragma once

#include "zezuvuro/data/serialization/quests/QuestChainInfo.h"
#include "zezuvuro/ui/widget/Motion.h"

namespace zezuvuro {

class QuestPrize;

/// A quest's row in the list. A tap opens its dialog.
///
/// Layout "questListItem". Children: "openQuestButton", "readyBackground", "prizeWindow", and in "questDetails":
/// "questTitle", "questStepLabel", "questLevelLabel", "progressBar", "readyBar", "notificationIcon".
class QuestSelectListItem : public SpriteBase {
public:
    void init() override;

    void setQuestInfo(const Ref<QuestInfo>& quest);
    /// The running quest that it shows. Null in the row of a chain that has none.
    const Ref<QuestInfo>& questInfo() const { return _questInfo; }
    /// Shows the present state of its quest.
    virtual void refresh();
    /// Slides the row away, and calls back a while later.
    virtual void animateOut(WeakCallback<> onComplete);

protected:
    virtual void onTap();
    void setText(std::string_view id, const std::string& text);
    void showDetail(std::string_view id, bool isShown);
    void setLevelLabel(int level);
    void setProgressBar(double progress, bool isReadyToClaim);

    Ref<QuestInfo> _questInfo;
    Ref<QuestPrize> _prize;
    Motion _exit;

private:
    Ref<SpriteBase> _details;
};

/// A limited-time chain's row, with the state of its current quest. A tap opens the chain's dialog or, once its time is
/// up, hands out its last reward.
///
/// Layout "questLimitedTimeListItem". Further children: "questChainProgressTile", and in "questDetails":
/// "levelLockIcon", "expiredCallToAction", "progressBarBacking". Layout key: "levelLabelPositionLocked".
class QuestSelectListChainItem : public QuestSelectListItem {
public:
    void setupFromLayout(const Value& itemDescriptor) override;

    /// The chain must have a current quest definition.
    void setQuestChainInfo(const Ref<QuestChainInfo>& chain);
    void refresh() override;
    /// Keeps the row while the chain has more quests, and only waits for its icons to pop.
    void animateOut(WeakCallback<> onComplete) override;

private:
    void onTap() override;
    void showWaitingQuest();
    void showLock(bool isLocked);

    Ref<QuestChainInfo> _chain;
    double _levelLabelPositionLocked = 0;
};

} // namespace zezuvuro
