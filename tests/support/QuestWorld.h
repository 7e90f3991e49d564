#pragma once

#include "tests/support/ScreenWorld.h"
#include "zezuvuro/core/quests/LimitedTimeQuestManager.h"
#include "zezuvuro/core/quests/QuestManager.h"
#include "zezuvuro/data/static/PlantData.h"
#include "zezuvuro/event/Events.h"
#include "zezuvuro/ui/hud/element/SliderButton.h"
#include "zezuvuro/ui/screen/questScreen/QuestSelectScreen.h"

namespace zezuvuro {

/// A ScreenWorld for quests and achievements. Farm work is announced by its events, not played.
struct QuestWorld : ScreenWorld {
    static constexpr double daySeconds = 24 * 60 * 60;
    static constexpr double chainSeconds = 7 * daySeconds - 60 * 60;
    enum class Week { quiet, teaParty };

    /// The tea party, the first chain of content/questChains.json, has just begun.
    explicit QuestWorld(std::string farm, Week week = Week::quiet)
        : ScreenWorld(Options{.farm = std::move(farm), .backend = backendIn(week)})
    {
    }

    static void harvest(std::string_view plant, int buds)
    {
        while (buds-- > 0)
            globalEvents()->dispatch(
                Events::BUD_HARVESTED, Value::record({{"plantData", PlantData::getPlantDataById(plant)}}));
    }
    static void deliver(std::string_view item, int amount)
    {
        globalEvents()->dispatch(
            Events::SOLD_ITEM, Value::record({{"itemId", item}, {"amount", amount}, {"saleLocation", "jobBoard"}}));
    }

    /// By a tap on the quest giver, once his notices are over.
    void openQuestList()
    {
        const Ref<SliderButton> slider = shown<SliderButton>();
        waitUntil([&] { return slider->currentButtonId() == SliderButton::QUEST_BUTTON; });
        tap(slider->localToGlobal({0, 0}));
        waitFor<QuestSelectScreen>();
    }
    /// Taps the row with this title.
    void tapRow(std::string_view title) { tap(withText(title)); }

private:
    static Ref<InProcessBackend> backendIn(Week week)
    {
        const auto dated = make<InProcessBackend>();
        if (week == Week::teaParty)
            dated->nowMillis += 27.5 * daySeconds * 1000;
        return dated;
    }
};

} // namespace zezuvuro
