/*
 * Tests the pieces around a last-shot film: its data, shotgun and Vulcan bullets, bars, spin,
 * vibration and a camera move. Each test starts its own Game, gets its components from assets or
 * JSON, lets time pass, then reads positions, counts or recorded calls. Bullets take their gun
 * through Init, so a GunController has to exist first. Some cases set the time scale to 0 to see
 * what happens while game time stands still.
 */
#include <set>

#include "battle/kill_cam/last_shot_bullet_shot_gun.h"
#include "battle/kill_cam/last_shot_bullet_vulcan.h"
#include "battle/kill_cam/last_shot_data.h"
#include "battle/kill_cam/last_shot_data_configs.h"
#include "battle/kill_cam/last_shot_ui.h"
#include "effects/vibration_helper.h"
#include "engine/services/vibrator.h"
#include "engine/test/game.h"
#include "guns/gun_controller.h"
#include "guns/vulcan/vulcan_gun.h"
#include "unused/battle/kill_cam/camera_move_to_target.h"

namespace Orvale {
namespace {

using engine::Vec3, engine::test::Game;

engine::Ref<LastShotDataConfigs> Catalogue() {
    return engine::Assets::Load<LastShotDataConfigs>("LastShotData/LastShotDatas");
}

// A Vulcan gun whose firing does nothing, so only its firing positions matter; it is described so
// that JSON can name it.
class TwoBarrels : public VulcanGun {
    DESCRIBED(VulcanGun)
    void Fire(Vec3, Vec3, bool&, Orvale::GunType, bool, bool) override {}
    void StopFire() override {}
};
DESCRIBE(TwoBarrels)

TEST(KillCamProps, EveryShippedFilmCanBePlayed) {
    Game game;
    for (const auto& entry : Catalogue()->ListLastShotDataConfig)
        for (const auto& film : entry.Prefabs)
            EXPECT_TRUE(film->Content().Get<LastShotData>()->IsPlayable()) << film->Path();
    EXPECT_EQ(Catalogue()->GetLastShotDataConfigByType(LastShotType::ShortRange).Type,
              LastShotType::ShortRange);
    // 99 belongs to no entry, so the lookup falls back to Normal instead of failing.
    EXPECT_EQ(Catalogue()->GetLastShotDataConfigByType(LastShotType{99}).Type, LastShotType::Normal);
}

TEST(KillCamProps, AFilmIsReadBySecondsToo) {
    Game game;
    LastShotData& film = *game.Spawn<LastShotData>("LastShotData/Near");
    // With a length of 4, second 2 is the normalised point 0.5, where the ease curve also gives
    // 0.5.
    film.TotalTimeMove = 4;
    film.TimescaleAfterHit = film.AdditionalRotateY = engine::Curve::EaseInOut();
    EXPECT_EQ(film.GetBulletPositionByTime(2), film.GetBulletPositionByNormalize(0.5f));
    EXPECT_EQ(film.GetCameraLookAtByTime(2), film.GetCameraLookAtByNormalize(0.5f));
    EXPECT_EQ(film.GetCameraFieldOfViewByTime(2), film.GetCameraFieldOfViewByNormalize(0.5f));
    EXPECT_EQ(film.GetAdditionalRotateByTime(2), (Vec3{0, 0.5f, 0}));
    // This curve is not read at 2 / 4: after two seconds it is already at its end, 1 and not 0.5.
    EXPECT_EQ(film.GetTimescaleAfterHitByTime(2), film.GetTimescaleAfterHitByNormalize(1));
    // A length of zero cannot be divided by, so the time then reads as the start of the film.
    film.TotalTimeMove = 0;
    EXPECT_EQ(film.GetCameraPositionByTime(2), film.GetCameraPositionByNormalize(0));
}

TEST(KillCamProps, PelletsSpreadAnewAndThoseWithoutRoomStayAtTheApex) {
    Game game;
    const auto gun = engine::SceneObject::CreateInert("Gun")->Add<GunController>();
    const auto shot =
        game.FromJson(R"({"LastShotBulletShotGun": {"ListBullets": ["A", "B"], "ListRotate": ["A", "B"],
        "minRadius": 5}, "children": [{"name": "A"}, {"name": "B"}]})");
    Vec3 last;
    for (int round = 0; round < 2; ++round) {
        // Another Init on the same object has to bring the pellets back to the apex and draw a new
        // spread.
        shot->Get<LastShotBullet>()->Init(*gun);
        EXPECT_EQ(shot->Child(0).Position(), Vec3{});
        game.Run(1.1f);
        const Vec3 pellet = shot->Child(0).Position();
        // Compares with the previous round while storing the new place. The first round compares
        // with the origin, which also proves that the pellet flew.
        EXPECT_NE(pellet, std::exchange(last, pellet));
        EXPECT_LE(Angle(pellet, Vec3::Forward()), 45);
        EXPECT_EQ(shot->Child(1).Position(), Vec3{});
    }
}

TEST(KillCamProps, AVulcansBulletsLeaveDifferentBarrels) {
    Game game;
    const auto gun = engine::SceneObject::CreateInert("Gun")->Add<GunController>();
    gun->CurrentGun = game.FromJson(R"({"TwoBarrels": {"ListFiringPos": ["L", "R"]},
        "children": [{"name": "L", "at": [-1, 0, 0]}, {"name": "R", "at": [1, 0, 0]}]})")
                          ->Get<GunBase>();
    const auto shot = game.FromJson(
        R"({"LastShotBulletVulcan": {"numberBullet": 4, "ListBullets": ["First"]}, "children": [{"name": "First"}]})");
    shot->Get<LastShotBullet>()->Init(*gun);
    EXPECT_EQ(shot->Child(0).Position(), Vec3{});
    // Each x is -1 or 1, so the product is -1 only if the two bullets left different barrels, in
    // whichever order.
    EXPECT_EQ(shot->Child(1).Position().x * shot->Child(2).Position().x, -1);
    EXPECT_NEAR(shot->Child(1).Position().z, -0.35f, 0.15f);
    EXPECT_NEAR(shot->Child(2).Position().z, 0.35f, 0.15f);
    // ListBullets names one bullet, yet index 3 exists: Init makes up the number to numberBullet
    // and leaves the last one switched off.
    EXPECT_FALSE(shot->Child(3).IsActive());

    const auto all = LastShotBulletVulcan::PickNSmall<int>({1, 2, 3}, 3);
    EXPECT_EQ(std::set(all.begin(), all.end()).size(), 3u);
    EXPECT_THROW(LastShotBulletVulcan::PickNSmall<int>({1}, 2), engine::Error);
}

TEST(KillCamProps, TheBarsFrameAFilmUnlessTheScreenIsAsWide) {
    Game game;
    const auto bars = game.Spawn<LastShotUI>("Prefab/UI/KillCamBars");
    // Two bars of 131.5 leave 817 of the 1080, a picture of about 2.35 to 1.
    EXPECT_NEAR(bars->HeightVal({1920, 1080}), 131.5f, 0.05f);
    EXPECT_EQ(bars->HeightVal({2400, 1080}), 150);
}

TEST(KillCamProps, ASpinGoesByTheSquareOfItsSpeedInEachFrame) {
    Game game;
    const auto top = game.FromJson(R"({"MyAutoRotate": {"RotateSpeed": [0, 2, 0]}})");
    game.Frame();
    engine::Time::SetScale(0);
    game.Frame();
    EXPECT_NEAR(top->Angles().y, 4, 0.01f);
}

TEST(KillCamProps, ALongVibrationReplacesTheOneThatWaits) {
    Game game;
    const auto helper = game.Add<VibrationHelper>();
    game.Add<VibrationHelper>();
    EXPECT_TRUE(VibrationHelper::instance() == helper);
    engine::Time::SetScale(0);
    // The second call comes 0.1 seconds after the first. Three pulses for both calls together mean
    // that what the first still had waiting was dropped.
    for (const float seconds : {0.1f, 1.0f}) {
        helper->PlayVibrationLong();
        game.Run(seconds);
    }
    EXPECT_EQ(engine::Vibrator::Current().pulses, 3);
}

TEST(KillCamProps, ThePlainCameraArrivesASecondBeforeItsEnd) {
    Game game;
    const auto camera = game.Add<CameraMoveToTarget>();
    std::vector<float> told;
    const auto tell = [&](float seconds) { told.push_back(seconds); };
    engine::Time::SetScale(0);
    // One callback serves both parameters, so the order and number of entries in the list show
    // which calls have come so far.
    camera->Move({0, 0, 4}, engine::Rotation::Euler(0, 90, 0), tell, tell);
    game.Run(1.25f);
    // After 1.25 seconds 3 of 4 units are done but only 45 of 90 degrees, so the position runs
    // ahead of the turn.
    EXPECT_NEAR(camera->Position().z, 3, 0.05f);
    EXPECT_NEAR(camera->Object().Angles().y, 45, 1);
    game.Run(2);
    EXPECT_EQ(told, std::vector{1.0f});
    game.Run(1);
    EXPECT_EQ(told, (std::vector{1.0f, 3.25f}));
}

}  // namespace
}  // namespace Orvale
