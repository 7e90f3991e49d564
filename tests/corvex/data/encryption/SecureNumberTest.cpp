#include "corvex/data/encryption/SecureNumber.h"

#include <cmath>
#include <cstring>
#include <gtest/gtest.h>

using namespace corvex;

TEST(SecureNumber, holdsEveryNumberExactly)
{
    for (double value : {0.0, 0.1, -7.3, 1234567.89, 4e9, 1e15 + 0.5, -2147483648.0}) {
        SecureNumber number(value);
        for (int i = 0; i < 100; ++i) {
            EXPECT_EQ(number.value(), value);
            number.setValue(value);
        }
    }
    SecureNumber number(10);
    number.add(5);
    number.subtract(2);
    EXPECT_EQ(number.value(), 13);
    readValue(Value(), number);
    EXPECT_TRUE(std::isnan(number.value()));
}

TEST(SecureNumber, looksDifferentAfterEachWrite)
{
    SecureNumber first(1e6), second(1e6);
    EXPECT_NE(std::memcmp(&first, &second, sizeof first), 0);
    const double plain = 1e6;
    EXPECT_NE(std::memcmp(&first, &plain, sizeof plain), 0);
}
