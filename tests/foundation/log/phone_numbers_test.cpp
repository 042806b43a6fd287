/*
 * Checks that mobile numbers in a text keep their first three and last four digits, with four
 * stars between them.
 */
#include "foundation/log/phone_numbers.h"

#include <gmock/gmock.h>

namespace Varnoki::Utils {

TEST(PhoneNumbers, AreHiddenInEveryFormAndNothingElseIs)
{
    const std::pair<const char*, const char*> cases[] = {
        {"13800000000", "138****0000"},
        {R"({"phone":"19912345678","n":16612345678})", R"({"phone":"199****5678","n":166****5678})"},
        {"+8613800000000 008613800000000 013800000000", "+86138****0000 0086138****0000 0138****0000"},
        {"%22phone%22%3A%2213800000000%22", "%22phone%22%3A%22138****0000%22"},
        {R"(\u0022phone\u0022:\u002213800000000\u0022)", R"(\u0022phone\u0022:\u0022138****0000\u0022)"},
        {"avatar_u13800000000.png 13800000000", "avatar_u138****0000.png 138****0000"},
        {"1904288400000 ms, 12345678901, 1380000000, 100%", "1904288400000 ms, 12345678901, 1380000000, 100%"},
    };
    for (const auto& [text, hidden] : cases)
        EXPECT_EQ(HidePhoneNumbers(text), hidden);
}

} // namespace Varnoki::Utils
