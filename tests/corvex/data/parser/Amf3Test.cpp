#include "corvex/data/parser/Amf3.h"

#include "base/Error.h"
#include "base/Json.h"

#include <gtest/gtest.h>

using namespace corvex;
using namespace std::string_literals;

TEST(Amf3, readsEveryKindOfValue)
{
    struct Case {
        std::string bytes;
        const char* json;
    };
    for (const auto& [bytes, json] : {
             Case{"\1", "null"},
             {"\3", "true"},
             {"\4\5", "5"},
             {"\4\x81\0"s, "128"},
             {"\4\xff\xff\xff\xff", "-1"},
             {"\4\xbf\xff\xff\xff", "268435455"},
             {"\5\x3f\xf8\0\0\0\0\0\0"s, "1.5"},
             {"\6\x07van", R"("van")"},
             // A list with the same text twice.
             {"\x9\5\1\6\7van\6\0"s, R"(["van","van"])"},
             // An object without members of its own; then one of a class, and another of the same class.
             {"\xa\xb\1\7van\4\5\1", R"({"van":5})"},
             {"\x9\5\1\xa\x13\3A\3x\4\1\xa\1\4\2", R"([{"x":1},{"x":2}])"},
             // The same list twice.
             {"\x9\5\1\x9\3\1\4\1\x9\2", "[[1],[1]]"},
             {"\xd\5\0\xff\xff\xff\xff\0\0\0\7"s, "[-1,7]"},
             {"\x11\3\0\4\7\3"s, R"({"7":true})"},
         })
        EXPECT_EQ(toJson(readAmf3(bytes, "test")), json);
}

TEST(Amf3, refusesDamagedData)
{
    std::string deep;
    for (int i = 0; i < 100000; ++i)
        deep += "\x9\3\1";
    for (const std::string& bytes :
        {""s, "\6\7va"s, "\x77"s, "\6\4"s, "\x9\3\1\x9\0"s, "\x9\xff\xff\xff\xff\1"s, "\xa\7\3A"s, deep})
        EXPECT_THROW(readAmf3(bytes, "test"), Error);
}
