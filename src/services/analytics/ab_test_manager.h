#pragma once

#include <string>
#include <string_view>

#include "engine/core/referable.h"

namespace Orvale {

struct ABTestInfo;
class ABTestInfoData;

// Decides which variant of each A/B test (campaign) the player has. In the player's save, a variant is "base"
// for the normal tables, a letter for another version of them, or "no_ab_test" if he doesn't take part.
class ABTestManager {
public:
    // The list of all tests: the downloaded list, or else the list that comes with the game. Empty if there
    // is neither.
    static const engine::Ref<ABTestInfoData>& ABTestData();
    static void SetABTestData(engine::Ref<ABTestInfoData> data);  // replaces the list, for tests of the code

    // The first test that has another version of the table in the file `configName`; nullptr if no test has.
    static const ABTestInfo* GetABTestInfo(std::string_view configName);
    // The player's variant, which can also be "no_ab_test". Without a campaign, and if the player's save
    // doesn't mention this one, the result is "base".
    static std::string GetABTestVariant(const ABTestInfo* campaign);
    // The player no longer takes part in this test, and will never join it again.
    static void Leave(const ABTestInfo& campaign);

    // Runs once at the start of the game, and lets the player join new tests.
    static void CheckABTest();
    // The game reads the list of tests and all their tables again when it needs them next.
    static void ForceReloadConfig();
    // For developers. Does nothing if the player's save doesn't mention this test.
    static void ChangABTestVariant(int campaign, const std::string& variant);
    static void SaveData();  // stores the player's variants

    static std::string ToAFLLog();    // the player's variants as JSON, for analytics; empty without tests
    static std::string ToDebugLog();  // the same as text, with a line for each test
    static void PrintCurrentABTestData();  // writes the player's variants and the list of tests into the log
};

}  // namespace Orvale
