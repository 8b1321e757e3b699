// The guns that shoot in ways of their own.
#include <gmock/gmock.h>

#include "battle/gameplay.h"
#include "debug/cheats/cheat_manager.h"
#include "effects/beams/electric_effect.h"
#include "effects/beams/lightting_effect.h"
#include "effects/effect_pool_manager.h"
#include "engine/scene/scene.h"
#include "guns/double_gun_base.h"
#include "guns/parts/custom_iron_sight.h"
#include "guns/parts/my_trail.h"
#include "guns/rockets/rocket_launcher_bullet.h"
#include "player/auto_aim_manager.h"
#include "player/buff_modifier_controller.h"
#include "player/input_manager.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"
#include "ui/screens/hud/auto_target_crosshair.h"

namespace {

using namespace Orvale;
using engine::Vec3, test::Arena, testing::ElementsAre;

// The answers keep the order of the enemies passed in, so a test can match them by position; an
// enemy at full health gives false.
std::vector<bool> WhoIsHurt(const std::vector<Arena::Enemy>& enemies) {
    std::vector<bool> hurt;
    for (const auto& enemy : enemies) hurt.push_back(enemy->CurTotalHP() < enemy->TotalHP());
    return hurt;
}

// The frame of the shot.
void FireOnce(Arena& game) {
    // One frame and no more, so that trails and arcs can be counted before the tests run on and
    // look at the damage.
    game.FireOneBullet();
    game.Frame();
}

TEST(Revolvers, FireAsAPairThenInTurnAndEndWithAVolley) {
    Arena game({1}, "Magnum");
    const auto enemy = game.Stand(6);
    game.AimAt(enemy->bodyPart->Position());
    game.Run(1.1f);
    const BulletController& clips = *game.Player().bulletController;
    // Seeded with the full clips, so back() is valid at the first poll and unchanged counts add
    // nothing.
    std::vector<std::pair<int, int>> seen{{6, 6}};
    double beforeVolley = 0;
    game.PullTrigger(true);
    game.RunUntil(
        [&] {
            // The predicate also records. It notes each change of the two counts, and while both
            // clips hold one round and the volley has not begun it keeps overwriting the health,
            // which leaves the last value before the volley.
            const std::pair now{clips.curBullet(), clips.curBulletLeft()};
            if (now != seen.back()) seen.push_back(now);
            if (!game.Gun().isUltimateShooting && now == std::pair{1, 1}) beforeVolley = enemy->CurTotalHP();
            return now == std::pair{0, 0};
        },
        "empty clips", 10);
    game.PullTrigger(false);
    game.Run(1);

    // The opening is what matters here: both fire, 6,6 to 5,5, then one at a time, 4,5 and 4,4. A
    // shorter record would be padded with 0,0 and fail the match.
    seen.resize(4);
    EXPECT_THAT(seen, ElementsAre(std::pair{6, 6}, std::pair{5, 5}, std::pair{4, 5}, std::pair{4, 4}));
    // One round was left in each clip. At a damage of 10, two plain bullets would take 20, while
    // the volley has to take at least 40.
    EXPECT_GE(beforeVolley - enemy->CurTotalHP(), 4 * game.Gun().damage) << "more than its two bullets";
    game.RunUntil([&] { return clips.curBullet() == 6 && clips.curBulletLeft() == 6; }, "the reload", 3);

    game.Play("tap pauseBtn\nwait for GiveUp");
    // Started directly while the pause menu is up. No expectation follows: the point is that the
    // map is still reached with a volley under way.
    game.Gun().doubleGun->UltimateShooting();
    game.Play("tap GiveUp\ntap Yes");  // in the midst of it
    game.GoToMap();
}

TEST(AutoAim, LocksTheNearestInItsConeAndServesAllOfThem) {
    Arena game({1}, "AC12");
    const std::vector enemies{game.Stand(8, 1), game.Stand(10, -1), game.Stand(6, 4)};
    game.AimAtTheSky();
    game.Run(0.2f);
    // Aims between the first two, so that neither is favoured by the aim itself and both have to
    // be found by the cone.
    game.AimAt((enemies[0]->bodyPart->Position() + enemies[1]->bodyPart->Position()) / 2);
    game.Run(0.5f);
    // A reference to the live list, which is why the last check sees it emptied without fetching
    // it again.
    const auto& locked = game.Player().autoAimManager->listTarget;
    ASSERT_EQ(locked.size(), 2u);
    EXPECT_TRUE(locked[0]->Object().IsBelow(enemies[0]->Object()));

    FireOnce(game);
    // Three bullets would serve two targets unevenly, two and one; finishing the second round
    // makes it 2 x 2 = 4.
    EXPECT_EQ(engine::FindAll<MyTrail>().size(), 4u) << "three bullets, and the round is finished";
    game.Run(1);
    EXPECT_THAT(WhoIsHurt(enemies), ElementsAre(true, true, false));
    game.AimAtTheSky();
    game.Run(0.2f);
    EXPECT_TRUE(locked.empty());
}

TEST(AutoAim, LocksTheHeadOfWhoMustBeHitThere) {
    constexpr int kLeech = 102;
    Arena game({kLeech}, "AC12");
    const auto leech = game.Enter(kLeech, 12);
    game.AimAt(leech->headPart->Position());
    game.Run(0.3f);
    // The match is exact: a body collider in place of the head, or beside it, fails.
    EXPECT_THAT(game.Player().autoAimManager->listTarget, ElementsAre(leech->headPart->fastCollider));
}

TEST(AutoAim, TargetsWithoutAPartCountAsNone) {
    Arena game({1}, "AC12");
    // A null entry stands in for a target without a part. The three bullets must still leave, with
    // no extra one to finish a round.
    game.Player().autoAimManager->listTarget = {nullptr};
    const Vec3 eye = game.Player().Position();
    game.Hud().FireDoneAutoAim(game.Player(), eye, eye + Vec3::Up(), false, false);
    EXPECT_EQ(engine::FindAll<MyTrail>().size(), 3u);
}

TEST(AutoAim, RocketsLeaveOneAfterTheOther) {
    Arena game({1}, "AC12");
    const Vec3 eye = game.Player().Position();
    game.Hud().FireDoneRocketLauncher(game.Player(), eye, eye + Vec3::Up(), false, false);
    std::vector<float> delays;
    for (const auto& rocket : engine::FindAll<RocketLauncherBullet>()) delays.push_back(rocket->Delay());
    // The order in which the rockets are found doesn't matter, but the delays are compared
    // exactly, in steps of 0.15.
    EXPECT_THAT(delays, testing::UnorderedElementsAre(0, 0.15f, 0.3f));
}

TEST(AutoAim, AnEnemyGetsOneMarkOfItsOwn) {
    Arena game;
    const auto enemy = game.Stand(8);
    const auto marks = [] { return engine::FindAll<AutoTargetCrosshair>(true).size(); };
    // The scene may already hold marks, so the growth is checked. Two calls with the same uuid
    // must add one, not two.
    const auto before = marks();
    for (int frame = 0; frame < 2; ++frame)
        game.Hud().AddTargetCrosshair(enemy->uuid, enemy->bodyPart->fastCollider);
    EXPECT_EQ(marks(), before + 1);
    EXPECT_EQ(DSystem::instance()->inputManager->playerController, &game.Player());
}

TEST(GrenadeLauncher, HurtsAllAroundTheHit) {
    Arena game({1}, "MGL");
    const std::vector enemies{game.Stand(8), game.Stand(8, 2), game.Stand(8, -5)};
    // A shot at the sky comes first to show that nobody is hurt without a hit near them.
    game.AimAtTheSky();
    game.Shoot();
    EXPECT_THAT(WhoIsHurt(enemies), ElementsAre(false, false, false));
    game.AimAt(enemies[0]->bodyPart->Position());
    game.Shoot();
    EXPECT_THAT(WhoIsHurt(enemies), ElementsAre(true, true, false));
}

TEST(LightningGun, JumpsOnToTwoMoreAndCracklesOnThem) {
    Arena game({1}, "Laser");
    const std::vector enemies{game.Stand(8), game.Stand(8, 2), game.Stand(8, 4.5f), game.Stand(8, 7.5f)};
    game.AimAt(enemies[0]->bodyPart->Position());
    FireOnce(game);
    EXPECT_EQ(engine::FindAll<LighttingEffect>().size(), 4u + 2 + 2);
    game.Run(0.3f);
    EXPECT_THAT(WhoIsHurt(enemies), ElementsAre(true, true, true, false));
    EXPECT_TRUE(ElectricEffect::Has(*enemies[0]));

    // Switching the enemy off must end its effect at once, with no frame in between; the first
    // enemy's runs out with time instead.
    enemies[1]->Object().SetActive(false);
    EXPECT_FALSE(ElectricEffect::Has(*enemies[1]));
    game.Run(1.5f);
    EXPECT_FALSE(ElectricEffect::Has(*enemies[0]));
}

TEST(LightningGun, ItsArcsRunToTheFeetOfEveryFormOfBody) {
    constexpr int kUpright = 1, kDog = 140, kSpider = 106, kWorm = 112, kBat = 142;
    Arena game({kUpright, kDog, kSpider, kWorm, kBat}, "Laser");
    for (const int row : {kUpright, kDog, kSpider, kWorm, kBat}) {
        game.Gun().CreateElectricEffect(*game.Enter(row, 8));
        for (const auto& line : engine::FindFirst<ElectricEffect>()->Object().GetAllBelow<engine::Line>())
            EXPECT_EQ(line->Points().size(), 11u) << row;
        // Lets this effect run out, or FindFirst could return it again for the next form.
        game.Run(1.5f);
    }
}

TEST(LightningGun, CracklesOnACutOffPieceForThreeSeconds) {
    Arena game({1}, "Laser");
    const auto piece = engine::SceneObject::Create("Arm");
    std::vector<engine::Ref<engine::SceneObject>> points;
    for (const char* name : {"Top", "Middle", "Left", "Right"})
        points.push_back(engine::SceneObject::Create(name, piece.Get()));
    game.Gun().CreateElectricEffect_Dismember(*piece, points);
    // 2.9 seconds, then 0.2 more, put the checks on either side of the three seconds.
    game.Run(2.9f);
    EXPECT_EQ(piece->GetBelow<engine::Line>()->Points().size(), 11u);
    game.Run(0.2f);
    EXPECT_FALSE(piece->GetBelow<engine::Line>());
}

TEST(FoldingSight, EndsFoldedWhenTheAimIsLeftHalfWay) {
    Arena game({1}, "AC12");
    const auto sight = game.Gun().Object().GetBelow<CustomIronSight>();
    // Counts afresh at each call, so the glows playing before can be compared with those after.
    const auto glows = [&] {
        return std::ranges::count_if(sight->Object().GetAllBelow<engine::ParticleSystem>(),
                                     [](const auto& glow) { return glow->IsPlaying(); });
    };
    const auto before = glows();
    sight->ActiveIronSight();
    game.Run(0.2f);
    EXPECT_EQ(glows(), before + 3);
    sight->ActiveIronSight();
    // A single frame, against 0.2 seconds the first time, so the sight is told to fold while still
    // opening.
    game.Frame();
    sight->DeactiveIronSight();
    game.Run(0.2f);
    EXPECT_EQ(glows(), before);
}

TEST(Blaster, ItsBurstShrinksAtPointBlankRange) {
    Arena game({1}, "Blaster");
    game.AimAt(game.Stand(1.5f)->bodyPart->Position());
    FireOnce(game);
    game.Run(0.1f);
    const auto burst = engine::FindObject("BlasterStreaks");
    // Stops here if the burst is gone, since its scale is read next.
    ASSERT_TRUE(burst);
    EXPECT_LT(burst->Scale().x, 0.25f);
}

TEST(Buffs, ReplaceTheirLikeAndRaiseEveryHit) {
    using Buffs = BuffModifierController;
    Arena game;
    // Same source and type, so 0.5 takes the place of 0.1 and a hit of 100 costs 150. Adding them
    // up would cost 160, keeping the first 110.
    for (const float share : {0.1f, 0.5f})
        DSystem::instance()->BuffModifierController()->AddBuff(
            {Buffs::BuffSource::KillTrak, Buffs::BuffType::Damage, share});
    const auto enemy = game.Stand(5);
    game.Hit(*enemy, ZombiePart::BodyUpper, 100);
    game.Frame();
    EXPECT_EQ(enemy->TotalHP() - enemy->CurTotalHP(), 150);
}

// The parameter is the name of the gun to equip.
class EachGun : public testing::TestWithParam<const char*> {};

TEST_P(EachGun, WinsABattleInTheBotsHands) {
    test::GunBattle game("places");
    game.Equip(0, GetParam());
    game.Begin(14);
    CheatManager::instance()->SetBotFights(true);
    EXPECT_TRUE(test::RunBattle(game).isWin);
}

// The gun's name also becomes the end of the test's name, so each must be unique and made of
// letters, digits or underscores.
INSTANTIATE_TEST_SUITE_P(Shipped, EachGun,
                         testing::Values("Blaster", "AK47", "XM1014", "M1911", "MP5", "M3S90", "P90", "M249",
                                         "M4A1", "Magnum", "AC12", "MGL", "Laser", "FlameThrower",
                                         "McMilanCS5", "Minigun", "SoundBreaker", "RocketLauncher",
                                         "MultiRayLaser", "ChainSaw", "BrokenThor", "SmokingHorizon",
                                         "Vulcan", "Bee", "Pinwheel", "StaticBow"),
                         [](const auto& info) { return info.param; });

}  // namespace
