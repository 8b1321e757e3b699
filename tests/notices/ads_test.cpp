// Ads between battles and for rewards, and the question for a rating.
#include <gmock/gmock.h>

#include "engine/core/time.h"
#include "engine/services/ads.h"
#include "game/d_system.h"
#include "services/ads/ad_video_manager.h"
#include "services/ads/house_ad.h"
#include "services/rating_controller.h"
#include "tests/support/real_game.h"
#include "ui/gui_manager.h"
#include "ui/screens/wrappers/popups.h"

using namespace Orvale;
using test::RealGame;
using testing::ElementsAre;

namespace {

AdVideoManager& Ads() { return *AdVideoManager::Instance(); }

// Shows one rewarded ad and runs the game until the callback has answered. The further 0.2 seconds
// give a second, wrong answer time to arrive, and the check inside the callback would then fail.
ShowAdResult Watch(RealGame& game, SEGMENT_ID placement) {
    std::optional<ShowAdResult> result;
    Ads().ShowRewardedAd(placement, [&](ShowAdResult end) {
        EXPECT_FALSE(result) << "one answer";
        result = end;
    });
    game.RunUntil([&] { return result.has_value(); }, "the ad's end");
    game.Run(0.2f);
    return *result;
}

}  // namespace

TEST(AdPacing, FollowsItsRules) {
    using enum ShowAdResult;
    // Two limits are set here and the other ones keep their defaults, on which the rows for
    // network, start time and rewarded ads depend.
    InterstitialAdRemoteConfig rules;
    rules.iv_first_session_finish_levels = 4;
    rules.iv_iv_delay_levels = 3;
    // A row names just the fields that differ from a default AdPace, and an empty second value
    // means the ad may be shown. With a delay of 3 battles, 7 - 5 = 2 is refused and 8 - 5 = 3 is
    // allowed, yet 59 since the last ad still refuses at the same 3 battles. In a first session 3
    // battles fall short of the 4 required, though 3 are enough in a later one.
    const std::pair<AdPace, std::optional<ShowAdResult>> cases[] = {
        {{}, {}},
        {{.hasBought = true}, SkipAd},
        {{.isSpared = true}, SkipAd},
        {{.hasNetwork = false}, NetworkUnavailable},
        {{.sinceStart = 9}, Cooldown},
        {{.battles = 1}, Cooldown},
        {{.battles = 3}, {}},
        {{.isFirstSession = true, .sinceStart = 1, .battles = 3}, Cooldown},
        {{.isFirstSession = true, .sinceStart = 1, .battles = 4}, {}},
        {{.battles = 7, .battlesAtLast = 5, .sinceLast = 300}, Cooldown},
        {{.battles = 8, .battlesAtLast = 5, .sinceLast = 300}, {}},
        {{.battles = 8, .battlesAtLast = 5, .sinceLast = 59}, Cooldown},
        {{.sinceRewarded = 30}, Cooldown},
    };
    int number = 0;
    for (const auto& [pace, refusal] : cases) EXPECT_EQ(rules.Refuses(pace), refusal) << number++;
}

TEST(AdTiers, GoDownUntilOneIsFilled) {
    // The loader works through two callbacks: one asks for a unit and is recorded here, the other
    // tells whether a unit is filled. Changing ready later therefore changes the loader's answer
    // without a new request.
    std::vector<std::string> asked;
    std::string ready;
    TieredAdLoader loader(
        "rv", {"a", "b", "c"}, [&](const std::string& unit) { asked.push_back(unit); },
        [&](const std::string& unit) { return unit == ready; });
    EXPECT_TRUE(loader.StartLoadCycle());
    // A cycle that is still waiting for its first tier must not be started again, or the same unit
    // would be asked for twice.
    EXPECT_FALSE(loader.StartLoadCycle());
    // The loader is waiting for "a", so a failure of "b" is out of turn and must not move it on.
    // The same call two lines below counts, because by then "b" is the tier being asked.
    EXPECT_EQ(loader.OnAdLoadFailed("b"), TieredAdLoadResult::Ignored);
    EXPECT_EQ(loader.OnAdLoadFailed("a"), TieredAdLoadResult::NextTier);
    EXPECT_EQ(loader.OnAdLoadFailed("b"), TieredAdLoadResult::NextTier);
    EXPECT_EQ(loader.OnAdLoadFailed("c"), TieredAdLoadResult::AllTiersFailed);
    EXPECT_THAT(asked, ElementsAre("a", "b", "c"));
    ready = "c";
    // The earlier cycle has ended, but "c" is now filled, so there is nothing to load and no new
    // cycle begins.
    EXPECT_FALSE(loader.StartLoadCycle());
    EXPECT_EQ(loader.GetTierName("b"), "MEDIUM");
    EXPECT_EQ(loader.GetTierName("z"), "UNKNOWN");
}

TEST(RewardedAds, AnswerOnceWhateverBecomesOfThem) {
    using enum ShowAdResult;
    RealGame game("mission11");
    game.GoToMap();
    game.Run(2);
    const auto watch = [&] { return Watch(game, SEGMENT_ID::battle_result_x2_ca); };
    EXPECT_EQ(watch(), Success);
    EXPECT_EQ(Ads().AdCountEndBattle(), 1);
    // The outcome stays set until it is changed again. An ad closed early and an ad that failed
    // give the caller the same Error, so neither can earn the reward.
    game.Play("set Ads.outcome Closed");
    EXPECT_EQ(watch(), Error);
    game.Play("set Ads.outcome Failed");
    EXPECT_EQ(watch(), Error);
    game.Play("set Ads.outcome NoneAvailable");
    EXPECT_EQ(watch(), SkipAd);
    // Having found no ad, the manager refuses the next call at once. Tapping OK and waiting 90
    // seconds gets past this, and the call after it searches again.
    EXPECT_EQ(watch(), Cooldown);
    game.Play("wait 1 seconds\ntap OK\nwait 90 seconds");
    EXPECT_EQ(watch(), SkipAd);
    // Six calls were made with this placement, but the day's count is 3.
    EXPECT_EQ(Ads().DicCountAdToday()["battle_result_x2_ca"], 3);
}

TEST(RewardedAds, StandBeforeTheWholeGame) {
    RealGame game("mission11");
    game.GoToMap();
    game.Run(2);
    // At five seconds the ad is still running when back is pressed after about two, so it is the
    // key that ends it and not the clock.
    game.Play("set Ads.seconds 5");
    std::optional<ShowAdResult> result;
    Ads().ShowRewardedAd(SEGMENT_ID::farm_mode, [&](ShowAdResult end) { result = end; });
    game.Run(1);
    EXPECT_EQ(engine::FindAll<HouseAd>().size(), 1u);
    game.Play("tap 0.5 0.5\nwait 0.5 seconds");
    // A tap in the middle of the screen must neither end the ad nor reach the game as an answer.
    EXPECT_FALSE(result);
    game.Play("back\nwait 0.5 seconds");
    EXPECT_EQ(result, ShowAdResult::Error);
    EXPECT_TRUE(engine::FindAll<HouseAd>().empty());
}

TEST(Rating, IsAskedForOnceARunAndCountsEachWayOut) {
    RealGame game("mission11");
    game.GoToMap();
    // The popup may not exist yet, so Live() is tested before it is asked whether it is active.
    const auto isOpen = [] { return bool(Popup_RatingView::Live()) && Popup_RatingView::Live()->IsActive(); };
    const auto ask = [&] {
        (*RatingController::Instance)->ShowRatingPopup();
        game.RunUntil(isOpen, "the question", 20);
        game.Run(1);
    };
    ask();
    game.Play("back\nwait 1 seconds");
    EXPECT_FALSE(isOpen());
    EXPECT_EQ(RatingController::TimesClosed(), 1);
    // The question is put once in a run, so the second way out needs a fresh start.
    game.Restart();
    game.GoToMap();
    ask();
    game.Play("tap Star3\nwait 0.2 seconds\ntap BtnRate\nwait 1 seconds");
    // The count survives the restart: 1 from the back key, and 2 more from choosing a star and
    // rating, makes 3.
    EXPECT_EQ(RatingController::TimesClosed(), 3);
    game.Restart();
    EXPECT_EQ((*RatingController::Instance)->myState, RatingController::MyState::None);
}
