#include "zezuvuro/ui/dialog/cheatDialog/CheatDialog.h"

#include "corvex/Corvex.h"
#include "corvex/ui/widget/ScrollingGridContainer.h"
#include "corvex/ui/widget/TextInput.h"
#include "zezuvuro/core/CheatToggles.h"
#include "zezuvuro/core/CoreEngine.h"
#include "zezuvuro/core/dialogs/DialogUtil.h"
#include "zezuvuro/data/serialization/PlayerInfo.h"
#include "zezuvuro/ui/dialog/cheatDialog/cheats.h"
#include "zezuvuro/ui/dialog/cheatDialog/cheatSelectors.h"
#include "zezuvuro/ui/dialog/cheatDialog/StatsDisplay.h"
#include "zezuvuro/ui/flow/buildLayout.h"
#include "zezuvuro/ui/hud/FloatingRewards.h"
#include "zezuvuro/ui/widget/FlowGroup.h"

namespace zezuvuro {

struct CheatDialog::Cheat {
    const char* label;
    void (*run)();
    bool isOffAfterUse = false;
    bool isWide = false;
    bool (*isChecked)() = nullptr;
};

namespace {

template <bool CheatToggles::* toggle> bool isOn()
{
    return (*CheatToggles::instance()).*toggle;
}

template <bool CheatToggles::* toggle> void flip()
{
    (*CheatToggles::instance()).*toggle = !isOn<toggle>();
}

void flipFastSpiderMites()
{
    flip<&CheatToggles::fastSpiderMitesEnabled>();
    cheats::hurrySpiderMites();
}

bool areStatsShown()
{
    return StatsDisplay::instance()->isShown();
}

} // namespace

void CheatDialog::open()
{
    if (Corvex::platformProperties().isDevelopment())
        openScreen<CheatDialog>("cheatDialog", ScreenManager::SCREEN_LAYER_DIALOG);
}

void CheatDialog::init()
{
    using namespace cheats;
    constexpr auto jobDebug = &CheatToggles::jobBoardDebugEnabled, seedCheat = &CheatToggles::mysterySeedCheatEnabled;
    static const std::vector<Cheat> rows[] = {
        {{"RESET QUESTS", resetQuests, true}, {"SKIP QUESTS", skipQuests, true}, {"LEVEL UP", levelUp}},
        {{"STASH", openCheatStashSelector}, {"STORAGE", openCheatStorageSelector}, {"DECOR", openCheatDecorSelector}},
        {{"WORKERS", openCheatWorkerSelector}, {"GIZMOS", openCheatGizmoSelector},
            {"VEHICLES", openCheatVehicleSelector}},
        {{"POP SLACKERS + GIZMOS", popSlackersAndGizmos, true}, {"FORCE MAINTENANCE", forceMaintenance, true},
            {.label = "JOB BOARD DEBUG", .run = flip<jobDebug>, .isChecked = isOn<jobDebug>}},
        {{"POP WATER PUMPS", popWaterPumps, true}, {"CLEAR GROW OP", clearGrowOp, true},
            {.label = "MYSTERY SEED CHEAT", .run = flip<seedCheat>, .isChecked = isOn<seedCheat>}},
        {{"ZODAV BUY OUT", zodavBuyOut, true},
            {.label = "RESET ZODAV DISPENSARY", .run = resetZodavDispensary, .isOffAfterUse = true, .isWide = true}},
        {{"RESET SPIDER MITES", resetSpiderMites},
            {.label = "FAST SPIDER MITES",
                .run = flipFastSpiderMites,
                .isWide = true,
                .isChecked = isOn<&CheatToggles::fastSpiderMitesEnabled>}},
        {{"RESET HELPS", resetHelps, true}, {"RESET HELP REQUESTS", resetHelpRequests, true},
            {"SOFT RESTART", softRestart}},
        {{"ERROR MESSAGES", openCheatErrorMessagesSelector}, {"RESET ACCOUNT", resetAccount},
            {.label = "STATS DISPLAY",
                .run = [] { StatsDisplay::instance()->setShown(!areStatsShown()); },
                .isChecked = areStatsShown}},
        {{"RESET FREE CHESTS", resetFreeChests}, {"REWARDED VIDEO", playRewardedVideo}, {"CRASH!!!", [] {}}},
    };

    Dialog::init();
    onBackKey(method<&CheatDialog::dismiss>(this));
    const auto scroller = requireLayoutItem<ScrollingGridContainer>("cheatScroller");
    scroller->addChild(buildLayout<CheatCurrencyRow>("cheatCurrencyRow"));
    for (const std::vector<Cheat>& cheatsOfRow : rows) {
        const auto row = buildLayout<FlowGroup>("cheatButtonRow");
        for (const Cheat& cheat : cheatsOfRow)
            row->addChild(makeButton(cheat));
        row->arrange();
        scroller->addChild(row);
    }
    scroller->invalidate();
}

Ref<SpriteBase> CheatDialog::makeButton(const Cheat& cheat)
{
    const auto button = buildLayout<ButtonBase>(cheat.isWide ? "cheatTwoColumnButton" : "cheatOneColumnButton");
    button->requireLayoutItem<TextField>("label")->setTextString(cheat.label);
    const auto showCheckmark = [&cheat, shown = button.get()] {
        shown->requireLayoutItem<DisplayObject>("checkmark")->setVisible(cheat.isChecked && cheat.isChecked());
    };
    showCheckmark();
    onTap(*button, {button, [&cheat, showCheckmark, tapped = button.get()] {
                        tapped->setEnabled(!cheat.isOffAfterUse);
                        cheat.run();
                        showCheckmark();
                    }});
    return button;
}

void CheatCurrencyRow::init()
{
    SpriteBase::init();
    static constexpr struct {
        const char *button, *currency, *item;
    } buttons[] = {{"coinsButton", "coins", "coins"}, {"zizazuviButton", "zizazuvi", "zizazuvi"},
        {"guanoButton", "guano", "guano"}, {"karmaButton", "karma", ""},
        {"mysterySeedButton", "mysteryseeds", "mysterySeed"}};
    for (const auto& each : buttons)
        onTap(*this, each.button, {this, [this, &each] { change(each.currency, each.item); }});
}

void CheatCurrencyRow::change(std::string_view currency, std::string_view item)
{
    const int amount = toInt32(textToNumber(requireLayoutItem<TextInput>("currencyAmount.input")->getText()));
    if (!item.empty())
        flyReward({.from = stageCenter(), .type = typeOfItem(item), .item = std::string(item), .amount = amount});
    try {
        if (amount > 0)
            CoreEngine::playerInfo()->addCurrency(currency, amount, {.source = "cheatScreen"});
        else if (amount < 0)
            CoreEngine::playerInfo()->removeCurrency(currency, -double(amount), {.source = "cheatScreen"});
    } catch (const Error& refusal) { // Karma and mystery seeds cannot be removed.
        DialogUtil::instance()->oneButtonConfirmation({.message = refusal.message()});
    }
}

} // namespace zezuvuro
