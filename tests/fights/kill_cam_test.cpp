#include <map>

#include "battle/camera_slow_motion.h"
#include "battle/gameplay.h"
#include "battle/kill_cam/bone_explode_slow_motion.h"
#include "battle/kill_cam/last_shot_action.h"
#include "battle/kill_cam/last_shot_data.h"
#include "config/tables/battles/config_xray_slowmotion_mission.h"
#include "effects/beams/lightting_effect.h"
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/frame_loop.h"
#include "engine/input/screen.h"
#include "engine/render/display.h"
#include "engine/services/vibrator.h"
#include "engine/text/format.h"
#include "engine/ui/canvas_group.h"
#include "loading/bundle_util.h"
#include "meta/cards/battle/card_activity.h"
#include "meta/cards/card_system_controller.h"
#include "services/auto_detect_country.h"
#include "tests/support/arena.h"
#include "tests/support/battles.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/pause/pause_game_ui.h"
#include "zombies/body/bloody_bullet_hole.h"
#include "zombies/cuts/dismemberment.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/gear/zombie_equipment_new.h"

namespace {

using namespace Orvale;
using engine::Time, engine::Vec3;
using MyState = LastShotAction::MyState;

class KillCam : public testing::Test {
protected:
    explicit KillCam(const std::string& gun = "AK47", int victim = 1) : row(victim), game({row}, gun) {
        Arm();
    }

    static void Arm() {
        for (auto* row : *ConfigManager::instance()->configXraySlowmotionMission()) row->CanActiveXray = 1;
        CameraSlowMotion::instance()->LastShot100 = true;
    }
    static LastShotAction& Film() { return *LastShotAction::instance(); }
    static void EditFilms(const std::function<void(LastShotData&)>& edit) {
        for (const auto& entry :
             engine::Assets::Load<LastShotDataConfigs>("LastShotData/LastShotDatas")->ListLastShotDataConfig)
            for (const auto& film : entry.Prefabs) edit(*film->Content().Get<LastShotData>());
    }
    // Every phase of it lasts a few frames, so that a test can try each of them.
    static void ShortenFilms() {
        EditFilms([](LastShotData& film) {
            film.TotalTimeMove = 0.06f, film.NormalTimeEndPhase = 0.5f, film.TotalTimeEndPhase = 0.1f;
        });
        Film().TimeSmoothCamera = 0.05f, Film().TimeAnim = 0.025f;
    }

    // Up to the frame in which he commits; nothing is shown yet.
    test::Arena::Enemy Commit(ZombiePart part, float metres) {
        const auto enemy = game.Enter(row, metres);
        game.Hit(*enemy, part, enemy->TotalHP() * 10);
        for (int frame = 0; frame < 3 && !CameraSlowMotion::IsRunning(); ++frame) game.Frame();
        return enemy;
    }
    void Kill(ZombiePart part, float metres) {
        Commit(part, metres);
        game.Run(0.1f);
    }
    // False when it is over by then.
    bool RunTo(int frame) {
        EXPECT_TRUE(CameraSlowMotion::IsRunning());
        while (frame-- > 0) game.Frame();
        return CameraSlowMotion::IsRunning();
    }
    void WaitForTheImpact() {
        game.RunUntil([] { return Time::Scale() > 0 && Film().MyStateVal == MyState::EndPhase; },
                      "the impact", 5);
    }
    void WaitForItsEnd() {
        game.RunUntil([] { return !CameraSlowMotion::IsRunning(); }, "the kill-cam's end", 8);
    }
    static void Remove(ZombieBase& enemy) { enemy.Despawn(true); }

    static void ExpectTimeAndSoundAsBefore(float timeScale) {
        EXPECT_EQ(Time::Scale(), timeScale);
        EXPECT_EQ(Time::PhysicsStep(), 0.02f);
        for (const auto& source : engine::FindAll<engine::SoundSource>()) {
            // The load's air is paused where the player's switch was off as it began.
            EXPECT_FALSE(source->IsMuted() && source->IsPlaying()) << source->Object().Path();
            EXPECT_GT(source->Pitch(), 0) << source->Object().Path();
        }
        EXPECT_EQ(GuiManager::instance()->UIRoot().GetOrAdd<engine::CanvasGroup>()->Alpha(), 1);
    }
    static void ExpectAllAsBefore(float timeScale) {
        ExpectTimeAndSoundAsBefore(timeScale);
        EXPECT_TRUE(engine::Camera::AllActive() == std::vector{test::Arena::Player().mainCamera});
        EXPECT_EQ(test::Arena::Gun().Object().LocalScale(), Vec3::One());
    }
    void ExpectAnOrdinaryKill(ZombiePart part) {
        const auto enemy = Commit(part, 8);
        ASSERT_TRUE(CameraSlowMotion::IsRunning());
        for (int frame = 0; frame < 3; ++frame) {
            game.Frame();
            ExpectAllAsBefore(1);
        }
        EXPECT_FALSE(CameraSlowMotion::IsRunning());
        EXPECT_TRUE(enemy->isDead());
        game.Shoot();
    }

    const int row;  // of the enemy table
    test::Arena game;
};

TEST_F(KillCam, ShowsEveryPartNearAndFarWithItsOwnBone) {
    using enum ZombiePart;
    int shown = 0;
    for (const auto& [part, bone] : {std::pair{Head, "Skull"},
                                     {BodyUpper, "Chest"},
                                     {BodyBelow, "Pelvis"},
                                     {LeftArmUpper, "UpperArmL"},
                                     {RightArmBelow, "ForeArmR"},
                                     {LeftLegUpper, "ThighL"},
                                     {RightLegBelow, "LegR"}}) {
        SCOPED_TRACE(bone);
        const bool isFar = ++shown % 2 == 0;
        const auto enemy = Commit(part, isFar ? 18 : 8);
        ASSERT_TRUE(RunTo(2));
        EXPECT_EQ(Time::Scale(), 0);
        EXPECT_EQ(Film().LastShotType, isFar ? LastShotType::Normal : LastShotType::ShortRange);
        EXPECT_TRUE(enemy->GetPart(part)->Object().Find(std::string("Xray_") + bone));
        WaitForItsEnd();
        ExpectAllAsBefore(1);
        game.Run(5);
        EXPECT_TRUE(engine::FindAll<BoneExplodeSlowMotion>(true).empty());
    }
    EXPECT_EQ(engine::Vibrator::Current().pulses, shown);
    game.Shoot();
}

TEST_F(KillCam, NoHeapOfEarthHidesTheBones) {
    const auto isHeapThere = [] {
        return std::ranges::any_of(EffectPoolManager::instance()->pool().Spawned(), [](const auto& effect) {
            return effect->Name().starts_with("BrokenGround");
        });
    };
    const auto enemy = game.Enter(1, 8, 0, AppearanceType::CreepOut);
    game.Run(1);
    ASSERT_TRUE(isHeapThere());
    game.Hit(*enemy, ZombiePart::LeftLegUpper, enemy->TotalHP() * 10);
    game.Run(0.1f);
    ASSERT_TRUE(CameraSlowMotion::IsRunning());
    EXPECT_FALSE(isHeapThere());
}

// Its physics steps are up to a second apart.
TEST_F(KillCam, TheBodyFallsWithoutJerks) {
    const auto enemy = Commit(ZombiePart::Head, 8);
    Vec3 last = enemy->HeadPosition();
    float way = 0, longest = 0;
    while (RunTo(1)) {
        const float moved = Distance(std::exchange(last, enemy->HeadPosition()), enemy->HeadPosition());
        if (Time::Scale() > Film().TimeScaleAfterHitTo) continue;
        way += moved;
        longest = std::max(longest, moved);
    }
    EXPECT_LT(longest, way / 10);
}

TEST_F(KillCam, ItsCameraNeverLeaps) {
    struct Step {
        float way, turn, zoom;
    };
    const auto configs = engine::Assets::Load<LastShotDataConfigs>("LastShotData/LastShotDatas");
    std::vector<engine::TemplateRef> films;
    for (const auto& entry : configs->ListLastShotDataConfig)
        films.insert(films.end(), entry.Prefabs.begin(), entry.Prefabs.end());
    for (const auto& film : films)
        for (const float metres : {6.0f, 18.0f}) {
            SCOPED_TRACE(engine::Format("{0}, {1} m", film->Path(), metres));
            for (auto& entry : configs->ListLastShotDataConfig) entry.Prefabs = {film};
            Kill(ZombiePart::Head, metres);
            std::vector<Step> steps;
            while (CameraSlowMotion::IsRunning()) {
                const engine::Camera& before = *engine::Camera::Main();
                const Vec3 place = before.Position();
                const engine::Rotation turn = before.Turn();
                const float zoom = before.FieldOfView();
                game.Frame();
                const engine::Camera& now = *engine::Camera::Main();
                steps.push_back({Distance(place, now.Position()), Angle(turn, now.Turn()),
                                 std::abs(now.FieldOfView() - zoom)});
            }
            ASSERT_GT(steps.size(), 100u);
            const auto leap = [&](float Step::*what) {  // farther than in the frames before and after it
                float most = 0;
                for (std::size_t i = 1; i + 1 < steps.size(); ++i)
                    most = std::max(most, steps[i].*what - std::max(steps[i - 1].*what, steps[i + 1].*what));
                return most;
            };
            EXPECT_LT(leap(&Step::way), 0.05f);
            EXPECT_LT(leap(&Step::turn), 1);
            EXPECT_LT(leap(&Step::zoom), 0.5f);
            game.Run(5);
        }
}

// Also in the second film in a row.
TEST_F(KillCam, ThePlaceGrowsDarkAndBrightAgain) {
    engine::Screen::SetSize({64, 36});
    const auto light = [] {  // where it shows nothing but the place
        const engine::Pixels picture = engine::Display::TakeScreenshot();
        int sum = 0;
        for (int row = 8; row < 28; ++row) sum += static_cast<int>(picture.data[row * 64 + 60] >> 8 & 255);
        return sum / 20;
    };
    for (int film = 0; film < 2; ++film) {
        const int before = light();
        Commit(ZombiePart::BodyUpper, 8);
        std::vector<int> lights;
        while (RunTo(1)) lights.push_back(light());
        EXPECT_GT(lights.front(), before / 2);
        EXPECT_LT(std::ranges::min(lights), before / 3);
        EXPECT_GT(lights.back(), before / 2);
        game.Run(5);
    }
}

TEST_F(KillCam, KeepsItsTimesAndGlidesBackIntoTheEye) {
    EditFilms([](LastShotData& film) {
        film.TotalTimeMove = 1, film.NormalTimeEndPhase = 0.5f, film.TotalTimeEndPhase = 1.5f;
    });
    Commit(ZombiePart::Head, 8);
    const float start = Time::UnscaledNow();
    std::map<MyState, float> began;
    std::vector<float> impacts, scales;
    CameraSlowMotion::instance()->HitCommand.Add([&] { impacts.push_back(Time::UnscaledNow() - start); });
    Vec3 lastSeenFrom;
    for (game.Frame(); CameraSlowMotion::IsRunning(); game.Frame()) {
        began.try_emplace(Film().MyStateVal, Time::UnscaledNow() - start);
        if (!impacts.empty()) scales.push_back(Time::Scale());
        lastSeenFrom = engine::Camera::Main()->Position();
    }
    EXPECT_NEAR(began[MyState::EndPhase], 0.5f, 0.04f);
    EXPECT_EQ(impacts.size(), 1u);
    EXPECT_NEAR(impacts.at(0), 1, 0.04f);
    EXPECT_NEAR(began[MyState::SmoothCameraOut], 2, 0.06f);
    EXPECT_NEAR(Time::UnscaledNow() - start, 2.5f, 0.08f);
    for (std::size_t frame = 0; const float scale : {0.2f, 0.14f, 0.08f, 0.02f, 0.02f})
        EXPECT_NEAR(scales.at(frame++), scale, 1e-4f);
    EXPECT_LT(Distance(lastSeenFrom, game.Player().mainCamera->Position()), 0.5f);
}

TEST_F(KillCam, AFilmMayKeepItsDistanceZoomSpinAndShake) {
    const auto offsetAfter = [&](const std::function<void(LastShotData&)>& edit) {
        EditFilms(edit);
        Kill(ZombiePart::Head, 8);
        const engine::Camera& camera = *engine::Camera::Main();
        const Vec3 bullet = camera.Object().ToLocal(engine::FindObject("Carrier")->Position());
        for (const auto& each : engine::Camera::AllActive()) EXPECT_NEAR(each->FieldOfView(), 90, 0.5f);
        WaitForItsEnd();
        game.Run(5);
        return bullet;
    };
    const Vec3 straight = offsetAfter([](LastShotData& film) {
        film.CameraShake = film.CameraSpin = false;
        film.DistanceOverride = film.DollyZoom = true;
        film.ZoomWidth = engine::Curve::Constant(2);
    });
    EXPECT_LT(Distance(straight, Vec3::Forward()), 0.01f);
    const Vec3 spun = offsetAfter([](LastShotData& film) {
        film.CameraSpin = true, film.SpinOffsetModifier = engine::Curve::Constant(0.5f);
    });
    EXPECT_NEAR(Distance(spun, Vec3::Forward()), 0.5f, 0.01f);
    const Vec3 shaken = offsetAfter([](LastShotData& film) {
        film.CameraSpin = false, film.CameraShake = true;
        film.BeforeLookAtShakePositionAmplitude = {};
        film.AfterLookAtShakePositionModifier = engine::Curve::Constant(1);
    });
    EXPECT_GT(Distance(shaken, Vec3::Forward()), 0.001f);
    EXPECT_LT(Distance(shaken, Vec3::Forward()), 0.5f);
}

TEST_F(KillCam, NeedsItsDistanceAndThePlayersSwitch) {
    for (const float metres : {4.5f, 26.0f}) {
        Kill(ZombiePart::Head, metres);
        EXPECT_FALSE(CameraSlowMotion::IsRunning()) << metres;
        game.Run(5);
    }
    DSystem::instance()->userData->isEnableXRay = false;
    Kill(ZombiePart::Head, 8);
    EXPECT_FALSE(CameraSlowMotion::IsRunning());
}

TEST_F(KillCam, LeavesOutWhoeverStandsBesideAThingThatWouldFillThePicture) {
    for (const float aside : {1.3f, 3.0f}) {
        const auto cactus = engine::Template::Named("Prefab/RailRoad/Cactus")->Clone();
        const auto enemy = game.Enter(1, 8);
        cactus->SetPosition(enemy->Position() + enemy->Object().Right() * aside);
        game.Hit(*enemy, ZombiePart::BodyUpper, enemy->TotalHP() * 10);
        game.Run(0.1f);
        EXPECT_EQ(CameraSlowMotion::IsRunning(), aside > 2);
        WaitForItsEnd();
        cactus->DestroyNow();
    }
}

// On a slow machine it would arrive between the kill and the film.
TEST_F(KillCam, ShowsNoBlastOfACard) {
    const auto enemy = Commit(ZombiePart::Head, 8);
    const auto shot =
        CardSystemController::ActiveCardImmediate(CardStat::ExplosiveHead, &game.Player(), enemy.Get());
    engine::FrameLoop::Step(0.15f);
    ASSERT_TRUE(RunTo(1));
    EXPECT_FALSE(shot->Object().Find("Target")->IsActive());
    WaitForItsEnd();
    game.Run(0.3f);
    EXPECT_TRUE(shot->Object().Find("Target")->IsActive());
}

TEST_F(KillCam, WoundsOfEarlierShotsHideNoBone) {
    const auto enemy = game.Enter(row, 8);
    const auto chest = enemy->GetPart(ZombiePart::BodyUpper);
    game.Player().lastAct = LastAction::FireNormal;
    enemy->Get<BloodyBulletHole>()->Create(game.Player(), chest.Get(), chest->Position());
    ASSERT_TRUE(engine::FindObject("BulletMark"));
    const auto flesh = engine::Template::Named("bundles/XRay/Mesh_MeatRing_01")
                           ->Clone(&enemy->dismemberments.front()->skinnedMeshRenderer->Object());
    game.Hit(*enemy, ZombiePart::BodyUpper, enemy->TotalHP() * 10);
    WaitForTheImpact();
    EXPECT_FALSE(engine::FindObject("BulletMark"));
    EXPECT_GT(flesh->Get<engine::Solids>()->OwnMaterial().Number("_XrayRadius"), 0.1f);
}

class HelmetKillCam : public KillCam {
protected:
    HelmetKillCam() : KillCam("AK47", 4) {}
};

// It has just come off, and would hide the skull.
TEST_F(HelmetKillCam, OneSeesThroughIt) {
    const auto enemy = Commit(ZombiePart::Head, 8);
    const auto helmet = enemy->zombieEquipmentNew->dicCurEquipmentNew.begin()->second;
    const auto opened = [&] {
        return helmet->Object().GetAllBelow<engine::Solids>().at(0)->OwnMaterial().Number("_XrayRadius");
    };
    WaitForTheImpact();
    EXPECT_GT(opened(), 0.1f);
    WaitForItsEnd();
    EXPECT_EQ(opened(), 0);
}

class ShotgunKillCam : public KillCam {
protected:
    ShotgunKillCam() : KillCam("XM1014") {}
};

TEST_F(ShotgunKillCam, ComesNearerButNotFromAfar) {
    for (const auto& [metres, isShown] : {std::pair{4.5f, true}, {16.0f, false}}) {
        Kill(ZombiePart::Head, metres);
        EXPECT_EQ(CameraSlowMotion::IsRunning(), isShown) << metres;
        WaitForItsEnd();
        game.Run(5);
    }
}

class LaserKillCam : public KillCam {
protected:
    LaserKillCam() : KillCam("Laser") {}
};

TEST_F(LaserKillCam, HasNoFlight) {
    Commit(ZombiePart::BodyUpper, 8);
    ASSERT_TRUE(RunTo(1));
    EXPECT_EQ(Film().MyStateVal, MyState::EndPhase);
    EXPECT_GT(Time::Scale(), 0);
    WaitForItsEnd();
    ExpectAllAsBefore(1);
}

TEST_F(LaserKillCam, ItsBeamHidesNoBone) {
    game.Gun().damage = 1e9;  // one shot kills
    const auto enemy = game.Enter(row, 8);
    game.AimAt(enemy->GetPart(ZombiePart::BodyUpper)->Position());
    game.PullTrigger(true);
    game.RunUntil([] { return !engine::FindAll<LighttingEffect>().empty(); }, "the beam", 5);
    game.PullTrigger(false);
    WaitForTheImpact();
    EXPECT_TRUE(engine::FindAll<JaggedLine>().empty());
}

TEST_F(KillCam, ComesForSureAsTheBattleGoesOnAndThenRests) {
    CameraSlowMotion::instance()->LastShot100 = false;
    for (auto* row : *ConfigManager::instance()->configXraySlowmotionMission())
        row->XrayFirstZombieActiveRatio = 0.25f, row->XrayIncreaseRatio = 1, row->XrayDelayTime = 15;
    for (const auto& [wait, isShown] : {std::pair{20.0f, true}, {6.0f, false}, {10.0f, true}}) {
        game.Run(wait);
        Kill(ZombiePart::Head, 8);
        EXPECT_EQ(CameraSlowMotion::IsRunning(), isShown) << wait;
        WaitForItsEnd();
    }
}

TEST_F(KillCam, TheWinWaitsForTheLastEnemys) {
    Gameplay& director = *Gameplay::instance();
    director.totalZombie = director.currentZombieDestroyed + 1;
    Kill(ZombiePart::Head, 8);
    EXPECT_EQ(Film().LastShotType, LastShotType::ShortRangeLastZombie);
    EXPECT_FALSE(DSystem::instance()->isWin);
    WaitForItsEnd();
    game.RunUntil([] { return DSystem::instance()->isWin; }, "the win", 10);
}

TEST_F(KillCam, AStoppedFilmStandsStillAndStillGivesAllBack) {
    Kill(ZombiePart::Head, 8);
    game.RunUntil([] { return Time::Scale() > 0; }, "the impact", 5);
    game.Play("call LastShotAction.Stop");
    const Vec3 seenFrom = engine::Camera::Main()->Position();
    game.Run(0.2f);
    EXPECT_EQ(engine::Camera::Main()->Position(), seenFrom);
    WaitForItsEnd();
    ExpectAllAsBefore(1);
}

TEST_F(KillCam, AResetShowsWhatWasPutAwayForAReview) {
    const auto aside = engine::SceneObject::Create("Aside");
    aside->SetActive(false);
    Film().ListGODisableWhenReview = {aside};
    Film().Reset();
    EXPECT_TRUE(aside->IsActive());
}

// ---- What cannot be filmed

TEST_F(KillCam, WithoutABulletForTheGunTheEnemyJustDies) {
    Film().ListBulletByGunID = {
        LastShotAction::BulletByGunID(*ConfigManager::instance()->configItem()->GetConfigByName("MP5"))};
    ExpectAnOrdinaryKill(ZombiePart::Head);
}

TEST_F(KillCam, WhereGoreIsBannedTheEnemyJustDies) {
    *AutoDetectCountry::AutoCountryUseLanguages = CountryUseLanguages::KR;
    Kill(ZombiePart::Head, 8);
    EXPECT_FALSE(CameraSlowMotion::IsRunning());
    EXPECT_TRUE(engine::FindAll<BoneExplodeSlowMotion>(true).empty());
}

TEST_F(KillCam, AHeldTriggerFiresOnAlsoAfterAFilmThatCouldNotBegin) {
    game.Play("hold BtnFire");
    for (const bool isFilmed : {true, false}) {
        if (!isFilmed) Film().ListBulletByGunID.clear();
        Kill(ZombiePart::Head, 8);
        EXPECT_EQ(CameraSlowMotion::IsRunning(), isFilmed);
        WaitForItsEnd();
        const int before = game.Bullets();
        game.Run(0.5f);
        EXPECT_LT(game.Bullets(), before);
    }
}

TEST_F(KillCam, WithoutABoneForThePartTheEnemyJustDies) {
    BundleUtil::LoadGameObjectFromBundle("XRay", "Xray_Skull")
        ->Content()
        .Get<BoneExplodeSlowMotion>()
        ->DestroyNow();
    ExpectAnOrdinaryKill(ZombiePart::Head);
}

TEST_F(KillCam, WithAFilmThatEndsBeforeTheBulletArrivesTheEnemyJustDies) {
    EditFilms([](LastShotData& film) { film.TotalTimeEndPhase = film.FlightInEndPhase() / 2; });
    ExpectAnOrdinaryKill(ZombiePart::Head);
}

TEST_F(KillCam, AFilmWithoutAFlightTimePlaysToItsEnd) {
    EditFilms([](LastShotData& film) { film.TotalTimeMove = 0, film.NormalTimeEndPhase = 1; });
    Kill(ZombiePart::Head, 8);
    EXPECT_EQ(Film().MyStateVal, MyState::EndPhase);
    WaitForItsEnd();
    ExpectAllAsBefore(1);
}

// ---- At each of its frames

TEST_F(KillCam, APauseHoldsToItsEndAndLeavesAllAsBefore) {
    ShortenFilms();
    for (int frame = 0;; ++frame) {
        SCOPED_TRACE(frame);
        const auto enemy = Commit(ZombiePart::BodyUpper, 8);
        if (!RunTo(frame)) {
            EXPECT_GT(frame, 10);
            return;
        }
        game.Hud().IGMBtnOnClick();
        game.Frame();
        game.RunUntil([] { return !CameraSlowMotion::IsRunning() || Time::Scale() != 0; }, "its end", 8);
        ExpectAllAsBefore(0);
        game.Play("wait 0.3 seconds\ncall PauseGameUI.OnButtonResumeClick\nwait 0.3 seconds");
        ExpectAllAsBefore(1);
        Remove(*enemy);
    }
}

// The game's own pause, without its screen, for one frame in every two of a whole film.
TEST_F(KillCam, PausesThatComeAndGoChangeNothing) {
    for (const int first : {0, 1}) {
        Commit(ZombiePart::BodyUpper, 8);
        RunTo(first);
        while (CameraSlowMotion::IsRunning()) {
            DSystem::instance()->SwitchState(GameState::GAME_STATE_IGM);
            game.Frame();
            ASSERT_EQ(Time::Scale(), 0);
            DSystem::instance()->SwitchState(GameState::GAME_STATE_ACTION_PHRASE);
            game.Frame();
            ASSERT_TRUE(Time::Scale() <= 0.2f || !CameraSlowMotion::IsRunning());
        }
        ExpectAllAsBefore(1);
        game.Run(5);
    }
}

TEST_F(KillCam, TheOthersAreHeardAgainAfterwards) {
    const auto steps = [] {
        return std::ranges::count_if(engine::FindAll<engine::SoundSource>(), [](const auto& source) {
            return source->IsPlaying() && !source->IsMuted() &&
                   source->Clip()->Path().starts_with("Sound/Zombie/Shuffle");
        });
    };
    game.Enter(1, 40);
    game.RunUntil(steps, "his steps", 5);
    for (const bool pauses : {false, true}) {
        SCOPED_TRACE(pauses);
        Kill(ZombiePart::Head, 8);
        ASSERT_TRUE(CameraSlowMotion::IsRunning());
        EXPECT_EQ(steps(), 0);
        if (pauses) game.Hud().IGMBtnOnClick();
        WaitForItsEnd();
        game.Frame();
        EXPECT_EQ(steps(), !pauses);
        if (pauses) game.Play("call PauseGameUI.OnButtonResumeClick\nwait 2 frames");
        EXPECT_EQ(steps(), 1);
    }
}

TEST_F(KillCam, TheGameMayCloseWhileTheBoneBreaks) {
    Kill(ZombiePart::Head, 8);
    game.RunUntil([] { return Time::Scale() > 0; }, "the impact", 5);
    game.Restart();
    game.GoToMap();
    ExpectTimeAndSoundAsBefore(1);
}

TEST_F(KillCam, GivingUpLeavesAllAsBefore) {
    for (int frame = 0;; ++frame) {
        SCOPED_TRACE(frame);
        ShortenFilms();
        Commit(ZombiePart::BodyUpper, 8);
        game.Hud().IGMBtnOnClick();
        if (!RunTo(frame)) {
            EXPECT_GT(frame, 10);
            return;
        }
        engine::FindFirst<PauseGameUI>(true)->Exit();
        game.Frame();
        for (int after = 0; after < 3; ++after) {
            ASSERT_FALSE(CameraSlowMotion::IsRunning());
            ExpectAllAsBefore(0);  // a battle that he has left stands still
            game.Frame();
        }
        game.GoToMap();
        ExpectTimeAndSoundAsBefore(1);
        game.Begin(11);
        Arm();
    }
}

}  // namespace
