/*
 * Lets the bot play whole battles and small staged fights and checks how it wins, aims, turns and
 * stops, then how the cheat buttons change speed and damage. A test sets up its game first, sets
 * the bot going through CheatManager, a helper such as FightWithBot or its own updates, and runs
 * frames until there is something to check. The managers are singletons, so what one step sets in
 * them is what the next one finds.
 */
#include <set>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_player_moving.h"
#include "config/tables/battles/config_player_position.h"
#include "config/tables/battles/config_position.h"
#include "config/tables/guns/config_weapon.h"
#include "debug/bot/player_auto_play.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/core/log.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "guns/gun_system.h"
#include "player/player_controller.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/mission/battle_needs.h"
#include "zombies/body/weak_points.h"
#include "zombies/kinds/two_heads/zombie_two_heads.h"

namespace {

using namespace Orvale;
using namespace Orvale::test;

// A battle that is over does not count, so after a defeat RunUntil waits for the next one to
// begin.
bool IsFighting() { return DSystem::instance()->isGameStarted && !DSystem::instance()->IsGameEnd(); }

TEST(Bot, WinsWithEachGun) {
    RealGame game("mission3");
    game.GoToMap();
    for (const ItemConfig* gun : ConfigManager::instance()->configItem()->GetAllConfig()) {
        SCOPED_TRACE(gun->picName);
        DSystem::instance()->UnlockGunByEvent(gun->idItem, 0, false);
        DSystem::instance()->CheckEquipIfNeed(gun->idItem);
        game.StartBattle(1);
        ASSERT_EQ(DSystem::instance()->player->gun->gunID, gun->idItem);
        EXPECT_TRUE(FightWithBot(game).isWin);
        // All guns share one game, so the result is left before the next battle starts. Sanitizers
        // make a build slow, and there one gun has to do.
        LeaveResult(game);
        if (kIsSanitized) break;
    }
}

TEST(Bot, WithAWeakGunLosesAndTriesAgain) {
    // Battles up to 29 are won but the gun is still at level 1, too weak for battle 30. The bot
    // must start again by itself, and after a defeat it is 30 once more.
    RealGame game(
        "mission3",
        R"({"BattleCompleted": "1|29|", "highestMissionWonId": 29, "GunLevel": 1, "skip_tutorial": 1})");
    game.GoToMap();
    CheatManager::instance()->SetAuto(true);
    game.RunUntil(IsFighting, "the battle");
    EXPECT_FALSE(RunBattle(game).isWin);
    game.RunUntil(IsFighting, "another battle");
    EXPECT_EQ(DSystem::instance()->curBattleIDSelect, 30);
}

TEST(Bot, BacksOutOfAScreenThatCoversTheMap) {
    RealGame game("mission3");
    game.GoToMap();
    game.Play("tap settingBtn\nwait 1 seconds");
    CheatManager::instance()->SetAuto(true);
    game.RunUntil(IsFighting, "the battle");
}

TEST(Bot, ItsViewGlides) {
    RealGame game("mission11", R"({"GunLevel": 15})");
    game.StartBattle(11);
    const engine::SceneObject& eye = DSystem::instance()->player->Object();
    engine::Vec3 last = eye.Forward();
    float way = 0, fastest = 0, speed = 0, hardestStart = 0;  // degrees, and degrees a frame
    // `turned - speed` is how much faster the view turns than a frame ago; slowing down gives a
    // negative number and never counts. Turns of 1, 4 and 2 degrees make a way of 7, a fastest of
    // 4 and a hardest start of 3.
    FightWithBot(game, [&] {
        const float turned = engine::Angle(last, eye.Forward());
        last = eye.Forward();
        way += turned;
        fastest = std::max(fastest, turned);
        hardestStart = std::max(hardestStart, turned - speed);
        speed = turned;
    });
    // Without this, a view that never moves would pass the two limits below.
    EXPECT_GT(way, 300);
    EXPECT_LT(fastest, 8);
    EXPECT_LT(hardestStart, 5);
}

TEST(Bot, WearsBothHeadsDownBeforeItShootsOneOff) {
    constexpr int kTwoHeads = 179;
    Arena game({kTwoHeads});
    const auto twins = game.Enter(kTwoHeads, 18).As<ZombieTwoHeads>();
    // Each head bears the damage of 30 shots. When one falls the other must be under a fifth, less
    // than 6 shots' worth, so the bot has to share its fire between them.
    for (const auto& head : twins->Heads) head->Init(game.Gun().damage * 30);
    CheatManager::instance()->SetIsImmortal(true);
    CheatManager::instance()->SetBotFights(true);
    game.RunUntil([&] { return twins->Heads[0]->IsDead() || twins->Heads[1]->IsDead(); }, "a head to fall");
    for (const auto& head : twins->Heads) EXPECT_LT(head->CurHP, head->MaxHP * 0.2);
    game.RunUntil([&] { return twins->isDead(); }, "the other head to fall", 5);
}

TEST(Bot, AimsAtAWeakPointUntilItIsBroken) {
    using enum ZombiePart;
    Arena game;
    const auto enemy = game.Stand(6);
    enemy->weakpoint = std::make_shared<WeakPointsV2>(*enemy, engine::TemplateRef(), 1);
    enemy->weakpoint->SetWeakPointsV2(1e6, false, {LeftArmUpper, RightLegBelow});
    CheatManager::instance()->AccuracyRatio = 0;
    CheatManager::instance()->SetBotFights(true);
    // The bot is to take the weak points in the order they were given, and the head when none is
    // left. The 2e6 recorded is more than the 1e6 given above, so each point breaks at once.
    for (const ZombiePart aim : {LeftArmUpper, RightLegBelow, Head}) {
        game.Run(0.3f);
        EXPECT_EQ(DSystem::instance()->autoPlay().CurrentPartToAim, enemy->GetPart(aim));
        enemy->weakpoint->RecordDmg(aim, 2e6);
    }
}

// Each ball is a new target for a moment, and so is whoever stands behind it.
TEST(Bot, ASlowHandIsNotHeldByWhatIsThrownAtHim) {
    constexpr int kSpitter = 6;
    Arena game({kSpitter});
    std::vector<Arena::Enemy> ring;
    for (const float aside : {-6.0f, -3.0f, 0.0f, 3.0f, 6.0f}) {
        ring.push_back(game.Enter(kSpitter, 6, aside));
        game.MakeTough(*ring.back());
    }
    DSystem::instance()->autoPlay().SetProfile(AutoPlayProfile::SlowPerson());
    CheatManager::instance()->SetIsImmortal(true);
    CheatManager::instance()->SetBotFights(true);
    int hits = 0;
    double health = 0;
    for (int frame = 0; frame < 40 * 60; ++frame) {
        game.Frame();
        double now = 0;
        for (const auto& enemy : ring) now += enemy->CurTotalHP();
        // Counts frames in which the health of the whole ring fell, so two enemies hit in one
        // frame count once. `health` starts at 0, which keeps the first frame from counting.
        hits += now < std::exchange(health, now);
    }
    EXPECT_GT(hits, 50);  // he has time for some hundred
}

TEST(Bot, AnAllyTurnsHisChestAndFiresWhenItIsOnTheEnemy) {
    Arena game;
    const auto enemy = game.Stand(4, -1.5f);
    const auto chest = engine::SceneObject::Create("Chest");
    chest->SetPlace(game.Player().Position(), game.Player().Turn());
    PlayerAutoPlay ally(game.Player(), *chest);
    const int bullets = game.Bullets();
    // The comma runs the bot's update before each look at the bullets, so the wait ends with the
    // update that fired and the angle below is the one at the shot.
    game.RunUntil([&] { return ally.UpdateAutoInBattle(), game.Bullets() < bullets; }, "a shot", 3);
    EXPECT_LT(
        engine::Angle(chest->Forward(), enemy->headPart->fastCollider->GetWorldCenter() - chest->Position()),
        1.5f);
}

TEST(Bot, StopsAtTheFirstErrorAndSaysSo) {
    RealGame game("mission3");
    game.GoToMap();
    CheatManager::instance()->SetAuto(true);
    engine::log::SetFilter(nullptr);  // what the fixture expects, it keeps from all listeners
    engine::log::Error("a fault");
    game.Run(3);
    EXPECT_FALSE(CheatManager::instance()->Auto());
    EXPECT_TRUE(GuiManager::instance()->IsMessageBoxShowing());
}

TEST(Cheats, TheSpeedButtonsDoubleHalveAndPause) {
    RealGame game("mission3");
    game.GoToMap();
    CheatManager& cheats = *CheatManager::instance();
    const auto more = &CheatManager::IncreaseTimeScale, less = &CheatManager::ReduceTimeScale,
               reset = &CheatManager::ResetTimeScale;
    // The rows build on each other. The speed doubles up to 16 and goes no lower than 0.5, from
    // where the next step up is 2. A reset leads to 1, and from 1 to the pause at 0.
    for (const auto& [press, speed] : {std::pair{more, 2.0f},
                                       {more, 4},
                                       {more, 8},
                                       {more, 16},
                                       {more, 16},
                                       {reset, 1},
                                       {less, 0.5f},
                                       {less, 0.5f},
                                       {more, 2},
                                       {reset, 1},
                                       {reset, 0},
                                       {reset, 1}}) {
        (cheats.*press)();
        game.Frame();
        EXPECT_EQ(engine::Time::Scale(), speed);
    }
}

TEST(Cheats, ThePowerButtonsScaleTheDamageToTheSuggestedPower) {
    Arena game;
    CheatManager& cheats = *CheatManager::instance();
    // 300 over 200 makes 1.5, and the buttons work in steps of it: 3, then 4.5. `less` stops at
    // 1.5; a reset there turns the scaling off, and `less` brings it back.
    cheats.SetPowerInBattle(200, 300);
    const auto more = &CheatManager::IncreasePowerRatio, less = &CheatManager::ReducePowerRatio,
               reset = &CheatManager::ResetPowerRatio;
    for (const auto& [press, factor] :
         {std::pair{more, 3.0}, {more, 4.5}, {less, 3}, {reset, 1.5}, {less, 1.5}, {reset, 1}, {less, 1.5}}) {
        (cheats.*press)();
        EXPECT_DOUBLE_EQ(cheats.GetDamage(game.Player()), game.Gun().damage * factor);
    }
}

// Beyond the last written mission, too.
TEST(Cheats, ABattleKnowsThePowerThatItsCardAsksFor) {
    GunBattle game;
    CheatManager& cheats = *CheatManager::instance();
    for (const int mission : {12, 100}) {
        game.StartBattle(mission);
        cheats.SetPowerRatio(1);
        const BattleConfig& battle = *Gameplay::instance()->currBattle;
        EXPECT_NEAR(cheats.GetDamage(game.Player()) / game.Gun().damage,
                    RequiredPower(battle, MissionType::Normal) / GunSystem::instance()->GetFirePowerUI(),
                    1e-6)
            << mission;
        GiveUp(game);
    }
}

// So the campaign wins from each.
TEST(Bot, EveryStandPointHasAMission) {
    engine::test::Game game;
    ConfigManager& tables = *ConfigManager::instance();
    // Pairs of scene and point, since the table names a point by both. They come from where
    // missions 1 to 80 begin, where their walks lead, and the tower's floors, which all count as
    // Winter_Town.
    std::set<std::pair<int, int>> used;
    for (int mission = 1; mission <= 80; ++mission) {
        const BattleConfig& battle =
            *tables.configBattle()->GetConfigByID(mission, false, MissionType::Normal);
        const int scene = tables.configPosition()->GetConfigByID(battle.idPosition)->idScene;
        used.emplace(scene, battle.PlayerPos);
        for (const auto* walk : tables.configPlayerMoving()->GetConfigsById(mission))
            used.emplace(scene, walk->PlayerPos);
    }
    for (const BattleConfig* floor : *tables.configTowerMode())
        used.emplace(static_cast<int>(SceneID::Winter_Town), floor->PlayerPos);
    for (const auto* point : tables.configPlayerPos()->records)
        EXPECT_TRUE(used.contains({point->SceneId, point->PosIndex})) << point->PlayerPosId;
}

}  // namespace
