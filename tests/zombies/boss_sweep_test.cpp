// Every boss of the main missions, in his own battle: he enters, has his bar, hurts, falls, and is the same
// again. One who follows a list does so with each of his lists.
#include <algorithm>
#include <map>
#include <optional>

#include "battle/film/view_flight.h"
#include "battle/gameplay.h"
#include "battle/gun_hits.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/enemies/config_zombie.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/frame_loop.h"
#include "engine/input/screen.h"
#include "engine/render/camera.h"
#include "engine/render/display.h"
#include "engine/render/figure.h"
#include "engine/render/solids.h"
#include "engine/render/visual.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"
#include "tests/support/gun_battle.h"
#include "ui/screens/hud/weakpoint_ui.h"
#include "ui/screens/hud/widgets/boss_hp.h"
#include "zombies/bosses/boss_look.h"

namespace {

using namespace Orvale;
using Enemy = engine::Ref<ZombieBase>;

struct Expected {
    ZombieModel model;
    std::optional<float> result;  // seconds after his death; none: when no enemy is left
    int actions = -1, level = 0;  // which list
};
constexpr Expected kBosses[] = {{ZombieModel::Rocky, {}},
                                {ZombieModel::Troll, {}},
                                {ZombieModel::Chief, {}},
                                {ZombieModel::Sailor, 4.0f},
                                {ZombieModel::Butcher, 2.0f},
                                {ZombieModel::BossSurgeon, 5.0f},
                                {ZombieModel::Queen, 5.0f},
                                {ZombieModel::GiantSnake, {}},
                                {ZombieModel::RipperBoss, 8.0f},
                                {ZombieModel::RipperBoss2023, 7.0f, 0, 0},
                                {ZombieModel::RipperBoss2023, 7.0f, 1, 1},
                                {ZombieModel::RipperBoss2023, 7.0f, 0, 2},
                                {ZombieModel::RipperBoss2023, 7.0f, 1, 3},
                                {ZombieModel::Rocky2022, 4.65f, 0},
                                {ZombieModel::Rocky2022, 4.65f, 1},
                                {ZombieModel::Sailor2022, 5.0f, 0},
                                {ZombieModel::Sailor2022, 5.0f, 1},
                                {ZombieModel::Chief2023, 4.5f, 0},
                                {ZombieModel::Chief2023, 4.5f, 1},
                                {ZombieModel::Queen2024, 5.0f, 0},
                                {ZombieModel::Queen2024, 5.0f, 1}};

struct Place {
    int mission = 0;  // the first main one that he is the boss of; 0 when none has him
    int gunLevel = 0;
};

Place PlaceOf(ZombieModel model) {
    engine::test::Game game;
    for (const BattleConfig* battle : *ConfigManager::instance()->configBattle()) {
        const ZombieRecord* boss = ConfigManager::instance()->configZombie()->GetZombieRecord(battle->bossID);
        if (boss && boss->zombieType == static_cast<int>(model))
            return {battle->battleInfoID, battle->suggestGunLevel};
    }
    return {};
}

std::string NameOf(const Expected& expected) {
    const std::string name = engine::ToText(expected.model);
    return expected.actions < 0
               ? name
               : engine::Format("{0}List{1}Level{2}", name, expected.actions, expected.level);
}

// Shoots at the middles of his parts where the picture shows them, whatever their colliders say.
class Marksman {
public:
    void Aim(test::GunBattle& game, ZombieBase& boss) {
        struct Box {
            engine::Vec3 low = engine::Vec3::One() * engine::kInfinity, high = -low;
        };
        std::map<engine::Ref<engine::SceneObject>, Box> seen;  // what sits on each bone
        for (const auto& solids : boss.Object().GetAllBelow<engine::Solids>())
            for (const engine::Mesh mesh = solids->Posed(); const auto& vertex : mesh.vertices) {
                Box& box = seen[solids->Bones()[vertex.bone]];
                box = {Min(box.low, vertex.position), Max(box.high, vertex.position)};
            }
        for (const auto& part : boss.listParts)
            if (part && part->Object().IsActive() && part->fastCollider->isActive &&
                ZombiePartDetectOnHit::IsActuallyZombiePart(part->part))
                if (const auto bone = seen.find(part->Object()); bone != seen.end())
                    Shoot(game, boss, Lerp(bone->second.low, bone->second.high, 0.5f));
    }
    int Shots() const { return shots; }
    int InAir() const { return inAir; }

private:
    void Shoot(test::GunBattle& game, const ZombieBase& boss, engine::Vec3 middle) {
        constexpr float kThick = 0.05f, kFar = 100;
        const engine::Vec3 eye = game.Player().mainCamera->Position(),
                           end = eye + (middle - eye).Normalized() * kFar;
        DUtil::PhysicsHits alongLine;
        std::vector<BulletHit> hits;
        DUtil::GetZombieColForGun(eye, end, kThick, alongLine);
        DUtil::GetZombiePartColForGun(eye, end, alongLine, kThick, 1, false, hits);
        const auto isHis = [&](const BulletHit& hit) {
            return hit.hitObject->GetAbove<ZombieBase>() == &boss;
        };
        const bool isHit = std::ranges::any_of(hits, isHis);
        if (!isHit && !hits.empty() && hits.front().distance < Distance(eye, middle))
            return;  // something stands before him
        ++shots;
        inAir += !isHit;
    }

    int shots = 0, inAir = 0;
};

class BossSweep : public testing::TestWithParam<Expected> {
protected:
    struct Course {
        double health = 0, armour = 0;
    };

    static void Begin(test::GunBattle& game, int mission) {
        if (GetParam().actions >= 0) {
            ConfigBattle& battles = *ConfigManager::instance()->configBattle();
            std::string& says = battles.GetConfigByID(mission, true, MissionType::Normal)->bossStr;
            std::vector<std::string> values = engine::Split(says, ";");
            values.resize(std::max<std::size_t>(values.size(), 3));
            values[1] = std::to_string(GetParam().actions);
            values[2] = std::to_string(GetParam().level);
            says = engine::Join(values, ";");
        }
        game.StartBattle(mission);
    }

    Course Fight(test::GunBattle& game, int mission) {
        Begin(game, mission);
        Course course;
        Enemy boss;
        game.RunUntil([&] { return (boss = DSystem::instance()->boss()) && boss->isStartedAction; },
                      "the boss");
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
    const int mission = PlaceOf(GetParam().model).mission;
    if (mission == 0) GTEST_SKIP() << "no mission has him yet";
    test::GunBattle game{"mission11"};
    const Course first = Fight(game, mission), second = Fight(game, mission);
    EXPECT_EQ(first.health, second.health);
    EXPECT_EQ(first.armour, second.armour);
}

// With the power that his mission's card ticks. tools/boss_fights.py tells how it is with other guns.
TEST_P(BossSweep, IsAFightForAnAveragePlayer) {
    const Place place = PlaceOf(GetParam().model);
    if (place.mission == 0) GTEST_SKIP() << "no mission has him yet";
    test::GunBattle game{"mission11", engine::Format("{{\"GunLevel\": {0}}}", place.gunLevel)};
    game.PlayAsPerson("M4A1");
    Begin(game, place.mission);
    Marksman marksman;
    const test::Outcome outcome = test::FightWithBot(game, [&] {
        const auto boss = DSystem::instance()->boss();
        const bool isFighting = boss && boss->isStartedAction && !boss->isDead() && !boss->isImmune();
        if (isFighting && !boss->IsOutOfReach() && engine::Time::Frame() % 20 == 0) marksman.Aim(game, *boss);
    });
    std::printf("%s: %.0f s, %.0f %% health\n", NameOf(GetParam()).c_str(), outcome.seconds,
                outcome.health * 100);
    EXPECT_TRUE(outcome.isWin);
    EXPECT_GT(outcome.seconds, 33);  // 40 in the mean of many fights
    EXPECT_LT(outcome.seconds, 150);
    std::printf("%d of %d shots at the middles of his parts ended in the air\n", marksman.InAir(),
                marksman.Shots());
    EXPECT_LT(marksman.InAir() * 25, marksman.Shots());
}

// However long the fight and its frames are. Whoever came a little nearer in each round would stand in the
// player at last, where no shot meets him. Nor do all his blows together, of which none is broken, take too
// much at once.
TEST_P(BossSweep, NeverStandsInThePlayerNorStrikesHimDownAtOnce) {
    constexpr float kFrame = 0.25f, kMinutes = 2, kArmsLength = 3;
    const int mission = PlaceOf(GetParam().model).mission;
    if (mission == 0) GTEST_SKIP() << "no mission has him yet";
    test::GunBattle game{"mission11"};
    Begin(game, mission);
    PlayerController& player = game.Player();
    Enemy boss;
    const auto isFighting = [&] {
        player.SetCurHP(player.maxHP());
        return (boss = DSystem::instance()->boss()) && boss->isStartedAction && !boss->isImmune();
    };
    game.RunUntil(isFighting, "the fight");
    float nearest = engine::kInfinity;
    double mostTaken = 0;
    for (const double health : {1.0, 0.55, 0.2}) {  // in each of his phases
        boss->SetCurTotalHP(boss->totalHP * health);
        for (float seconds = 0; seconds < 60 * kMinutes; seconds += kFrame) {
            if (!boss->isImmune()) test::Arena::Hit(*boss, ZombiePart::BodyUpper, 0.001);
            player.SetCurHP(player.maxHP());
            engine::FrameLoop::Step(kFrame);
            nearest = std::min(nearest, Distance(boss->Position().Flat(), player.Position().Flat()));
            mostTaken = std::max(mostTaken, 1 - player.CurrentHpRate());
        }
    }
    EXPECT_GT(nearest, kArmsLength);
    const bool takesHalf = GetParam().model == ZombieModel::Rocky2022;  // by his last blow
    EXPECT_LT(mostTaken, takesHalf ? 0.6 : 0.46) << "his escort may bite at the same time";
}

// No check: tools/make_kinds_sheet.sh makes docs/bosses.png of these pictures.
TEST_P(BossSweep, DISABLED_SitsForItsPicturesbosses) {
    constexpr int kManor = 5;  // nothing stands on its drive
    const int mission = PlaceOf(GetParam().model).mission;
    const bool hasList = GetParam().actions >= 0;
    // One Chief brings his shield, the other fetches it later.
    if (mission == 0 || GetParam().level > 0 ||
        (hasList && GetParam().actions != (GetParam().model == ZombieModel::Chief2023)))
        GTEST_SKIP();
    test::GunBattle game{"mission11"};
    auto& battle =
        *ConfigManager::instance()->configBattle()->GetConfigByID(mission, true, MissionType::Normal);
    battle.idPosition = kManor;
    battle.strSetWeather = "0";
    Begin(game, mission);
    Enemy boss;
    const auto isSeen = [&] {
        boss = DSystem::instance()->boss();
        return boss && boss->isStartedAction && boss->GetCurrentState() != ZombieState::Appear;
    };
    game.RunUntil(isSeen, "the boss");
    game.Run(hasList ? 0.3f : 1.5f);
    if (hasList) boss->Get<engine::Animator>()->SetEnabled(false);
    if (const auto ring = boss->Object().Find("Landing")) ring->SetActive(false);

    engine::Screen::SetSize({1280, 720});
    engine::Display::SetUi([](engine::Painter&) {});
    for (const auto& visual : game.Player().Object().GetAllBelow<engine::Visual>()) visual->SetEnabled(false);
    boss->Get<BossLook>()->DestroyNow();  // or half of them were red
    for (const auto& figure : boss->Object().GetAllBelow<engine::Figure>()) figure->End("Unhurt");
    for (const auto& marker : engine::FindAll<WeakpointUI>()) marker->Object().SetActive(false);
    ViewFlight::Current()->GoBack(/*seconds=*/0);  // the film of his entrance may still run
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

TEST(Bosses, AreAllInTheSweep) {
    engine::test::Game game;
    const ConfigZombie& enemies = *ConfigManager::instance()->configZombie();
    for (const BattleConfig* battle : *ConfigManager::instance()->configBattle()) {
        if (battle->bossID == 0) continue;
        SCOPED_TRACE(engine::Format("the boss of mission {0}", battle->battleInfoID));
        const auto kind = static_cast<ZombieModel>(enemies.GetZombieType(battle->bossID));
        EXPECT_TRUE(DSystem::IsBossType(kind));
        EXPECT_GT(std::ranges::count(kBosses, kind, &Expected::model), 0)
            << "kBosses lacks " << engine::ToText(kind);
    }
}

INSTANTIATE_TEST_SUITE_P(, BossSweep, testing::ValuesIn(kBosses),
                         [](const auto& info) { return NameOf(info.param); });

}  // namespace
