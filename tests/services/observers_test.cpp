// What observes the game from outside: remote values, crash reports and A/B tests.
#include <gmock/gmock.h>

#include <csignal>

#include "battle/bias_health_controller.h"
#include "config/config_manager.h"
#include "config/tables/system/config_feature_ab_test.h"
#include "engine/data/content_bundle.h"
#include "engine/data/settings_store.h"
#include "engine/host/crash_report.h"
#include "engine/services/analytics.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "loading/bundle_util.h"
#include "services/ads/ad_video_manager.h"
#include "services/analytics/ab_test_info.h"
#include "services/analytics/ab_test_manager.h"
#include "services/analytics/firebase_crashlytics.h"
#include "services/analytics/firebase_manager.h"
#include "services/analytics/firebase_remote_config.h"
#include "tests/support/real_game.h"

namespace Orvale::test {
namespace {

using engine::RemoteConfig, testing::ElementsAre;

// A remote config whose fetches end as throttled, so that whoever asks has a reason to ask again.
// The base class still does the answering. The count is a reference into the test, because the
// object itself is handed over to RemoteConfig::Replace and the test keeps no pointer to it; the
// number must outlive the fetching.
struct CountedFetches : RemoteConfig {
    explicit CountedFetches(int& count) : count(count) { outcome = Outcome::Throttled; }
    void Fetch(std::function<void(Outcome)> onEnd) override {
        ++count;
        RemoteConfig::Fetch(std::move(onEnd));
    }
    int& count;
};

// The campaigns of a downloaded bundle.
void Publish(const std::string& campaigns, const std::string& breakVersion = "1.28.0") {
    // The campaigns go in as raw JSON text, objects parted by commas, so a case can leave out or
    // add fields freely. The result reads like {"BreakVersion": "1.28.0", "ABTests": [...]}.
    const std::string text = R"({"BreakVersion": ")" + breakVersion + R"(", "ABTests": [)" + campaigns + "]}";
    // The text is packed and opened again instead of being handed over as objects, so it is read
    // the way a bundle's content is. The assignment replaces the bundle of the call before.
    BundleUtil::abBundles2024() = engine::ContentBundle::Open(
        "ABTest2024.qzobj", engine::ContentBundle::Pack({{"ABTestInfoData.json", text}}));
}

}  // namespace

// Two values are published before the start and one while the game runs, so both ways into the
// assets are covered: the sync at the start and the one that follows a change.
TEST(RemoteValues, ReachTheirAssetsNowAndLater) {
    RealGame game("mission11");
    RemoteConfig::Current().Publish("iv_show_delay", "77");
    RemoteConfig::Current().Publish("PowerValue_1", "0.25");
    int synced = 0;
    FirebaseRemoteConfig::OnRemoteConfigSynced->Add([&] { ++synced; });
    game.GoToMap();
    game.Run(3);
    const FirebaseRemoteConfig& remote = *FirebaseManager::Instance->remoteConfigController;
    EXPECT_EQ(remote.interstitialAds->iv_show_delay, 77);
    // The ads read their own config pointer. This would fail if the sync filled a copy that the ad
    // controller does not look at.
    EXPECT_EQ(AdVideoManager::Instance()->interstitialAdController->config->iv_show_delay, 77);
    // 0.25 has an exact binary form, so comparing floats for equality is sound here.
    EXPECT_EQ(remote.biasHealth->PowerValue_1, 0.25f);
    // How often the start itself syncs is left open; what counts from here on is the difference.
    const int before = synced;
    RemoteConfig::Current().Publish("rv_enable", "false");
    game.Run(1);
    EXPECT_FALSE(remote.rewardedAds->rv_enable);
    EXPECT_EQ(synced, before + 1);

    // Announced before the value goes out, since the error is logged during the run that follows.
    // "soon" is no number, so the sync event must not fire and the count stays where it was.
    game.ExpectError("--> remote config: ");
    RemoteConfig::Current().Publish("iv_show_delay", "soon");
    game.Run(1);
    EXPECT_EQ(synced, before + 1) << "one that can't be read";
}

TEST(RemoteValues, AreAskedForSixTimesAtMost) {
    RealGame game("mission11");
    int fetches = 0;
    // Replaced before the way to the map, so that the attempts of the start are counted as well.
    // Each one ends throttled, and the 90 seconds leave time for further attempts, which must not
    // come.
    RemoteConfig::Replace(std::make_unique<CountedFetches>(fetches));
    game.GoToMap();
    game.Run(90);
    EXPECT_EQ(fetches, 6);
}

TEST(CrashReports, TellWhereTheGameWas) {
    RealGame game("mission11");
    // Set before GoToMap has brought the service up: such a key is dropped and not kept for later,
    // as the check below shows.
    FirebaseCrashlytics::SetCrashlyticCustomKey("early", "lost");
    game.GoToMap();
    game.Run(3);
    const auto& keys = engine::CrashReports::Current().keys;
    EXPECT_FALSE(keys.contains("early")) << "before the service was ready";
    EXPECT_EQ(keys.at("downloading"), "0");
    EXPECT_TRUE(keys.contains("fps"));
    game.StartBattle(11);
    FirebaseCrashlytics::Log("the last line");
#ifndef __SANITIZE_ADDRESS__
    // Runs in the child process of the death test, so neither the handler nor the signal reaches
    // the other tests. It is left out under AddressSanitizer, which handles SIGSEGV itself.
    const auto crash = [] {
        engine::ReportCrashes();
        std::raise(SIGSEGV);
    };
    // The groups (.|\n)* reach over line breaks, so the pattern also fixes the order of the
    // report: the signal, then the state of the game, then the last line logged.
    EXPECT_DEATH(crash(), "has crashed \\(SIGSEGV\\) at (.|\n)*gameCurState = (.|\n)*bm3d: the last line");
#endif
}

// Each row publishes one campaign, describes a player and looks at what CheckABTest stores for
// him. A variant that he already has survives even where a new draw would be refused, but
// "Applied" overrules it.
TEST(Variants, AreDrawnOnceForThoseWhoMayJoin) {
    RealGame game("mission11");
    game.GoToMap();
    DSystem& system = *DSystem::instance();
    auto& variants = system.userData->abTestUserData;
    // Left without its closing brace, so that a row can add fields and close it. The weights 0 and
    // 1 take the chance out of the draw: "base" can't come, and "A" must.
    const std::string all = R"({"Campaign": "IronSights", "Variants": [0, 1])";
    const struct {
        std::string campaign;
        bool isNew;
        // An empty country stands for one that is not known. It fails a list of included countries
        // and a list of excluded ones alike. An empty "had" means that nothing was drawn before.
        const char *country, *had, *expected;
    } cases[] = {
        {all + "}", true, "", "", "A"},
        {all + "}", false, "", "", "no_ab_test"},
        {all + R"(, "AllowOldUser": true})", false, "", "", "A"},
        {all + "}", false, "", "B", "B"},
        {all + R"(, "Applied": "C"})", false, "", "B", "C"},
        {all + R"(, "Version": "99.0.0"})", true, "", "", "no_ab_test"},
        {all + R"(, "Version": "1.30"})", true, "", "", "no_ab_test"},
        {all + R"(, "Platforms": ["IOS"]})", true, "", "", "no_ab_test"},
        {all + R"(, "IncludedCountries": "USA,VNM"})", true, "US", "", "A"},
        {all + R"(, "IncludedCountries": "USA,VNM"})", true, "", "", "no_ab_test"},
        {all + R"(, "ExcludedCountries": "US"})", true, "DE", "", "A"},
        {all + R"(, "ExcludedCountries": "US"})", true, "", "", "no_ab_test"},
    };
    for (const auto& row : cases) {
        SCOPED_TRACE(row.campaign);
        Publish(row.campaign);
        system.IsNewRegisterUser = row.isNew;
        system.countryAutoDetect = row.country;
        // No published campaign has the id 9, so the check must also clear this entry away; the
        // expected map holds 11 alone.
        variants = {{9, "A"}};
        if (*row.had) variants[11] = row.had;
        ABTestManager::CheckABTest();
        EXPECT_EQ(variants, (engine::OrderedMap<int, std::string>{{11, row.expected}}));
        // The choice must be in the settings as soon as the check returns, as id and variant each
        // followed by a bar: "11|A|".
        EXPECT_EQ(engine::SettingsStore::GetText("abTestUserData"), "11|" + std::string(row.expected) + "|");
    }
    // Both texts rest on the last row, which left the player without a variant. The log for
    // analytics then says "na", where the one for debugging has the stored name.
    EXPECT_EQ(ABTestManager::ToAFLLog(), R"([{"test_id":11,"test_variant":"na"}])");
    EXPECT_EQ(ABTestManager::ToDebugLog(), "IronSights(id 11): no_ab_test\n");
    // A break version above the game's own makes it pass over the bundle, though that is otherwise
    // valid. The list has to be loaded again for this to show.
    Publish(all + "}", "99.0.0");
    ABTestManager::ForceReloadConfig();
    EXPECT_EQ(ABTestManager::ABTestData()->ABTests.front().Campaign, ABTEST_CAMPAIGN::RVRemoveIV)
        << "the game's own, as this list is for newer ones";
}

TEST(Variants, FollowTheirWeights) {
    engine::test::Game game;
    ABTestInfo campaign;
    // Weights need not add up to 1. What is missing goes to "base", the first variant: 0.3 + 0.3
    // leaves 0.4, so "base" comes with 0.3 + 0.4 = 0.7.
    for (const auto& [weights, base] :
         {std::pair(std::vector{0.5f, 0.25f, 0.25f}, 0.5), {{0.3f, 0.3f}, 0.7}}) {
        campaign.Variants = weights;
        int count = 0;
        for (int i = 0; i < 2000; ++i) count += campaign.RandomVariant() == "base";
        // With 2000 draws the share strays by about 0.011 (one standard deviation), so a tolerance
        // of 0.05 is more than four of them and chance hardly ever fails the test.
        EXPECT_NEAR(count / 2000.0, base, 0.05);
    }
}

TEST(Variants, TheOneThatShipsGivesItsPlayersAnotherTable) {
    RealGame game("new");
    // A reference, so that the condition below sees the variant arrive while the game runs.
    const auto& variants = DSystem::instance()->userData->abTestUserData;
    game.RunUntil([&] { return variants.contains(14); }, "his variant");
    const std::string variant = variants.at(14);
    EXPECT_TRUE(variant == "base" || variant == "A") << variant;
    // The player's data and the table spell the first variant differently, "base" and "Base". No
    // frame runs between the change and the question, so the table must follow at once.
    for (const auto& [chosen, value] : {std::pair("A", "A"), {"base", "Base"}}) {
        ABTestManager::ChangABTestVariant(14, chosen);
        EXPECT_EQ(ConfigManager::instance()->configFeatureABTest()->GetABTestVariant("RVRemoveIV"), value);
    }
}

}  // namespace Orvale::test
