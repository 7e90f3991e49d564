#include "corvex/utils/TimeUtils.h"

#include "base/Json.h"
#include "corvex/core/Runtime.h"
#include "corvex/Corvex.h"
#include "corvex/utils/Localization.h"
#include "corvex/utils/NumberUtils.h"
#include "tests/support/TestDevice.h"

#include <gtest/gtest.h>

using namespace corvex;

namespace {

struct TimeUtilsTest : testing::Test {
    static void setTexts(std::string_view dictionary)
    {
        Value data = Value::record({{"dictionary", parseJson(dictionary)}});
        Localization::setDictionary(make<LocalizationData>("localization", data));
    }
    Runtime runtime;
};

} // namespace

TEST_F(TimeUtilsTest, writesDurations)
{
    setTexts(R"({"TIME_DAY": "{days} day", "TIME_DAYS": "{days} days", "TIME_HOUR": "{hours} hour",
        "TIME_MINUTE": "{minutes} minute", "TIME_SECONDS": "{seconds} seconds", "MINIMAL_TIME_DAYS": "{days}d",
        "MINIMAL_TIME_HOURS": "{hours}h", "MINIMAL_TIME_MINUTES": "{minutes}m", "MINIMAL_TIME_SECONDS": "{seconds}s"})");
    using T = TimeUtils;
    struct Case {
        std::string text;
        const char* expected;
    };
    for (const auto& [text, expected] : {
             Case{T::timeToString(3725), "1:02:05"},
             {T::timeToString(0), "0:00:00"},
             {T::timeToString(59.9), "0:00:59"},
             {T::timeToString(-5), "0:00:00"},
             {T::timeToString(90061), "1 day 01:01:01"},
             {T::timeToString(2 * 86400, true), "2 days"},
             {T::timeToString(3725, true), "1:02:05"},
             {T::timeToString(3725, false, false), "2:05"},
             {T::timeToString(3725, false, true, true, false), "1:02:"},
             {T::timeToClockString(90000), "1:00:00"},
             {T::timeToClockString(45, true, true, true, true), "45"},
             {T::timeToClockString(600, true, true, true, true), "10:00"},
             {T::timeToClockString(86400, true, true, true, true), "0:00"},
             {T::timeToClockString(3725, true, true, true, true), "1:02:05"},
             {T::timeToMinimalString(90061), "1d"},
             {T::timeToMinimalString(90061, true, 2), "1d 1h"},
             {T::timeToMinimalString(90061, true), "1d 1h 1m 1s"},
             {T::timeToMinimalString(3600, true), "1h"},
             {T::timeToMinimalString(3600, true, 2, " ", true), "1h 00m"},
             {T::timeToMinimalString(65, true, 2, " ", true), "1m 05s"},
             {T::timeToMinimalString(5, true, 2, " ", true), "5s"},
             {T::timeToMinimalString(0), "0s"},
             {T::timeToMinimalString(-5), "0s"},
             {T::durationText(1800), "30m"},
             {T::durationText(3900.9), "1h 5m"},
             {T::durationText(86400 + 59), "1d"},
             {T::countdownText(3627), "1h"},
             {T::countdownText(1800), "30m 00s"},
             {T::countdownText(65.9), "1m 05s"},
             {T::timeToLongString(3662), "1 hour, 1 minute, 2 seconds"},
             {T::timeToLongString(0), ""},
         })
        EXPECT_EQ(text, expected);
}

TEST_F(TimeUtilsTest, remembersUnitsOnceTheyAreThere)
{
    EXPECT_EQ(TimeUtils::timeToMinimalString(5), "5MINIMAL_TIME_SECONDS");
    setTexts(R"({"MINIMAL_TIME_SECONDS": "{seconds}s"})");
    EXPECT_EQ(TimeUtils::timeToMinimalString(5), "5s");
    Localization::dispose();
    setTexts(R"({"MINIMAL_TIME_SECONDS": "{seconds} Sek."})");
    EXPECT_EQ(TimeUtils::timeToMinimalString(5), "5 Sek.");
}

TEST(Dates, areShownInLocalTime)
{
    device::TestDevice device;
    Runtime runtime(&device);
    device.manualClock->offsetMinutes = 90;
    constexpr device::WallTime date{1614895500000}; // 2021-03-04 22:05 UTC
    EXPECT_EQ(TimeUtils::dateToString(date), "4/3/21");
    EXPECT_EQ(TimeUtils::dateToTimeString(date), "11:35 PM");
    EXPECT_EQ(TimeUtils::dateToString(date + 30 * 60000), "5/3/21");
    EXPECT_EQ(TimeUtils::dateToTimeString(date + 30 * 60000), "12:05 AM");
    EXPECT_EQ(TimeUtils::dateToTimeString(date + 13 * 3600000), "12:35 PM");
}

TEST(Dates, areToldFromNow)
{
    device::TestDevice device;
    Runtime runtime(&device);
    constexpr double now = 1.8e12; // The server's. The device's clock is a year behind.
    Corvex::properties().serverTime = now;
    const std::pair<double, const char*> cases[] = {{-30, "SECONDS 0"}, {59.9, "SECONDS 59"}, {90, "ONE_MINUTE 0"},
        {150, "MINUTES 2"}, {7199, "ONE_HOUR 0"}, {3 * 3600, "HOURS 3"}, {30 * 3600, "YESTERDAY 0"},
        {49 * 3600, "DAYS 2"}};
    Value texts = Value::record();
    for (const char* unit : {"SECONDS", "ONE_MINUTE", "MINUTES", "ONE_HOUR", "HOURS", "DAYS"})
        texts.set(concat({"TIME_FORMAT_", unit, "_AGO"}), concat({unit, " {time}"}));
    texts.set("TIME_FORMAT_YESTERDAY", "YESTERDAY {time}");
    Localization::setDictionary(make<LocalizationData>("localization", Value::record({{"dictionary", texts}})));
    for (const auto& [secondsAgo, text] : cases)
        EXPECT_EQ(NumberUtils::timestampToRelative(now - secondsAgo * 1000), text);
}
