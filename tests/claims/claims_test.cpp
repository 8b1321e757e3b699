/*
 * Makes each claim once undisturbed, then again under all kinds of trouble, and compares what the
 * player has. ClaimRun keeps the save from just before the claim, and most scenarios start again
 * from it, so that one does not colour the next. The undisturbed run gives the two texts, before
 * and after, that later states are held against. A kill may leave either of them, but nothing in
 * between. A second test goes on tapping at one place and watches for gold spent or ads begun.
 */
#include "tests/claims/claims.h"

#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "engine/data/wall_clock.h"
#include "engine/input/clicks.h"
#include "engine/services/ads.h"
#include "engine/text/format.h"
#include "engine/ui/widgets.h"
#include "game/d_system.h"
#include "guns/gun_system.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/power/power_calculate.h"
#include "services/ads/ad_video_manager.h"
#include "tests/support/ledger.h"
#include "ui/d_message_box.h"
#include "ui/dialogs/d_message_box_reward_list.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/wrappers/popups.h"

namespace Orvale::test {
namespace {

// Noon becomes ten o'clock, so the clock goes back without changing the date.
constexpr double kSecondsSetBack = 2 * 3600;  // from noon

// Passes each report of an ad on twice. The callback is copied into the lambda because reports may
// come after Show has returned.
class AdsThatAnswerTwice : public engine::Ads {
    void Show(const Ad& ad, std::function<void(const Report&)> onStep) override {
        Ads::Show(ad, [onStep](const Report& report) { onStep(report), onStep(report); });
    }
};

class ClaimRun {
public:
    explicit ClaimRun(const Claim& claim) : claim(claim), game(claim.profile, claim.entries) {
        Arrive();
        // The setup has to come before the save, and the save before `start` is taken, or restarts
        // would lack what the claim needs. The ledger begins last, so the setup is no part of what
        // it watches.
        if (claim.setUp) claim.setUp();
        DSystem::instance()->SaveGameLocal();
        start = game.Flushes().back();
        ledger.Begin();
    }

    // Also looks that the rating is what his possessions give, and that he has lost nothing since the start.
    std::string State() {
        ledger.ExpectNoLoss("what he did here");
        // Compares the rating that the game keeps with one counted afresh from the possessions,
        // which shows a bonus that was missed or added twice.
        PowerCalculateData counted = GunSystem::instance()->powerCalculate().Data(),
                           anew = PowerCalculate::OfPossessions();
        EXPECT_EQ(counted.BaseGunBonusPerOne, anew.BaseGunBonusPerOne);
        EXPECT_EQ(counted.BaseSkinBonusPerOne, anew.BaseSkinBonusPerOne);
        EXPECT_EQ(counted.BaseSkinCollectionBonusPerOne, anew.BaseSkinCollectionBonusPerOne);
        EXPECT_NEAR(counted.BaseCardBonusPerOne, anew.BaseCardBonusPerOne, 0.0051);
        return engine::Format("{0} cash, {1} gold, {2:F2} power, {3}", DSystem::instance()->gameMoney(),
                              DSystem::instance()->payMoney(), GunSystem::instance()->GetFirePowerUI(),
                              claim.holdings());
    }

    void Reach() {
        if (claim.open) claim.open();
        if (claim.playFirst) claim.playFirst(game);
        game.Play(claim.reach + "\nwait 0.6 seconds");
    }
    void Arrive() {
        game.GoToMap();
        if (claim.arrive) claim.arrive(game);
    }
    // The ledger can only begin once the save is loaded, and it begins before Arrive, so a change
    // made by merely starting and walking to the map is noticed.
    void Begin(const RealGame::Store& store) {
        game.RestartFrom(store);
        game.RunUntil([] { return bool(DSystem::instance()); }, "his save");
        ledger.Begin();
        Arrive();
        ledger.ExpectSame("a restart");
    }
    void Restart(const RealGame::Store& store) {
        Begin(store);
        // Waits until prizes owed from before the kill are paid, or until a list of them stands
        // open and waits for a tap.
        game.RunUntil([] { return OwedPrizes::All().empty() || HasGiftList(); }, "what he is owed");
    }
    void ReachAgain() {
        Restart(start);
        Reach();
    }
    void Tap() { game.Play("tap " + claim.button); }
    // `leaveResult` is for a claim with a battle.
    void Settle(const std::function<void()>& leaveResult = {}) {
        game.Run(claim.seconds);
        // A list of gifts would cover what comes next, so it is closed first.
        TakeGifts();
        // A claim without a battle is done here, and so is one whose battle never began and left
        // him on the map.
        if (!claim.battle || DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP) return;
        game.WaitForBattle();
        game.Run(0.5f);
        claim.battle(game);
        game.Play("wait for Continue\nwait 1 seconds");
        leaveResult ? leaveResult() : game.Play("tap Continue");
        game.Run(1);
        // The battle's result may lead to a box, which has to be opened before the map can be
        // reached.
        if (GUIManager::instance()->IsCurrentView<Popup_BoxGachaView>()) OpenBox();
        game.GoToMap();
    }

    static bool HasGiftList() { return DMessageBoxRewardList::instance()->Object().IsActiveSelf(); }
    void TakeGifts() {
        if (HasGiftList()) game.Play("wait 0.6 seconds\ntap btnOk\nwait 0.6 seconds");
    }
    void OpenBox() {
        while (GUIManager::instance()->IsCurrentView<Popup_BoxGachaView>())
            game.Play("call PopUpBoxGacha.OnClickMainButtonOpenGacha\nwait 0.5 seconds");
        game.Play("tap Continue");
    }

    // The finger comes down again at once; and unless more can be had, the handler also runs a second time.
    void TapTwice(const std::string& name) {
        engine::Ref<engine::Button> tapped;
        // Notes which button the tap really hit, so that its handler can be run again directly,
        // past any guard against quick fingers. The listener holds a reference to a local variable
        // and must be removed before this function ends.
        const int token = engine::Button::AnyClicked().Add([&](engine::Button& button) { tapped = button; });
        game.Play("tap " + name);
        engine::Button::AnyClicked().Remove(token);
        // Skipped where a second click rightly buys again or takes the first one back.
        if (tapped && !claim.repeats && !claim.secondTapUndoes) tapped->Click();
        game.TapAgain();
    }

    const Claim& claim;
    RealGame game;
    RealGame::Store start;
    Ledger ledger;
};

}  // namespace

// One visit with a wrong date, after the purchase or with it. On the right day he has what he paid for.
void ExpectItOutlastsWrongDates(ClaimRun& run, const RealGame::Store& bought, const std::string& after) {
    // Tries three wrong dates, each with a purchase made before and one made during the visit: six
    // visits, or five if the claim may end when bought on a clock that is behind.
    for (const double days : {40.0, 3650.0, -40.0})
        for (const bool buysThen : {false, true}) {
            if (buysThen && days < 0 && run.claim.mayEndBehind) continue;
            engine::WallClock::Advance(engine::TimeSpan::FromDays(days));
            if (buysThen) {
                run.ReachAgain();
                run.Tap();
                run.Settle();
            } else {
                run.Restart(bought);
            }
            run.game.Run(3);
            const auto left = run.game.StoreIfClosed();
            // The clock is put right before the last start, so the state is judged on the true day
            // and the next round starts from it.
            engine::WallClock::Advance(engine::TimeSpan::FromDays(-days));
            run.Restart(left);
            run.game.Run(3);
            EXPECT_EQ(run.State(), after) << (buysThen ? "bought " : "a visit ") << days << " days off";
        }
}

TEST_P(Claims, NothingIsLostOrDoubled) {
    ClaimRun run(GetParam());
    RealGame& game = run.game;
    run.Reach();
    const std::string before = run.State();
    const auto stores = game.FlushesDuring([&] { run.Tap(), run.Settle(); });
    const std::string after = run.State();
    // If the claim changed nothing, the two texts would be equal and the comparisons below would
    // prove nothing.
    ASSERT_NE(after, before);
    ExpectABackupHoldsAll("after it");
    const auto expectOneOrTheOther = [&](const char* when) {
        const std::string now = run.State();
        EXPECT_TRUE(now == before || now == after)
            << when << ": " << now << "\nbefore: " << before << "\nafter: " << after;
    };

    // Starts the game from each save written during the claim, as if it had been killed right
    // after that write.
    for (const auto& store : stores) {
        run.Restart(store);
        expectOneOrTheOther("killed");
    }
    // The loop's last round started from the last save, so that one must hold the whole claim.
    EXPECT_EQ(run.State(), after) << "it was not saved";

    engine::WallClock::Advance(engine::TimeSpan::FromSeconds(-kSecondsSetBack));
    run.Restart(stores.back());
    game.Run(3);  // the day's watcher has looked
    EXPECT_EQ(run.State(), after) << "the clock set back";
    // The clock goes forward again by the same amount, or the later scenarios would run two hours
    // behind.
    engine::WallClock::Advance(engine::TimeSpan::FromSeconds(kSecondsSetBack));
    if (GetParam().costsMoney) ExpectItOutlastsWrongDates(run, stores.back(), after);

    run.ReachAgain();
    run.TapTwice(GetParam().button);
    // After a battle, the button on its result is tapped twice as well.
    run.Settle([&] { run.TapTwice("Continue"); });
    if (GetParam().secondTapUndoes)
        expectOneOrTheOther("tapped twice");
    else
        EXPECT_EQ(run.State(), after) << "tapped twice";

    run.ReachAgain();
    // Back is pressed where the tap would have been, so the claim may or may not go through, but
    // never by half.
    game.Play("back");
    run.Settle();
    expectOneOrTheOther("back in place of the tap");

    run.ReachAgain();
    run.Tap();
    // The second press comes two frames after the first, while a view may still be closing.
    const auto backTwice = [&] { game.Play("back\nwait 2 frames\nback"); };
    backTwice();
    run.Settle([&] { backTwice(), game.Play("tap Continue"); });
    if (GetParam().leavingUndoes)
        expectOneOrTheOther("back after the tap");
    else
        EXPECT_EQ(run.State(), after) << "back after the tap";
    if (GetParam().battle) return;  // no popup outlasts its load

    if (!GetParam().hasAd) {
        run.ReachAgain();
        run.Tap();
        // Opens a popup over the claim before its reward has arrived; the reward must still come
        // once the popup is closed.
        GUIManager::instance()->ShowView<Popup_BoxGacha_InfoNextLevelView>();
        game.Run(0.5f);
        if (GuiManager::instance()->IsMessageBoxShowing())
            game.Play("tap OKBackkey\nwait 0.5 seconds");  // a notice of the reward
        run.TakeGifts();
        game.Play("tap OnClickClose");
        run.Settle();
        EXPECT_EQ(run.State(), after) << "another popup on top";
        // What follows is about ads alone.
        return;
    }
    for (const std::string outcome : {"Closed", "Failed"}) {
        run.ReachAgain();
        game.Play("set Ads.outcome " + outcome);
        run.Tap();
        run.Settle();
        // An ad that was not watched to its end must pay nothing.
        EXPECT_EQ(run.State(), before) << "an ad that ends as " << outcome;
    }
    if (GuiManager::instance()->IsMessageBoxShowing()) game.Play("back\nwait 0.5 seconds");
    // Goes on from the failed ad without a restart, since the button has to work again in the same
    // visit.
    game.Play("set Ads.outcome Watched");
    run.Tap();
    run.Settle();
    EXPECT_EQ(run.State(), after) << "a good ad after a failed one";

    run.ReachAgain();
    game.Play("set Ads.outcome NoneAvailable");
    run.Tap();
    run.Settle();
    EXPECT_EQ(run.State(), after) << "no ad pays once in a while";

    run.ReachAgain();
    engine::Ads::Replace(std::make_unique<AdsThatAnswerTwice>());
    // The service has just been replaced, so an ad is loaded and given 0.2 seconds before the tap.
    AdVideoManager::Instance()->rewardedAdController->LoadAd();
    game.Run(0.2f);
    run.Tap();
    run.Settle();
    EXPECT_EQ(run.State(), after) << "an ad that answers twice";

    run.ReachAgain();
    game.Play("set Ads.seconds 30");
    run.Tap();
    // Back is pressed one and two seconds into an ad of 30; the 40 seconds after that outlast it
    // if it was not closed.
    game.Play("wait 1 seconds\nback\nwait 1 seconds\nback\nwait 40 seconds");
    run.Settle();
    expectOneOrTheOther("an ad that the back key closes");

    run.ReachAgain();
    game.Play("set Ads.seconds 30");
    run.Tap();
    game.Run(1);
    // The last save written one second into the ad stands for a kill while it plays.
    const auto during = game.Flushes().back();
    if (!AdPromise::Stored()) return;  // the button is still there
    // Begin is used and not Restart, because here the offer is awaited and not an owed prize.
    run.Begin(during);
    game.RunUntil([] { return DMessageBox::instance()->IsMessageBoxShowing(); }, "the second offer", 20);
    // Kills the game again while the offer is unanswered; it must come back, or the reward would
    // be lost.
    run.Begin(game.Flushes().back());
    game.RunUntil([] { return DMessageBox::instance()->IsMessageBoxShowing(); }, "it again", 20);
    game.Play("wait 0.6 seconds\ntap OKBackkey\nwait 0.6 seconds");
    const auto paid = game.Flushes().back();
    EXPECT_NE(run.State(), before) << "killed during the ad";
    // Once accepted and saved, the offer must not appear again, or it would pay twice.
    run.Restart(paid);
    game.Run(3);
    EXPECT_FALSE(DMessageBox::instance()->IsMessageBoxShowing());
}

// What comes under his pointer meanwhile may have a price, too, begin an ad, or ask with "Yes" at the same
// place.
TEST_P(Claims, TakeNothingMoreFromWhoClicksOnAtOnePlace) {
    if (GetParam().battle) return;
    ClaimRun run(GetParam());
    // With plenty of gold, a stray click on something with a price would go through and show.
    DSystem::instance()->AddPayMoney(10'000, TradeFeature::Cheat);
    run.Reach();
    run.Tap();
    // Read after the tap, so the claim's own price is not held against it.
    auto gold = DSystem::instance()->payMoney();
    int ads = engine::Ads::Current().shown;
    for (int click = 0; click < 30; ++click) {
        run.game.Run(0.45f);
        run.game.TapAgain();
        // `before` takes the gold of the previous click and `gold` the present one. It may rise as
        // rewards arrive but must never fall.
        const auto before = std::exchange(gold, DSystem::instance()->payMoney());
        ASSERT_GE(gold, before) << "after " << click << " clicks " << run.game.Whereabouts();
        const bool hasBegunAd = engine::Ads::Current().shown > ads;
        ads = engine::Ads::Current().shown;
        // An ad may begin only when more than 0.9 seconds, the time of two clicks, lie between it
        // and the time noted for the last click. Claims that can be repeated are exempt, since
        // tapping on is meant there.
        if (hasBegunAd && !GetParam().repeats)
            ASSERT_GT(engine::Time::ExactUnscaledNow(), engine::Clicks::Last().reachedWidgetAt + 0.9)
                << "after " << click << " clicks an ad that he didn't mean";
    }
}

}  // namespace Orvale::test
