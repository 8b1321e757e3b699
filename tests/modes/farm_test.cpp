/*
 * Plays the farm mode from its card on the map through the battle against a car to the payment,
 * and checks cash, plays, levels, memberships and the damage to the car. A test usually opens the
 * card, starts from it, wears the car down and leaves. Wear takes a share of the car's full
 * health, so 1 destroys it, while RunBattle lets the clock run without a shot. Tests about saving
 * restart from a flushed store and go to the map before they compare. Those about the car share a
 * fixture that brings them into the battle.
 */
#include "battle/battle_statistics.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_battle_farm_mode.h"
#include "engine/data/settings_store.h"
#include "engine/input/screen.h"
#include "engine/physics/joint.h"
#include "engine/physics/rigid_body.h"
#include "engine/render/solids.h"
#include "engine/text/format.h"
#include "game/helpers/numbers.h"
#include "game/save/data_pack.h"
#include "meta/boosters/booster_manager.h"
#include "meta/farm/farm_card.h"
#include "tests/modes/modes_game.h"
#include "tests/support/on_map.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/overlays/show_damage.h"
#include "ui/screens/wrappers/popups.h"
#include "zombies/kinds/humvee/eff_money_burst.h"
#include "zombies/kinds/humvee/parts/humvee_component.h"

namespace Orvale::test {
namespace {

using Payment = FarmModeManager::Payment;

// Free plays, tickets and ad plays.
std::string Plays() {
    // One text for the three counters, so that a play moved from one to another shows. A new
    // record gives "1 0 1", and "0 0 1" once the free play is spent.
    FarmModeManager& farm = ModesGame::Farm();
    return engine::Format("{0} {1} {2}", farm.Left(Payment::Free), farm.Left(Payment::Ticket),
                          farm.Left(Payment::Ad));
}

const UserFarmModeData& FarmRecord() { return ModesGame::Farm().UserFarmModeData(); }
// The path starts at the car's own object and has to exist, as the result is dereferenced
// unchecked. The car exists from the start of a battle on.
engine::SceneObject& CarPart(const std::string& path) { return *ModesGame::Car().Object().Find(path); }

TEST(Farm, JustThePowerThatItsCardAsksForDestroysTheCarInTime) {
    ModesGame game(R"({"GunLevel": 26})");
    const auto cash = game.Player().gameMoney();
    game.OpenFarm();
    // Read before the start, since this is what the card promises and what the win has to pay
    // exactly.
    const int reward = game.Farm().Reward();
    game.Start();
    const Outcome outcome = FightWithBot(game);
    EXPECT_TRUE(outcome.isWin);
    // Between 22 and 28 of the 30 seconds: the asked power is enough, but without much to spare. A
    // change to the car's health or the gun's damage shows here first.
    EXPECT_NEAR(outcome.seconds, 25, 3);
    game.Leave();
    EXPECT_EQ(game.Player().gameMoney(), cash + reward);
    EXPECT_TRUE(game.IsOpen<Screen_MissionInfoView>());
    EXPECT_EQ(Plays(), "0 0 1");
}

TEST(Farm, OpensWithTheHardestCarThatHeHasThePowerForAndAfterADefeatWithAnEasierOne) {
    ModesGame game(R"({"GunLevel": 60})");
    // The level is chosen when the card opens, so the card is closed and opened again after the
    // gun has changed.
    const auto opensWithLevel = [&](int gunLevel) {
        game.Player().userData->GunLevel() = gunLevel;
        game.Play("back\nwait 1 seconds");
        game.OpenFarm();
        return game.Player().current_FarmModeMission;
    };
    // Plays one battle and tells which car the card offers next. The play is added first, as the
    // day's own would not last for three battles.
    const auto opensAfter = [&](double wear, float seconds = 0) {
        game.Farm().CheatAddLimitPerDay(1, false);
        game.Start();
        // The wait sets how long the win took: with 28 seconds he barely made it, with 10 easily.
        game.Run(seconds);
        game.Wear(wear);
        // Below 1 the car survives, so the clock has to run out before he can leave. A wear of 0.8
        // is thus a defeat with a fifth of its health left.
        if (wear < 1) RunBattle(game);
        game.Leave();
        return game.Player().current_FarmModeMission;
    };
    game.OpenFarm();
    EXPECT_EQ(game.Player().current_FarmModeMission, 3);
    EXPECT_EQ(opensAfter(0.8), 2);
    // The easier level has to outlast a restart as well.
    game.Restart();
    game.GoToMap();
    game.OpenFarm();
    EXPECT_EQ(opensAfter(1, 28), 2) << "his gun is still too slow for the other one";
    EXPECT_EQ(opensAfter(1, 10), 3);
    EXPECT_EQ(opensWithLevel(300), FarmModeManager::Levels());
    EXPECT_EQ(opensWithLevel(1), 1);
}

TEST(Farm, AnOlderSaveAndABackupKeepTheirLevelAsFarAsThereAreAny) {
    constexpr const char* kRecord = R"("currentMission":{0},)";
    // 27 lies beyond the last level and is cut to 24, while 12 is kept as it is. Both go through
    // the save first and then through the backup.
    for (const auto& [saved, kept] : {std::pair(27, 24), {12, 12}}) {
        // The record is a JSON text inside the JSON of the save, hence the escaped quotes; the
        // doubled braces are for Format.
        ModesGame game(engine::Format(
            R"({{"farmmode_data": "{{\"current_LimitPlay\": 1, \"currentMission\": {0}}}"}})", saved));
        EXPECT_EQ(FarmRecord().currentMission, kept);
        std::string backup = DataPack::Pack().ToJson();
        const std::string now = engine::Format(kRecord, kept);
        // Makes sure that the text is there before it is replaced. Otherwise a backup in another
        // form would pass the test without having been changed.
        ASSERT_NE(backup.find(now), std::string::npos);
        backup.replace(backup.find(now), now.size(), engine::Format(kRecord, saved));
        // Unpacking writes the old level back, here 27 in place of 24, and the restart has to cut
        // it once more.
        DataPack::Parse(backup)->UnPack();
        game.Restart();
        game.GoToMap();
        EXPECT_EQ(FarmRecord().currentMission, kept);
    }
}

TEST(Farm, NobodySweepsACarThatHeLacksThePowerFor) {
    ModesGame game;
    // Sweeping needs a membership. With it the power is the one thing that can stand in the way.
    game.Farm().EnrollMembership();
    game.OpenFarm(2);
    const auto cash = game.Player().gameMoney();
    const std::string plays = Plays();
    game.Play("tap btnSweep\nwait 1 seconds");
    EXPECT_TRUE(game.IsOpen<Popup_IncreasePowerTowerView>());
    // The refusal must not hang on the button alone: the call beneath it declines too and takes no
    // play.
    EXPECT_FALSE(game.Farm().Sweep(Payment::Free));
    EXPECT_EQ(Plays(), plays);
    EXPECT_EQ(game.Player().gameMoney(), cash);
    // The car before this one can be swept with the same membership and gun, which shows that it
    // was the power that was lacking.
    game.Play("back\nwait 1 seconds\ntap btn_PrevFarmMode\ntap btnSweep\nwait 1 seconds");
    EXPECT_GT(game.Player().gameMoney(), cash);
}

TEST(Farm, APowerThatEndsDuringTheAdForASweepLeavesThePlay) {
    ModesGame game;
    game.Farm().EnrollMembership();
    // Takes away both free plays of a member, so that the sweep has to go by the ad.
    game.Farm().CheatAddLimitPerDay(-2, false);
    game.OpenFarm();
    // The ad runs five seconds and the power falls after one, so the check before the ad passes
    // and the one after it doesn't.
    game.Play("set Ads.seconds 5\ntap btnSweep_Ads\nwait 1 seconds");
    game.Player().userData->GunLevel() = 1;  // as when a booster ends
    game.Run(10);
    // The ad was watched, so its counter is spent, but the sweep became a free play for later.
    EXPECT_EQ(Plays(), "1 0 0");
}

TEST(Farm, EachCarAsksForMoreAndPaysMoreThanTheOneBefore) {
    ModesGame game;
    double power = 0;
    int cash = 0;
    for (const ConfigBattleFarmModeRecord* level : *ConfigManager::instance()->configBattleFarmMode()) {
        game.Player().current_FarmModeMission = level->id;
        const BattleConfig& battle = *game.Farm().GetCurBattleConfig();
        const double asked = RequiredPower(battle, MissionType::Normal);
        const int paid = game.Farm().Reward();
        // The exchange hands out the value of the car before and keeps this one for the next
        // round. The first car is compared with 0. This needs the table to be in ascending order.
        EXPECT_GT(asked, std::exchange(power, asked)) << level->id;
        EXPECT_GT(paid, std::exchange(cash, paid)) << level->id;
        EXPECT_EQ(battle.paymoney, 0) << level->id;
        EXPECT_EQ(battle.type, "") << "the rule of its mission";
    }
}

TEST(Farm, WhenTimeRunsOutNothingIsPaidOrSpentAndNoLateHitWins) {
    ModesGame game(R"({"GunLevel": 90})");
    const auto cash = game.Player().gameMoney(), gold = game.Player().payMoney();
    game.OpenFarm();
    game.Start();
    // Half of its health goes at once and nothing is shot afterwards, so the battle ends by the
    // clock alone.
    game.Wear(0.5);
    const double dealt = game.Car().TotalHP() / 2;
    EXPECT_NEAR(RunBattle(game).seconds, 29.5f, 1);
    EXPECT_EQ(BattleStatistics::SurvivalSeconds(), 30);
    // After the end both a blow that would destroy the car and a fire are tried. Neither may turn
    // the defeat into a win.
    game.Wear(1);
    game.Car().SetZombieOnFire(game.Player().player, dealt, 5, true, ZombiePart::None);
    game.Leave();
    EXPECT_FALSE(game.Player().isWin);
    EXPECT_EQ(game.Player().gameMoney(), cash);
    EXPECT_EQ(game.Player().payMoney(), gold);
    // As at the beginning: a defeat costs no play.
    EXPECT_EQ(Plays(), "1 0 1");
    game.RestartFrom(game.Flushes().back());
    game.GoToMap();
    // Just the half from before the end counts as his record; the late hits would have raised it.
    EXPECT_NEAR(FarmRecord().highestDamage, dealt, 0.01);
}

TEST(Farm, EachStartSpendsItsOwnCounterAndTheNextDayBringsPlays) {
    ModesGame game(R"({"hijackTicket": 1})");
    game.OpenFarm();
    // With the ticket he begins at "1 1 1", and each button takes one from its own counter. The
    // order matters, because each line builds on what the one before has left.
    for (const auto& [button, left] :
         {std::pair("btnStart", "0 1 1"), {"btnStart_Ticket", "0 0 1"}, {"btnStart_Ads", "0 0 0"}}) {
        game.Start(button);
        game.Wear(1);
        game.Leave();
        EXPECT_EQ(Plays(), left);
    }
    // With nothing left the card shows that he is out of attempts. The new day brings back the
    // free play and the ad, but no ticket.
    game.Play("wait for btn_OutOfAttemp\ncall TimeService.PassDays 1\nwait for btnStart");
    EXPECT_EQ(Plays(), "1 0 1");
}

TEST(Farm, ALateAdGivesOneFreePlayAndStartsNothing) {
    ModesGame game;
    // Without a free play the ad is the way to start.
    game.Farm().CheatAddLimitPerDay(-1, false);
    game.OpenFarm();
    // Asked for twice while the first ad runs, as by a double tap; one ad may give just one play.
    // The card is then closed before the ad ends, so there is nothing left to start from.
    game.Play("set Ads.seconds 5\ncall FarmCard.OnStartClickByAds\ncall FarmCard.OnStartClickByAds");
    GUIManager::instance()->BackHandle(ViewLayerType::Main);
    game.Run(20);
    EXPECT_EQ(game.Player().gameCurState, GameState::GAME_STATE_MAP);
    game.RestartFrom(game.Flushes().back());
    game.GoToMap();
    EXPECT_EQ(Plays(), "1 0 0");
}

TEST(Farm, AKillDuringAnAdLeavesThePlayAlsoOnTheNextDay) {
    // On the same day the ad's play moves from the third counter to the first. On the next day the
    // same happens to the new "1 0 1", which gives "2 0 0".
    for (const auto& [days, plays] : {std::pair(0, "1 0 0"), {1, "2 0 0"}}) {
        ModesGame game;
        game.Farm().CheatAddLimitPerDay(-1, false);
        game.OpenFarm();
        LoseGameDuringAd(game, "btnStart_Ads", days);
        EXPECT_EQ(Plays(), plays);
        // Opening the card again must not give the play a second time.
        game.OpenFarm();
        game.Run(1);
        EXPECT_EQ(Plays(), plays);
    }
}

TEST(Farm, ASweepTakesOneChargeOfTheCashBoosterAndPaysWhatTheCardShows) {
    ModesGame game;
    game.Farm().EnrollMembership();
    BoosterManager::Claim(BoosterType::Cash, BoosterManager::Payment::Free);
    // A copy, so that it keeps the charges from before the sweep.
    const Booster before = BoosterManager::Of(BoosterType::Cash);
    const auto cash = game.Player().gameMoney();
    game.OpenFarm();
    // What he shall get in all, cut to a whole number. If Reward() is 3500 and the booster's Value
    // 0.5, that is 5250; with a gamemoney of 1000 the card shows 3000 and "+2250".
    const auto reward = static_cast<int>(game.Farm().Reward() * (1 + before.Value));
    const int forAll = 3 * game.Farm().GetCurBattleConfig()->gamemoney;
    const engine::SceneObject& card = engine::FindFirst<FarmCard>()->Object();
    EXPECT_TRUE(Shows(card, DUtil::GetStringFormatNum(forAll)));
    EXPECT_TRUE(Shows(card, "+" + DUtil::GetStringFormatNum(reward - forAll)));
    game.Play("tap btnSweep");
    // The payment and the used charge are compared after a restart, so both have to be in the last
    // store.
    game.RestartFrom(game.Flushes().back());
    game.GoToMap();
    EXPECT_EQ(game.Player().gameMoney() - cash, reward);
    EXPECT_EQ(BoosterManager::Of(BoosterType::Cash).RemainItems, before.RemainItems - 1);
}

TEST(Farm, TheNumbersAtTheBossBarStayOnTheScreen) {
    ModesGame game;
    game.OpenFarm();
    game.Start();
    GuiManager::instance()->ShowDamage(100, DamageType::Critical, {}, false, false, &game.Car(), true);
    // Looked at three times in the first 0.3 seconds, because a number moves while it is shown. It
    // has to be still there and stay below 85 percent of the screen's height.
    for (int step = 0; step < 3; ++step) {
        game.Run(0.1f);
        const auto numbers = engine::FindAll<ShowDamage>();
        ASSERT_EQ(numbers.size(), 1u);
        EXPECT_LT(numbers[0]->Position().y, 0.85f * engine::Screen::Size().y);
    }
}

TEST(Farm, AKillLeavesThePlayOrTheCashAndTheLevel) {
    ModesGame game;
    const auto state = [] {
        return engine::Format("{0} {1} {2}", ModesGame::Player().gameMoney(), Plays(),
                              FarmRecord().currentMission);
    };
    const std::string before = state();
    game.OpenFarm();
    // Collects each store written from the start to the way back, so the loop can end the game at
    // all of these points.
    const auto stores = game.FlushesDuring([&] { game.Start(), game.Wear(1), game.Leave(); });
    const std::string after = state();
    for (const auto& store : stores) {
        game.RestartFrom(store);
        game.GoToMap();
        // Nothing in between is allowed, such as cash that is paid while the play is still there,
        // which he could repeat, or a play that is gone without its cash.
        EXPECT_TRUE(state() == before || state() == after) << state();
    }
    // The loop has left the game at the last store, and that one has to hold the whole result.
    EXPECT_EQ(state(), after);
}

TEST(Farm, AWrongResetTimeIsPulledBackWithoutPlaysAndADamagedRecordStartsAnew) {
    {
        // The time of the reset lies so far ahead that no new plays would ever come. It is pulled
        // back to the next one, while the free counter stays at 0, so that a wrong clock brings no
        // plays.
        ModesGame game(
            R"({"farmmode_data": "{\"tickTime_RestartLimit\": 700000000000000000, \"current_LimitPlay\": 0}"})");
        game.OpenFarm();
        EXPECT_EQ(FarmRecord().tickTime_RestartLimit, engine::DateTime(2025, 3, 6).Ticks());
        EXPECT_EQ(Plays(), "0 0 1");
    }
    // The text can't be read as a time, so the whole record is dropped for a new one. What was
    // there is kept under a key of its own.
    ModesGame game(R"({"farmmode_data": "{\"timeStartMembership\": \"soon\"}"})");
    game.ExpectError("farmmode_data is damaged");
    EXPECT_EQ(Plays(), "1 0 1");
    EXPECT_NE(engine::SettingsStore::GetText("farmmode_data_damaged", ""), "");
}

TEST(Farm, TheClubPaysTheSixthMoreThatItPromises) {
    ModesGame game;
    const float before = game.Farm().FARMMODE_REWARD_MULTIPLY();
    game.Farm().EnrollMembership();
    // A sixth on top of the usual multiplier: 3 becomes 3.5.
    EXPECT_FLOAT_EQ(game.Farm().FARMMODE_REWARD_MULTIPLY(), before * 7 / 6);
}

TEST(Farm, AMembershipLastsFourteenDaysAndASecondOneFollowsIt) {
    ModesGame game;
    game.OpenFarm();
    EXPECT_FALSE(game.Farm().Sweep(Payment::Free));
    game.Play(
        "set Store.outcome Bought\ntap btnHijackMembership\nwait 1 seconds\ntap btnPurchase\nwait 2 seconds");
    game.Restart();
    game.GoToMap();
    // Day 13 of 14, so he still has a member's two free plays and two sweeps.
    game.Play("call TimeService.PassDays 13\nwait 2 seconds");
    game.OpenFarm();
    EXPECT_EQ(Plays(), "2 0 1");
    const auto card = engine::FindFirst<FarmCard>();
    for (const char* plays : {"FREE (2/2)", "SWEEP (2/2)"})
        EXPECT_TRUE(Shows(card->Object(), plays)) << plays;
    // Bought a day before the first one ends, it has to add to it: together they last until day
    // 28.
    game.Farm().EnrollMembership();
    // This is day 27, and the longer countdown of a member still holds. One day later the sweep is
    // locked and the multiplier is back at 3.
    game.Play("call TimeService.PassDays 14\nwait 2 seconds");
    EXPECT_EQ(game.Farm().FARMMODE_GAMECOUNTDOWN(), 40);
    game.Play("call TimeService.PassDays 1\nwait for btnSweepLocked");
    EXPECT_EQ(game.Farm().FARMMODE_REWARD_MULTIPLY(), 3);
}

TEST(Farm, MembershipsThatFollowOneAnotherOutlastAWrongDate) {
    ModesGame game;
    int bought = 0;
    const auto buy = [&] { game.Farm().EnrollMembership(), ++bought; };
    const auto pass = [&](int days) {
        game.Play(engine::Format("call TimeService.PassDays {0}\nwait 2 seconds", days));
    };
    // Two in a row make 28 days, so an end that is counted from the day of purchase alone would
    // already be wrong.
    buy();
    buy();
    for (const int days : {-40, 40})
        for (const bool buysThen : {false, true}) {
            pass(days);
            // The result isn't needed. It is asked for while the date is wrong, as the card would
            // do, because this must neither end a membership nor shorten it.
            game.Farm().MembershipRemainTime();
            if (buysThen) buy();
            pass(-days);
            // After the clock is back, each purchase has to count for its full 14 days, so 56
            // after the fourth. The tolerance of 0.1 covers the seconds that the game itself has
            // run.
            EXPECT_NEAR(game.Farm().MembershipRemainTime()->TotalDays(), 14 * bought, 0.1)
                << days << (buysThen ? " and one bought" : "");
        }
}

TEST(Farm, EveryLevelHasItsCarInFrontOfThePlayer) {
    ModesGame game(R"({"GunLevel": 300})");
    // Each level takes a whole battle, so a sanitized build, which is slow, plays just the first.
    for (int level = 1; level <= (kIsSanitized ? 1 : FarmModeManager::Levels()); ++level) {
        // One more play for each battle, since the day's own would be gone after the first.
        game.Farm().CheatAddLimitPerDay(1, false);
        game.OpenFarm(level);
        game.Start();
        EXPECT_NEAR(Distance(game.Car().Position(), game.Player().player->Position()), 9, 1) << level;
        game.Wear(1);
        game.Leave();
        game.Play("back\nwait 1 seconds");
    }
}

// ---- The car

class Convoy : public testing::Test {
protected:
    // The gun has to be in his hands before the battle starts. The wait afterwards gives the car
    // time to come to its place.
    void Begin(const std::string& gun = "AK47") {
        GunBattle::Equip(0, gun);
        game.OpenFarm();
        game.Start();
        game.Run(1.5f);
    }
    // Fires a single shot at a part and waits for what it does. The frame after aiming lets the
    // aim take effect, and the trigger is let go as soon as the number of bullets drops.
    void ShootAt(const std::string& part) {
        GunBattle::AimAt(CarPart(part).Get<FastCollider>()->GetWorldCenter());
        game.Frame();
        const int bullets = GunBattle::Bullets();
        GunBattle::PullTrigger(true);
        game.RunUntil([&] { return GunBattle::Bullets() < bullets; }, "a shot", 5);
        GunBattle::PullTrigger(false);
        // Time for a bullet to arrive and for a loose part to move away before a test measures.
        game.Run(1.6f);
    }
    static double Left() { return ModesGame::Car().CurTotalHP() / ModesGame::Car().TotalHP(); }

    ModesGame game;
};

class ConvoyUnderFire : public Convoy, public testing::WithParamInterface<const char*> {};
INSTANTIATE_TEST_SUITE_P(Guns, ConvoyUnderFire, testing::Values("AK47", "Blaster"));

TEST_P(ConvoyUnderFire, PartsComeOffAndEachHitCountsOnce) {
    Begin(GetParam());
    for (const std::string part : {"DoorFrameR/DoorR", "WindowR", "Antenna"}) {
        // Taken before the shot: a part that came off is known by its distance from here, so its
        // object has to stay findable under the same path.
        const engine::Vec3 place = CarPart(part).Position();
        const double before = game.Car().CurTotalHP(), received = game.Car().totalReceiveDmg;
        ShootAt(part);
        EXPECT_GT(Distance(CarPart(part).Position(), place), 0.6f) << part;
        // The health that is gone has to equal the damage that was counted. A hit that went to
        // both the part and the hull would make the two differ.
        EXPECT_NEAR(before - game.Car().CurTotalHP(), game.Car().totalReceiveDmg - received, 0.01) << part;
    }
    // A wheel stays on the car, so its flat form is checked in place of a distance.
    ShootAt("Wheel2");
    EXPECT_TRUE(CarPart("Wheel2/Flat").IsActive());
    EXPECT_FALSE(game.Car().effMoneyBurst->spawnedMoney.empty());
}

TEST_F(Convoy, SmokeFireAndTheBonnetGoByItsHealthAlone) {
    Begin();
    const auto hinge = CarPart("Bonnet").Get<engine::HingeJoint>();
    game.Wear(0.31);
    // Twenty small hits make 0.33 together with the first. The fire must not start, as the stages
    // go by the health that is left and not by the number of hits.
    for (int hit = 0; hit < 20; ++hit) game.Wear(0.001);
    EXPECT_TRUE(CarPart("Body/Hull/EngineSmoke").IsActive());
    EXPECT_FALSE(CarPart("Body/Hull/EngineFire").IsActive());
    // Now 0.43 are gone, which is enough to open the bonnet. It is measured after 0.15 seconds,
    // while it is still on its way up.
    game.Wear(0.1);
    game.Run(0.15f);
    EXPECT_GT(CarPart("Bonnet").Position().y, 1.6f) << "it springs open";
    game.Run(1);
    // Open, but still on its hinge; it flies off at a later stage.
    EXPECT_FALSE(hinge->IsBroken());
    // This brings it to 0.73, so the stages that were skipped have to happen as well and not just
    // the last one.
    game.Wear(0.3);  // past three events at once
    game.Run(0.7f);
    EXPECT_TRUE(hinge->IsBroken());
    EXPECT_GT(CarPart("Bonnet").Position().y, 2.5f);
    EXPECT_TRUE(CarPart("Body/Hull/RoofFire").IsActive());
    game.Wear(1);
    EXPECT_TRUE(CarPart("Body/Wreck").IsActive());
}

TEST_F(Convoy, SkillsAndFireHurtItAndFireEndsIt) {
    Begin();
    game.Car().BeHitSkill({.player = game.Player().player, .damage = game.Car().TotalHP() / 4});
    EXPECT_NEAR(Left(), 0.75, 0.001);
    // Nothing is shot from here on, so a win within three seconds can come from the fire alone.
    game.Car().SetZombieOnFire(game.Player().player, game.Car().TotalHP() / 20, 5, true, ZombiePart::None);
    const Outcome outcome = RunBattle(game);
    EXPECT_TRUE(outcome.isWin);
    EXPECT_LT(outcome.seconds, 3);
}

TEST_F(Convoy, PoisonThatLeavesExactlyNothingEndsIt) {
    Begin();
    // Nothing else hurts the car afterwards. If a health of exactly zero didn't count as
    // destroyed, the clock would run out and this would be a defeat.
    game.Car().CrystalToxicEffect(game.Player().player, game.Car().TotalHP() / 2, 0.9f, 0);
    EXPECT_TRUE(RunBattle(game).isWin);
}

TEST_F(Convoy, APartFlashesGlowsAndOpensAtTheSpaceBar) {
    Begin();
    // A part of its own, high above the battle, with just the components that are tested. Its body
    // is kinematic, so it hangs at 30 until something lets it go.
    const auto bonnet =
        game.FromJson(R"({"at": [0, 30, 0], "Solids": {"model": "Models/Winter/Tower"}, "BoxCollider": {},
        "RigidBody": {"kinematic": true}, "HumveeCapoComponent": {}, "HumveeAddForce": {"rgBody": "."}})");
    const auto colour = [&](const char* name) {
        return bonnet->Get<engine::Solids>()->OwnMaterial().Colour(name);
    };
    // From white the flash is easy to see: its green falls below a half and has to be exactly 1
    // again when it is over.
    bonnet->Get<engine::Solids>()->OwnMaterial().Set("_Color", engine::Colour::White());
    bonnet->Get<HumveeComponent>()->TakeDamageChangeColor();
    bonnet->Get<HumveeComponent>()->TakeDamageChangeEmission();
    game.Run(0.2f);
    EXPECT_LT(colour("_Color").g, 0.5f);
    game.Run(3.6f);
    EXPECT_EQ(colour("_Color").g, 1);
    // The glow, unlike the flash, is still there after almost four seconds.
    EXPECT_GT(colour("_EmissionColor").r, 1);
    // A kinematic body doesn't fall by itself, so to be below 25 the key has to have set it free.
    game.Play("key Space\nwait 0.5 seconds");
    EXPECT_LT(bonnet->Position().y, 25);
}

}  // namespace
}  // namespace Orvale::test
