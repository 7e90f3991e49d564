#include "backend/QuestCalendar.h"
#include "base/Convert.h"
#include "base/Json.h"
#include "base/Text.h"

#include <gtest/gtest.h>

using namespace base;

TEST(QuestCalendar, servesThisRoundTheNextAndThoseThatThePlayerStillHolds)
{
    const Value calendar = parseJson(R"({"firstStart": 1000, "periodSeconds": 100, "lengthSeconds": 80,
        "chains": [{"key": "tea"}, {"key": "moo"}]})");
    const struct {
        double nowSeconds;
        const char* saved;
        const char* expected;
    } cases[] = {
        {500, "null", ""},
        {999, "null", "tea_0 1000-1080 "},
        {1000, "[]", "tea_0 1000-1080 moo_1 1100-1180 "},
        {1490, R"({"moo_1": {}, "easter": {}, "tea_900": {}})", "moo_1 1100-1180 tea_4 1400-1480 moo_5 1500-1580 "},
        // They were begun when the calendar was another one.
        {1490, R"({"tea_1": {}, "moo_4": {}, "gone_5": {}})", "tea_1 1100-1180 moo_4 1400-1480 moo_5 1500-1580 "},
    };
    for (const auto& [nowSeconds, saved, expected] : cases) {
        std::string served;
        for (const auto& [key, chain] :
            backend::datedQuestChains(calendar, nowSeconds * 1000, parseJson(saved)).entries())
            served += concat({key.text(), " ", toInt(chain["startTime"]), "-", toInt(chain["endTime"]), " "});
        EXPECT_EQ(served, expected) << nowSeconds;
    }
}
