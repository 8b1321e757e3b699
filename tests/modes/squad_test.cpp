/*
 * Plays the raid battle with its squad of four against one boss, and checks the rules behind it:
 * shared health, kill points, ranks, respawn waits and the layered health bar. SquadGame goes to
 * the map on construction; its Start picks a boss, fills the lobby and waits until the boss can be
 * hurt. The battle tests then drive the fight through the live singletons, while the rule tests
 * call the controller, the player records or the bar directly. The boss id has to be chosen before
 * the lobby is filled.
 */
#include <algorithm>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "guns/gun_controller.h"
#include "liveops/raid_boss/raid_boss_controller.h"
#include "player/bot_controller.h"
#include "skills/drones/base_drone.h"
#include "skills/drones/drone_manager.h"
#include "skills/drones/drone_weapon.h"
#include "tests/modes/modes_game.h"
#include "ui/screens/hud/revive_ui.h"
#include "unused/liveops/raid_boss/raid_boss_hp.h"
#include "unused/liveops/raid_boss/squad_lobby.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/zombie_base.h"

namespace Orvale::test {
namespace {

constexpr int kRocky = 9001;
using Infos = RaidbossPlayerInfo;

class SquadGame : public RealGame {
public:
    SquadGame() : RealGame("raid") { GoToMap(); }

    static RaidBossController& Raid() { return RaidBossController::Instance(); }
    static DSystem& Player() { return *DSystem::instance(); }
    static ZombieBase& Boss() { return *Player().boss(); }
    // Returns only once the boss takes damage, so a hit straight after it counts. The null check
    // in the last wait must come first, because Boss() dereferences the pointer.
    void Start(int boss) {
        Raid().selectedBossId = static_cast<std::uint16_t>(boss);
        SquadLobby::Instance().Fill();
        WaitForBattle();
        RunUntil([] { return Raid().isPlaying; }, "the count", 10);
        RunUntil([] { return Player().boss() && !Boss().isImmune(); }, "the boss", 10);
    }
};

class Squad : public testing::TestWithParam<int> {};
INSTANTIATE_TEST_SUITE_P(Bosses, Squad, testing::Values(kRocky, 9004));

TEST_P(Squad, FourFightOneBossAndWhoFallsComesBack) {
    SquadGame game;
    game.Start(GetParam());
    const auto players = game.Player().players;
    ASSERT_EQ(players.size(), 4u);
    EXPECT_EQ(game.Boss().totalHP, game.Raid().GetHPBossRaidBossMode());

    // A hit this large fells the first player, yet the battle must go on, as three allies still
    // stand. The limit of 12 on his return leaves room for the first respawn wait of 10.
    game.Player().player->BeHit(1e6, ZombieModel::None, nullptr, true);
    game.Run(1);
    EXPECT_FALSE(game.Player().IsGameEnd()) << "the others go on";
    EXPECT_FALSE(engine::FindAll<ReviveUI>().empty());
    game.RunUntil([&] { return !players[0]->isDead(); }, "his return", 12);

    // The record with id 0 is passed over, so each of the three others has to have hurt the boss
    // by itself.
    game.RunUntil(
        [] {
            return std::ranges::all_of(*Infos::raidbossPlayerInfoList, [](const Infos::Shared& info) {
                return info->playerId == 0 || info->bossDam > 0;
            });
        },
        "hits by all three", 60);
    const engine::Ref<ZombieBase> boss = game.Player().boss();
    // RunUntil calls this again and again, and each call strikes once more until the boss is dead.
    // The hits are credited to players[2], which is why his record must hold killBoss afterwards.
    const auto falls = [&] {  // the first hit may only break his armour
        boss->BeHit({.player = players[2], .damage = 1e9, .beHitPart = ZombiePart::BodyUpper});
        return boss->isDeadAlready;
    };
    game.RunUntil(falls, "his death", 10);
    const Outcome end = RunBattle(game);
    EXPECT_TRUE(end.isWin);
    EXPECT_TRUE(Infos::Of(players[2]->id).killBoss);
    LeaveResult(game);
    EXPECT_EQ(game.Player().gameCurState, GameState::GAME_STATE_MAP);

    game.Start(GetParam());  // in which he does not fall
    // Ends the second raid as won without a kill, so a win may not depend on the boss being dead.
    Gameplay::instance()->DoWin();
    EXPECT_TRUE(RunBattle(game).isWin);
}

TEST(SquadRules, TheDroneOfAnAllyHasHisGunsDamage) {
    SquadGame game;
    game.Raid().selectedBossId = kRocky;
    SquadLobby::Instance().Fill();
    // The ally's record has to exist before its drone fields are set, and they are set before the
    // battle begins.
    game.RunUntil([] { return Infos::raidbossPlayerInfos->contains(1); }, "an ally", 20);
    Infos::Of(1).droneId = Infos::Of(1).droneLevel = 1;
    game.WaitForBattle();
    PlayerController& ally = *game.Player().players.at(1);
    ASSERT_TRUE(DroneManager::Of(ally));
    DamageType kind{};
    EXPECT_GE(DroneManager::DealerOf(ally)->GetDamage(kind), ally.gun->damage);
    // Without this, a gun and a drone that both deal 0 would pass the comparison above.
    EXPECT_GT(ally.gun->damage, 0);
}

TEST(SquadRules, OnePoolOfHealthIsSharedByWeights) {
    SquadGame game;
    // Of 2745 the boss gets 2430, and a grenade takes a twentieth of that: 2430 / 20 = 121.5.
    game.Raid().SetTotalHP(2745);
    EXPECT_EQ(game.Raid().GetHPBossRaidBossMode(), 2430);
    EXPECT_DOUBLE_EQ(game.Raid().GetGrenadeRaidBossDmg(), 121.5);
    EXPECT_EQ(game.Raid().GetZombieRaidBossHP(1, -1), 100) << "before the waves are known";
    const BattleConfig* const rockys = ConfigManager::instance()->configBattleRaidBoss()->FindFirst(
        [](const BattleConfig& battle) { return battle.bossID == kRocky; });
    // From here on the share comes from the waves of this battle, no longer the flat 100: 270 / 6
    // = 45, and 45 / 3 = 15.
    game.Raid().InitZombieHP(rockys->battleInfoID);
    EXPECT_EQ(game.Raid().GetZombieRaidBossHP(1, -1), 15) << "270 / 6, among three";
    EXPECT_EQ(game.Raid().GetZombieRaidBossHP(0x10001, 0), 15);
}

TEST(SquadRules, KillsScoreByWhatTheEnemyWears) {
    SquadGame game;
    // Dresses a figure in a hat and a shield and returns the points for its kill. A kind of None
    // still creates the item but leaves its worn flag false. gearAlone picks the overload that
    // gets no zombie model.
    const auto score = [&](EquipmentType hat, EquipmentType shield, bool gearAlone) {
        const auto gear = engine::SceneObject::Create("")->Add<ZombieEquipment>();
        for (const auto& [item, isWorn, kind] :
             {std::tuple(&gear->hat, &gear->hasHat, hat), {&gear->shield, &gear->hasShield, shield}}) {
            *item = engine::SceneObject::Create("")->Add<Equipment>();
            (*item)->equipmentType = kind;
            *isWorn = kind != EquipmentType::None;
        }
        Infos player;
        gearAlone ? player.CalKill(gear.Get()) : player.CalKill(ZombieModel::Homeless, gear.Get());
        return player.killPoint;
    };
    using enum EquipmentType;
    EXPECT_EQ(score(MetalHat, None, false), 62.5f);
    EXPECT_EQ(score(None, None, false), 37.5f);
    EXPECT_EQ(score(None, ImmortalShied, true), 50);
    EXPECT_EQ(score(HandWeapon, WoodenShield, false), 50);
}

TEST(SquadRules, TheRankTellsOnlyThoseWhosePlaceChanges) {
    SquadGame game;
    std::vector<int> told;
    for (int id : {0, 1, 2}) {
        // Each player is ranked before his own listener is added, so his first ranking is not
        // told.
        Infos::Of(id).CheckPointAndRank();
        Infos::Of(id).onRankChanged.Add([&told, id](int, int) { told.push_back(id); });
    }
    // Player 1 overtakes player 0, so these two hear of it, the riser first; player 2 keeps his
    // place and hears nothing.
    Infos::Of(1).CalcDam(10, true);
    EXPECT_EQ(told, (std::vector{1, 0}));
    // Each call lengthens the player's next wait by a tenth: 10, 11, 12.1. Player 2 still starts
    // at 10, so the count is kept per player.
    for (float wait : {10.0f, 11.0f, 12.1f}) EXPECT_FLOAT_EQ(Infos::Of(1).CalcRespawnTime(), wait);
    EXPECT_FLOAT_EQ(Infos::Of(2).CalcRespawnTime(), 10);
}

TEST(SquadRules, TheBarIsDrawnInSixLayers) {
    RaidBossHP bar;
    const auto full = bar.GetColor(1);
    EXPECT_TRUE(full.hasChanged && full.percent == 1);
    EXPECT_EQ(full.foreground, engine::Colour::Hex(0x2FFF00));
    // Six layers make 0.9 * 6 = 5.4, still in the top one, so no colours change. Next, 0.75 * 6 =
    // 4.5 lies in the fifth, which is half full.
    EXPECT_FALSE(bar.GetColor(0.9f).hasChanged);
    const auto next = bar.GetColor(0.75f);
    EXPECT_NEAR(next.percent, 0.5f, 1e-5);
    EXPECT_EQ(next.background, engine::Colour::Hex(0xFFF700));
}

}  // namespace
}  // namespace Orvale::test
