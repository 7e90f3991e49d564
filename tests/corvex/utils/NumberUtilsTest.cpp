#include "corvex/utils/NumberUtils.h"

#include "corvex/Corvex.h"
#include "corvex/utils/CurrencyUtils.h"

#include <gtest/gtest.h>

using namespace corvex;

TEST(NumberUtils, formatsInTheLanguageOfTheGame)
{
    Runtime runtime;
    struct Case {
        std::string text;
        const char* expected;
    };
    for (const auto& [text, expected] : {
             Case{NumberUtils::formatNumber(1234567.5), "1,234,568"},
             {NumberUtils::formatNumber(-999.5), "-1,000"},
             {NumberUtils::formatNumber(-0.4), "0"},
             {NumberUtils::formatNumber(1234.5, ".", 2), "1,234.5"},
             {NumberUtils::formatNumber(1234.999, ".", 2, true), "1,235.00"},
             {NumberUtils::formatNumber(1e21), "1,000,000,000,000,000,000,000"},
         })
        EXPECT_EQ(text, expected);

    std::string ordinals;
    for (int number : {0, 1, 2, 3, 4, 11, 12, 13, 21, 22, 101, 111, -1})
        ordinals += NumberUtils::makeOrdinal(number) + " ";
    EXPECT_EQ(ordinals, "0th 1st 2nd 3rd 4th 11th 12th 13th 21st 22nd 101st 111th -1th ");

    Corvex::properties().language = "de";
    EXPECT_EQ(NumberUtils::makeOrdinal(3), "3.");
    EXPECT_EQ(NumberUtils::formatNumber(1234567), "1.234.567");
    EXPECT_EQ(NumberUtils::formatNumber(1234.5, ".", 2, true), "1234.50"); // Not 1.234.50
    Corvex::properties().language = "fr";
    EXPECT_EQ(NumberUtils::formatNumber(1234),
        "1\xc2\xa0"
        "234");
}

TEST(NumberUtils, writesAndRoundsNumbers)
{
    EXPECT_EQ(NumberUtils::padWithZero(7, 3), "007");
    EXPECT_EQ(NumberUtils::padWithZero(1234, 3), "1234");
    EXPECT_EQ(NumberUtils::padWithZero(-5, 3), "0-5");

    EXPECT_EQ(NumberUtils::setPrecision(1.005, 2), 1);
    EXPECT_EQ(NumberUtils::setPrecision(-2.5, 0), -2);
    EXPECT_EQ(NumberUtils::setPrecision(1250, -2), 1300);
}

struct PriceCase {
    std::string name;
    double price;
    double discount;
    const char* code;
    double before;
};
class PriceBeforeDiscount : public testing::TestWithParam<PriceCase> {};

TEST_P(PriceBeforeDiscount, looksLikeAPriceAndIsHigher)
{
    const PriceCase& offer = GetParam();
    EXPECT_DOUBLE_EQ(CurrencyUtils::getPriceBeforeDiscount(offer.price, offer.discount, offer.code), offer.before);
}

INSTANTIATE_TEST_SUITE_P(Offers, PriceBeforeDiscount,
    testing::Values(PriceCase{"dollars", 0.99, 50, "usd", 1.99}, PriceCase{"yen", 120, 50, "JPY", 199},
        PriceCase{"unknownCurrency", 3, 50, "XYZ", 6}, PriceCase{"tooSmallToRound", 20, 50, "JPY", 40},
        PriceCase{"roundedBelowThePrice", 3, 25, "zizazuvi", 4}, PriceCase{"givenAway", 5, 100, "USD", 5}),
    [](const auto& offer) { return offer.param.name; });

TEST(CurrencyUtils, showsPrices)
{
    Runtime runtime;
    EXPECT_DOUBLE_EQ(CurrencyUtils::getValueAfterMultiplier(4.99, 2, "USD"), 9.99);
    EXPECT_DOUBLE_EQ(CurrencyUtils::getValueAfterMultiplier(37, 3, "coins"), 110);
    EXPECT_EQ(CurrencyUtils::getFormattedPrice(1.99, "USD"), "$1.99");
    EXPECT_EQ(CurrencyUtils::getFormattedPrice(199, "JPY"), "199");
    EXPECT_EQ(CurrencyUtils::getFormattedPrice(5, "EUR"), "€5.00");
    EXPECT_EQ(CurrencyUtils::getFormattedPrice(1234.5, "???"), "1,234.50");
    Corvex::properties().language = "de";
    EXPECT_EQ(CurrencyUtils::getFormattedPrice(1234.5, "USD"), "1.234,50 $");
    EXPECT_EQ(CurrencyUtils::getFormattedPrice(199, "JPY"), "199");
}
