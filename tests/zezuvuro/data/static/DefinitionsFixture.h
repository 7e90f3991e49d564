#pragma once

#include "base/Json.h"
#include "zezuvuro/data/static/AwardData.h"
#include "zezuvuro/data/static/Definition.h"
#include "zezuvuro/data/static/PlayerView.h"

#include <gtest/gtest.h>

#include <map>

namespace zezuvuro {

/// A player who has what the test says.
struct TestPlayer : CurrentPlayer, PlayerView {
    int level() const override { return playerLevel; }
    bool hasCurrency(std::string_view type, double amount) const override { return count(owned, type) >= amount; }
    int getNumOfStashItem(std::string_view itemId) const override { return count(owned, itemId); }
    int getNumOfStorageItem(std::string_view itemId) const override { return count(owned, itemId); }
    bool hasCards(std::string_view gizmoId, int quantity) const override { return count(cards, gizmoId) >= quantity; }
    Ref<AwardData> getGizmoOutput(std::string_view gizmoId) const override
    {
        auto output = gizmoOutputs.find(gizmoId);
        return output == gizmoOutputs.end() ? nullptr : make<AwardData>(output->second, 1);
    }

    using Counts = std::map<std::string, int, std::less<>>;
    int playerLevel = 1;
    Counts owned;
    Counts cards;
    std::map<std::string, std::string, std::less<>> gizmoOutputs;

private:
    static int count(const Counts& counts, std::string_view key)
    {
        auto found = counts.find(key);
        return found == counts.end() ? 0 : found->second;
    }
    const PlayerView& ownPlayer() const override { return *this; }
};

/// Definitions written where a test needs them: add<PotData>("gold", R"({"growTimeMultiplier": 0.5})")
class DefinitionsTest : public testing::Test {
protected:
    DefinitionsTest() { runtime.provide<CurrentPlayer>(player); }

    template <class T> Ref<T> add(std::string key, std::string_view json)
    {
        Ref<T> record = make<T>(std::move(key), parseJson(json));
        StaticDataManager::instance()->addParsedStaticData(record);
        return record;
    }

    Runtime runtime;
    Ref<TestPlayer> player = make<TestPlayer>();
};

} // namespace zezuvuro
