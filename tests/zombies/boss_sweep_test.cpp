// Every boss of the main missions, in his own battle: he enters, has his bar, hurts, falls, and is the same again.
#include <algorithm>
#include <optional>

#include "battle/gameplay.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/enemies/config_zombie.h"
#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "engine/render/display.h"
#include "engine/render/figure.h"
#include "engine/render/visual.h"
#include "engine/text/format.h"
#include "tests/support/battles.h"
#include "tests/support/gun_battle.h"
#include "ui/screens/hud/widgets/boss_hp.h"
#include "zombies/bosses/boss_look.h"

namespace {

using namespace Orvale;
using Enemy = engine::Ref<ZombieBase>;

struct Expected {
    ZombieModel model;
    std::optional<float> result;  // seconds after his death; none: when no enemy is left
};
constexpr Expected kBosses[] = {
    {ZombieModel::Rocky, {}},        {ZombieModel::Troll, {}},       {ZombieModel::Chief, {}},
    {ZombieModel::Sailor, 4.0f},     {ZombieModel::Butcher, 2.0f},   {ZombieModel::BossSurgeon, 5.0f},
    {ZombieModel::Queen, 5.0f},      {ZombieModel::GiantSnake, {}},  {ZombieModel::RipperBoss, 8.0f},
    {ZombieModel::RipperBoss2023, 7.0f}, {ZombieModel::Queen2024, 5.0f}};

// The first main mission that he is the boss of; 0 when none has him.
int MissionOf(ZombieModel model) {
    engine::test::Game game;
    for (const BattleConfig* battle : *ConfigManager::instance()->configBattle()) {
        const ZombieRecord* boss = ConfigManager::instance()->configZombie()->GetZombieRecord(battle->bossID);
        if (boss && boss->zombieType == static_cast<int>(model)) return battle->battleInfoID;
    }
    return 0;
}

class BossSweep : public testing::TestWithParam<Expected> {
protected:
    struct Course {
        double health = 0, armour = 0;
    };

    Course Fight(test::GunBattle& game, int mission) {
        game.StartBattle(mission);
        Course course;
        Enemy boss;
        game.RunUntil([&] { return (boss = DSystem::instance()->boss()) && boss->isStartedAction; }, "the boss");
        EXPECT_EQ(boss->ZOMBIE_TYPE(), GetParam().model);
        course.health = boss->CurTotalHP();
        course.armour = boss->ShownArmour();
        EXPECT_EQ(boss->CurTotalHP(), boss->totalHP);
        const auto isHis = [&](const auto& bar) { return bar->boss == boss; };
        EXPECT_EQ(std::ranges::any_of(engine::FindAll<BossHP>(), isHis),
                  GetParam().model != ZombieModel::BossSurgeon);

        const auto& player = game.Player();
        game.RunUntil([&] { return player.CurrentHpRate() < 1; }, "a blow", 120);
        EXPECT_GT(player.CurrentHpRate(), 0.55) << "one blow takes too much";

        Kill(game, *boss);
        const float died = engine::Time::Now();
        if (!GetParam().result) {
            game.Run(4);
            KillTheOthers(*boss);
        }
        game.RunUntil([] { return Gameplay::instance()->showwingame; }, "the result", 30);
        EXPECT_TRUE(DSystem::instance()->IsWin());
        const float taken = engine::Time::Now() - died;
        EXPECT_NEAR(taken, GetParam().result.value_or(taken), 0.3f);
        test::LeaveResult(game);
        return course;
    }

    static void KillTheOthers(const ZombieBase& boss) {
        for (const Enemy& enemy : ZombiePoolManager::Instance()->ZombiesActive())
            if (enemy != &boss && !enemy->isDead())
                enemy->Dead(ZombiePart::BodyUpper, AnimSkill::None, AnimStrength::Normal);
    }

    // Shot after shot at what is open, as the bot does.
    static void Kill(test::GunBattle& game, ZombieBase& boss) {
        const auto isBeaten = [&] {
            game.Player().SetCurHP(game.Player().maxHP());
            const auto part = boss.OpenPart();
            if (part && part->fastCollider->isActive && !boss.isImmune())
                boss.BeHit({.player = &game.Player(),
                            .damage = boss.totalHP / 300,
                            .beHitPart = part->part,
                            .pointHit = part->Position(),
                            .dir = part->Position() - game.Player().Position(),
                            .gunDmg = true,
                            .zombiePartDetectOnHit = part.Get()});
            return boss.isDeadAlready;
        };
        game.RunUntil(isBeaten, "his death", 240);
    }
};

TEST_P(BossSweep, EntersHurtsFallsAndIsTheSameAgain) {
    const int mission = MissionOf(GetParam().model);
    if (mission == 0) GTEST_SKIP() << "no mission has him yet";
    test::GunBattle game{"mission11"};
    const Course first = Fight(game, mission), second = Fight(game, mission);
    EXPECT_EQ(first.health, second.health);
    EXPECT_EQ(first.armour, second.armour);
}

TEST_P(BossSweep, FallsToTheBot) {
    const int mission = MissionOf(GetParam().model);
    if (mission == 0) GTEST_SKIP() << "no mission has him yet";
    test::GunBattle game{"mission11", engine::Format("{{\"GunLevel\": {0}}}", mission * 7 / 10 + 2)};
    game.StartBattle(mission);
    const test::Outcome outcome = test::FightWithBot(game);
    std::printf("%s: %.0f s, %.0f %% health\n", engine::ToText(GetParam().model).c_str(), outcome.seconds,
                outcome.health * 100);
    EXPECT_TRUE(outcome.isWin);
    EXPECT_GT(outcome.seconds, 25);  // he never misses
}

// No check: tools/make_kinds_sheet.sh makes docs/bosses.png of these pictures.
TEST_P(BossSweep, DISABLED_SitsForItsPicturesbosses) {
    constexpr int kManor = 5;  // nothing stands on its drive
    const int mission = MissionOf(GetParam().model);
    if (mission == 0) GTEST_SKIP();
    test::GunBattle game{"mission11"};
    auto& battle = *ConfigManager::instance()->configBattle()->GetConfigByID(mission, true, MissionType::Normal);
    battle.idPosition = kManor;
    battle.strSetWeather = "0";
    game.StartBattle(mission);
    Enemy boss;
    const auto isSeen = [&] {
        boss = DSystem::instance()->boss();
        return boss && boss->isStartedAction && boss->GetCurrentState() != ZombieState::Appear;
    };
    game.RunUntil(isSeen, "the boss");
    game.Run(1.5f);

    engine::Screen::SetSize({1280, 720});
    engine::Display::SetUi([](engine::Painter&) {});
    for (const auto& visual : game.Player().Object().GetAllBelow<engine::Visual>()) visual->SetEnabled(false);
    boss->Get<BossLook>()->DestroyNow();  // or half of them were red
    for (const auto& figure : boss->Object().GetAllBelow<engine::Figure>()) figure->End("Unhurt");
    game.Run(0.5f);
    const engine::Vec3 eye = game.Player().mainCamera->Position();
    for (const int metres : {30, 8}) {
        boss->SetPosition(eye.Flat() + engine::Vec3{0, 0, static_cast<float>(metres)});
        boss->SetTurn(engine::Rotation::Euler(0, 160, 0));
        game.Player().mainCamera->Object().LookAt(boss->Position() + engine::Vec3::Up() * 2.2f);
        engine::Display::SaveScreenshot(
            engine::Format("build/look/bosses/{0}-{1}.png", boss->zombieID, metres));
    }
}

INSTANTIATE_TEST_SUITE_P(, BossSweep, testing::ValuesIn(kBosses),
                         [](const auto& info) { return engine::ToText(info.param.model); });

}  // namespace
