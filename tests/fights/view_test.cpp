// Who takes the player's view, and what may happen meanwhile: it comes home.
#include "battle/camera_slow_motion.h"
#include "config/config_manager.h"
#include "config/tables/battles/config_xray_slowmotion_mission.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/core/frame_loop.h"
#include "engine/render/camera.h"
#include "player/bot_controller.h"
#include "player/camera_controller.h"
#include "skills/companions/hologram_skill.h"
#include "tests/support/arena.h"
#include "tests/support/player_watch.h"
#include "zombies/bosses/phases/camera_push.h"

namespace Orvale::test {
namespace {

using engine::Vec3;

constexpr float kBehind = 3.5f;  // metres, from where an entrance is seen

float AwayFromEye() { return GunBattle::Player().mainCamera->Object().LocalPosition().Length(); }

struct Happening {
    const char* name;
    void (*happen)(GunBattle& game);  // a second after an entrance has begun
    float frame = 1 / 60.0f;          // seconds
};
void PrintTo(const Happening& what, std::ostream* out) { *out << what.name; }

constexpr Happening kMeanwhile[] = {
    {"Nothing", [](GunBattle&) {}},
    {"LongFrames", [](GunBattle&) {}, 0.19f},
    {"APause",
     [](GunBattle& game) {
         engine::FrameLoop::TellPause(true);
         engine::FrameLoop::TellPause(false);
         game.Run(1);
         game.Play("wait for Resume\ntap Resume");
     }},
    {"AReload",
     [](GunBattle& game) {
         game.Player().bulletController->SetCurBullet(0);
         game.Gun().CheckAndReload();
     }},
    {"AnotherGun", [](GunBattle& game) { game.Gun().SetStatusAndPlayAni(TwoHandStatus::BringGunUp); }},
    {"AShake",
     [](GunBattle& game) {
         constexpr float kSeconds = 6;
         game.Gun().CameraController->StartShakeCamera(1, 0.1f, kSeconds, engine::Curve::Linear(1, 0),
                                                       engine::Curve::Linear(1, 0), false);
     }},
    {"ANewLife", [](GunBattle& game) { game.Player().Respawn(false); }}};

class Entrance : public testing::TestWithParam<std::tuple<int, Happening>> {};

TEST_P(Entrance, IsSeenFromBehindAndGivesTheViewBack) {
    const auto& [mission, meanwhile] = GetParam();
    GunBattle game("mission11");
    CheatManager::instance()->SetIsImmortal(true);
    game.Begin(mission);
    const auto areControlsOn = [&] { return game.Hud().ControllUI()->IsActive(); };
    game.RunUntil([&] { return !areControlsOn(); }, "the entrance", 30);
    game.Run(1);
    EXPECT_NEAR(AwayFromEye(), kBehind, 0.01f);
    meanwhile.happen(game);
    for (float seconds = 0; !areControlsOn(); seconds += meanwhile.frame) {
        ASSERT_LT(seconds, 20);
        EXPECT_NEAR(AwayFromEye(), kBehind, 0.3f);
        engine::FrameLoop::Step(meanwhile.frame);
    }
    for (float seconds = 0; seconds < 3; seconds += meanwhile.frame) engine::FrameLoop::Step(meanwhile.frame);
    EXPECT_LT(AwayFromEye(), 0.05f);
    EXPECT_EQ(PlayerWatch::WhereViewIs(), "");
}

constexpr int kSecondRockys = 35, kSecondSailors = 55;  // missions
INSTANTIATE_TEST_SUITE_P(With, Entrance,
                         testing::Combine(testing::Values(kSecondRockys, kSecondSailors),
                                          testing::ValuesIn(kMeanwhile)),
                         [](const auto& info) {
                             return std::get<1>(info.param).name + std::to_string(std::get<0>(info.param));
                         });

// He comes closer at the end of an entrance, and the view may be home before that is over.
TEST(View, IsHomeAlsoWhenACloserLookOutlastsTheEntrance) {
    Arena game;
    CameraPush push;
    game.Hud().ToggleDead(true, true);
    push.Begin({.by = 5, .seconds = 1}, {.by = 0.2f, .seconds = 1});
    game.Run(1);
    game.Hud().ToggleDead(false);
    game.Run(2);
    EXPECT_LT(AwayFromEye(), 0.01f);
}

TEST(View, StaysWithThePlayerWhenHisDoubleKills) {
    Arena game({1}, "M1911", [] { Arena::Equip(0, "M1911", 22); });
    for (auto* row : *ConfigManager::instance()->configXraySlowmotionMission()) row->CanActiveXray = 1;
    CameraSlowMotion::instance()->LastShot100 = true;
    const auto hologram = engine::FindAll<HologramSkill>().at(0);
    hologram->Activate();
    game.RunUntil([&] { return hologram->IsActivated(); }, "the double", 3);
    const auto enemy = game.Enter(1, 8);
    ZombiePartDetectOnHit& head = *enemy->headPart;
    const Vec3 point = head.fastCollider->GetWorldCenter();
    enemy->BeHit({.player = hologram->HoloBot(),
                  .damage = enemy->TotalHP() * 10,
                  .beHitPart = ZombiePart::Head,
                  .pointHit = point,
                  .dir = (point - hologram->HoloBot()->Position()).Normalized(),
                  .gunDmg = true,
                  .lastDamDealer = hologram->HoloBot()->gun.Get(),
                  .zombiePartDetectOnHit = &head});
    game.Run(0.2f);
    EXPECT_TRUE(enemy->isDead());
    EXPECT_FALSE(CameraSlowMotion::IsRunning());
    game.Run(8);
    EXPECT_TRUE(engine::Camera::AllActive() == std::vector{game.Player().mainCamera});
}

}  // namespace
}  // namespace Orvale::test
