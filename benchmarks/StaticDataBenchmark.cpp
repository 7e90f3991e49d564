#include "base/Convert.h"
#include "corvex/data/parser/StaticDataJSONParser.h"
#include "corvex/data/StaticDataManager.h"
#include "corvex/utils/Debugger.h"

#include <benchmark/benchmark.h>
#include <malloc.h>

using namespace corvex;

namespace {

/// Reads as much as the game's definitions do.
struct ItemData : StaticData {
    ItemData(std::string key, const Value& data)
        : StaticData(std::move(key), data)
        , nameId(textOrThrow(data, "name"))
        , layout(textOrThrow(data, "layout"))
        , price(numberOrThrow(data, "price"))
        , unlockLevel(intOrThrow(data, "unlockLevel"))
        , isLocked(flagOr(data, "locked", false))
    {
        readValue(data["tags"], tags);
        for (const Value& reward : data["rewards"].items())
            rewards.push_back({textOrThrow(reward, "type"), intOrThrow(reward, "amount")});
    }

    struct Reward {
        std::string type;
        int amount;
    };
    std::string nameId;
    std::string layout;
    double price;
    int unlockLevel;
    bool isLocked;
    std::vector<std::string> tags;
    std::vector<Reward> rewards;
};

/// 20,000 definitions in 20 sections, 5 MB.
std::string settingsReply()
{
    std::string text = "{";
    for (int section = 0; section < 20; ++section) {
        text += concat({section ? "," : "", "\"section", section, "\":{"});
        for (int i = 0; i < 1000; ++i)
            text += concat({i ? "," : "", "\"item", section, "_", i, "\":{\"name\":\"ITEM_NAME_", i,
                "\",\"price\":", i * 0.25, ",\"unlockLevel\":", i % 50, ",\"locked\":false,\"layout\":\"homeScreenItem",
                i, "Layout\",\"tags\":[\"plant\",\"indoor\"],\"rewards\":[{\"type\":\"coins\",\"amount\":", i,
                "},{\"type\":\"experience\",\"amount\":5}]}"});
        text += "}";
    }
    return text + "}";
}

/// From the text that arrived to records that the game can ask for.
void settings_filed(benchmark::State& state)
{
    Runtime runtime;
    Debugger::enabled = false;
    const std::string reply = settingsReply();
    std::vector<StaticDataAttributes> sections;
    for (int section = 0; section < 20; ++section)
        sections.push_back({concat({"section", section}), staticDataClass<ItemData>});
    for (auto _ : state) {
        state.PauseTiming();
        StaticDataManager::instance()->dispose();
        malloc_trim(0); // A start has no freed memory to tidy up.
        state.ResumeTiming();
        StaticDataManager::instance()->addStaticData(StaticDataJSONParser::parse(reply, "settings"), sections);
    }
    state.counters["MB"] = static_cast<double>(reply.size()) / 1e6;
    state.counters["records"] = static_cast<double>(StaticDataManager::instance()->getAll<ItemData>().size());
}
BENCHMARK(settings_filed)->Unit(benchmark::kMillisecond);

} // namespace
