// Ads between battles and for rewards.
#include <gmock/gmock.h>

#include "engine/core/time.h"
#include "engine/core/timer.h"
#include "engine/data/wall_clock.h"
#include "engine/services/device_services.h"
#include "engine/services/service_panel.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "services/ads/ad_video_manager.h"
#include "services/analytics/ab_test_info.h"
#include "services/analytics/ab_test_manager.h"
#include "tests/support/real_game.h"

namespace Orvale::test {
namespace {

using engine::AdStep;
using testing::ElementsAre;

// The game on its map, run on far enough for ads to be allowed, with helpers that ask for an ad
// and play on until its answer has come.
class AdsGame : public RealGame {
public:
    AdsGame() : RealGame("mission11") {
        GoToMap();
        Run(10);  // the first ones need their time
    }
    AdVideoManager& Manager() { return *AdVideoManager::Instance(); }

    // Hands ask a callback and runs the game until that has been called. The answer may not come
    // within the call itself, and it may come just once.
    ShowAdResult Ask(const std::function<void(AdVideoManager::OnResult)>& ask) {
        std::optional<ShowAdResult> result;
        ask([&](ShowAdResult end) {
            EXPECT_FALSE(result) << "one answer";
            result = end;
        });
        EXPECT_FALSE(result) << "in a later frame";
        RunUntil([&] { return result.has_value(); }, "the ad's end");
        // A second answer would still find result alive during this time and fail the check in the
        // callback. After the return there is no result left to write to.
        Run(0.2f);
        return *result;
    }
    ShowAdResult Watch(SEGMENT_ID placement = SEGMENT_ID::battle_result_x2_ca) {
        return Ask([&](auto onResult) { Manager().ShowRewardedAd(placement, onResult); });
    }
};

// Always has an ad, whose reward is reported so long after it has gone.
class LateRewards : public engine::Ads {
public:
    explicit LateRewards(float delay) : delay(delay) {}

private:
    bool IsReady(const std::string&) const override { return true; }
    void Show(const Ad&, std::function<void(const Report&)> onStep) override {
        // Both timers copy onStep and nothing of this object, so they still work if the service is
        // replaced before they fire. The reward always comes after Hidden, even with a very short
        // delay, as long as the delay is above zero.
        engine::Timer::AfterReal(0, [=] { onStep({AdStep::Displayed}), onStep({AdStep::Hidden}); });
        engine::Timer::AfterReal(delay, [=] { onStep({AdStep::Rewarded}); });
    }
    float delay;
};

// One row of the table below. The defaults describe a moment at which an ad may come: 28 - 25 = 3
// battles and 100 seconds since the last one. A row therefore names only what differs from that.
struct PacingCase {
    const char* what;
    ShowAdResult answer = ShowAdResult::Success;
    int battles = 28, atLast = 25;  // begun in this run, now and at the last ad
    float sinceLast = 100, sinceRewarded = 100;
    int startDelay = 10;
    bool isFirstSession = false;
    int bought = 0, watched = 0;
    std::string variant = "base";
    int emptyTiers = 0;
};

}  // namespace

TEST(AdsBetweenBattles, ComeInTheirTime) {
    using enum ShowAdResult;
    const PacingCase cases[] = {
        {"three battles after the last one"},
        {"two battles after it", Cooldown, 27},
        {"the first one, too early", Cooldown, 7, 0},
        {"the first one", Success, 8, 0},
        {"too soon after the start", Cooldown, 8, 0, 100, 100, 1000},
        {"only the first one waits for the start", Success, 28, 25, 100, 100, 1000},
        {"in the day's first session, too early", Cooldown, 19, 0, 100, 100, 10, true},
        {"in the day's first session", Success, 20, 0, 100, 100, 10, true},
        {"a minute has not passed", Cooldown, 28, 25, 59},
        {"half a minute after a rewarded one", Cooldown, 28, 25, 100, 30},
        {.what = "for a customer", .answer = SkipAd, .bought = 1},
        {.what = "for who watches many", .watched = 50},
        {.what = "for who watches many, in the test's variant",
         .answer = SkipAd,
         .watched = 50,
         .variant = "A"},
        {.what = "for who watches fewer, in that variant", .watched = 49, .variant = "A"},
        {.what = "the two dearer units are empty", .emptyTiers = 2},
        {.what = "all units are empty", .answer = NoAdAvailable, .emptyTiers = 3},
    };
    // One game serves all the rows, so each row has to set again whatever an earlier one, or the
    // ad it showed, may have changed.
    AdsGame game;
    DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    InterstitialAdController& ads = *game.Manager().interstitialAdController;
    for (const PacingCase& row : cases) {
        SCOPED_TRACE(row.what);
        engine::Ads::Replace(std::make_unique<engine::Ads>());
        ads.SetupAdUnits(true);
        ads.SimulateNoFillTiers = row.emptyTiers;
        // The ad is loaded as for a player who has bought and watched nothing. The row's own
        // values follow after the loading, so that they bear on the showing: a customer gets
        // SkipAd although an ad was asked for. The empty tiers are the exception and must be set
        // before LoadAd.
        user.purchasedCount = 0;
        game.Manager().SetAdCountEndBattle(0);
        ads.LoadAd();
        game.Run(0.2f);

        ads.config->iv_show_delay = row.startDelay;
        user.isFirstSession = row.isFirstSession;
        user.purchasedCount = row.bought;
        // Takes back the variant of the row before, so that the change below starts from the same
        // state each time.
        user.abTestUserData[14] = "base";
        ABTestManager::ChangABTestVariant(14, row.variant);
        game.Manager().SetAdCountEndBattle(row.watched);
        DSystem::countStartMainBattleCurSession = row.battles;
        ads.lastBattleCheckpoint = row.atLast;
        // The moments are reckoned back from now, right before the ad is asked for. No frames run
        // in between, so 59 seconds are still 59 when the controller compares them.
        ads.lastAdShownTime = engine::Time::RealNow() - row.sinceLast;
        game.Manager().rewardedAdController->lastAdShownTime = engine::Time::RealNow() - row.sinceRewarded;
        EXPECT_EQ(game.Ask([&](auto onResult) { game.Manager().ShowInterstitialAd(onResult); }), row.answer);
    }
}

// Drives the loader by hand: asked records the units it requests, and ready is the one unit that
// counts as loaded.
TEST(AdTiers, GoDownUntilOneIsFilled) {
    std::vector<std::string> asked;
    std::string ready;
    TieredAdLoader loader(
        "rv", {"a", "b", "c"}, [&](const std::string& unit) { asked.push_back(unit); },
        [&](const std::string& unit) { return unit == ready; });
    EXPECT_TRUE(loader.StartLoadCycle());
    // A cycle is already waiting for "a", so a second one may not start. For the same reason the
    // failure of "b" is ignored until "b" has its turn.
    EXPECT_FALSE(loader.StartLoadCycle());
    EXPECT_EQ(loader.OnAdLoadFailed("b"), TieredAdLoadResult::Ignored);
    EXPECT_EQ(loader.OnAdLoadFailed("a"), TieredAdLoadResult::NextTier);
    EXPECT_EQ(loader.OnAdLoadFailed("b"), TieredAdLoadResult::NextTier);
    EXPECT_EQ(loader.OnAdLoadFailed("c"), TieredAdLoadResult::AllTiersFailed);
    // Each unit was requested once, so neither the refused start nor the ignored failure caused a
    // request of its own.
    EXPECT_THAT(asked, ElementsAre("a", "b", "c"));
    ready = "c";
    // With a unit ready there is nothing to load, so no new cycle starts.
    EXPECT_FALSE(loader.StartLoadCycle());
    EXPECT_EQ(loader.GetTierName("b"), "MEDIUM");
    EXPECT_EQ(loader.GetTierName("z"), "UNKNOWN");
}

// Goes through the outcomes in one run. The order matters, because cooldowns and counts carry over
// from one ad to the next.
TEST(RewardedAds, AnswerOnceWhateverBecomesOfThem) {
    using enum ShowAdResult;
    AdsGame game;
    EXPECT_EQ(game.Watch(), Success);
    EXPECT_EQ(game.Manager().AdCountEndBattle(), 1);
    game.Play("set Ads.outcome Closed");
    EXPECT_EQ(game.Watch(), Error);
    game.Play("set Ads.outcome Failed");
    EXPECT_EQ(game.Watch(), Error);
    game.Play("set Ads.outcome NoneAvailable");
    EXPECT_EQ(game.Watch(), SkipAd) << "nobody should have to do without";
    EXPECT_EQ(game.Watch(), Cooldown) << "but not again and again";
    game.Play("wait 1 seconds\ntap OKBackkey\nwait 90 seconds");
    EXPECT_EQ(game.Watch(), SkipAd);
    // The first Success and the two SkipAd answers make 3. The two errors and the Cooldown do not
    // count.
    EXPECT_EQ(AdVideoManager::DicCountAdToday()["battle_result_x2_ca"], 3);

    game.Play("set Ads.outcome Watched\nwait 40 seconds");
    // Sets the count directly instead of watching a hundred ads. The refusal is over again after
    // the 11 seconds waited below.
    game.Manager().rewardedAdController->displayCount = 100;
    EXPECT_EQ(game.Watch(), Cooldown) << "after a hundred";
    game.Play("wait 1 seconds\ntap OKBackkey\nwait 10 seconds");
    EXPECT_EQ(game.Watch(), Success);
}

// The device's clock decides nothing within a run, and a moment that lies ahead counts as none.
TEST(RewardedAds, PayWithoutAnAdAlsoAfterTheClockWasSetBack) {
    AdsGame game;
    game.Play("set Ads.outcome NoneAvailable");
    EXPECT_EQ(game.Watch(), ShowAdResult::SkipAd);
    // Puts the moment of the first SkipAd five hours ahead of the clock. Within one run a second
    // request at once would get Cooldown, as the test above shows. Here the restarted game has to
    // pay again.
    engine::WallClock::Advance(engine::TimeSpan::FromHours(-5));
    game.Restart();
    game.GoToMap();
    game.Play("set Ads.outcome NoneAvailable");
    EXPECT_EQ(game.Watch(), ShowAdResult::SkipAd);
}

// The reward may come after the ad has gone: at 0.5 seconds it still counts, at 1.5 the answer has
// already been Error.
TEST(RewardedAds, WaitALittleForALateReward) {
    AdsGame game;
    for (const auto& [delay, result] :
         {std::pair(0.5f, ShowAdResult::Success), {1.5f, ShowAdResult::Error}}) {
        engine::Ads::Replace(std::make_unique<LateRewards>(delay));
        EXPECT_EQ(game.Watch(), result) << delay;
        // Lets the reward that comes at 1.5 seconds arrive after its Error. It must not leave the
        // manager believing that an ad is on display.
        game.Run(2);
        EXPECT_FALSE(game.Manager().AdDisplaying());
    }
}

// An ad of 5 seconds stays open over the game while the test taps, asks for a second one and goes
// back.
TEST(RewardedAds, StandBeforeTheWholeGame) {
    AdsGame game;
    game.Play("set Ads.seconds 5");
    std::vector<ShowAdResult> results;
    const auto ask = [&] {
        game.Manager().ShowRewardedAd(SEGMENT_ID::farm_mode,
                                      [&](ShowAdResult end) { results.push_back(end); });
    };
    ask();
    game.Run(1);
    EXPECT_TRUE(engine::ServicePanel::IsAnyOpen());
    game.Play("tap 0.5 0.5\nwait 0.5 seconds");
    EXPECT_THAT(results, ElementsAre());
    // The second request is refused at once with Error, while the first ad stays open and has no
    // answer yet.
    ask();
    game.Run(0.1f);
    EXPECT_THAT(results, ElementsAre(ShowAdResult::Error)) << "one at a time";
    // About 1.6 of the 5 seconds have passed, so going back closes the ad before its reward. The
    // wait leaves time for a late reward to be given up, after which the first request gets its
    // Error as well.
    game.Play("back\nwait 1.5 seconds");
    EXPECT_THAT(results, ElementsAre(ShowAdResult::Error, ShowAdResult::Error));
    EXPECT_FALSE(engine::ServicePanel::IsAnyOpen());
}

// The rows build on each other, because the answer outlasts Restart. The failed form leaves it
// Unknown, so the third row asks again. Going back there counts as Refused, so the fourth row no
// longer asks.
TEST(Consent, IsAskedForWhereTheLawWantsItUntilThereIsAnAnswer) {
    using Answer = engine::Consent::Answer;
    RealGame game("mission11");
    const struct {
        const char *region, *error;
        bool isAsked;
        Answer answer;
        bool isLimited;
    } starts[] = {{"false", "", false, Answer::Unknown, false},
                  {"true", "no network", false, Answer::Unknown, true},
                  {"true", "", true, Answer::Refused, true},
                  {"true", "", false, Answer::Refused, true}};
    for (const auto& start : starts) {
        game.Play("set Consent.isAsked " + std::string(start.region));
        engine::Consent::Current().formError = start.error;
        // The error has to be announced before the frames in which the game logs it.
        if (*start.error) game.ExpectError("Error showing privacy options form");
        game.Run(2);
        EXPECT_EQ(engine::ServicePanel::IsAnyOpen(), start.isAsked);
        if (start.isAsked) game.Play("back\nwait 0.5 seconds");
        EXPECT_EQ(engine::Consent::Current().Given(), start.answer);
        // Where consent is needed, the ads' data stays limited with no answer just as with a
        // refusal. Only the first row, where nobody has to be asked, is free of the limit.
        EXPECT_EQ(engine::Ads::Current().limitsData, start.isLimited);
        game.Restart();
    }
}

}  // namespace Orvale::test
