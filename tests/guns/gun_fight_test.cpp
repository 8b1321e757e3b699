#include <gmock/gmock.h>

#include "battle/gameplay.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/gear/config_player_armor.h"
#include "config/tables/guns/config_weapon_anim.h"
#include "effects/sound_palette.h"
#include "engine/data/date_time.h"
#include "engine/physics/collider.h"
#include "engine/render/camera.h"
#include "guns/blaster/blaster.h"
#include "guns/gun_system.h"
#include "guns/skin_attachment.h"
#include "player/armor_controller.h"
#include "player/camera_anim.h"
#include "terms/d_layer.h"
#include "tests/support/gun_battle.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/hud/overlays/battle_overlay_controllers.h"
#include "ui/screens/hud/overlays/player_behit.h"
#include "zombies/classic/state_managers.h"

namespace {

using namespace Orvale;
using engine::Vec3, test::GunBattle;

int CountHurt(const std::vector<engine::Ref<ZombieBase>>& row) {
    return static_cast<int>(
        std::ranges::count_if(row, [](const auto& enemy) { return enemy->CurTotalHP() < enemy->totalHP; }));
}

TEST(GunFight, ABulletGoesThroughAsManyAsItsGunAllows) {
    for (const auto& [skin, hurt] : {std::pair{0, 1}, {4, 2}}) {
        GunBattle game;
        game.Equip(0, "AK47", skin);
        game.Begin();
        const auto row = game.LineUp(3);
        game.Shoot();
        EXPECT_EQ(CountHurt(row), hurt);
        EXPECT_LT(row.front()->CurTotalHP(), row.front()->totalHP);
    }
}

TEST(GunFight, TheBlasterIsChargedByKillsAndByHits) {
    GunBattle game;
    for (ConfigMissionRecord* group : ConfigManager::instance()->configMission()->GetConfigByMission(3))
        group->Wave = 1,
        group->Position = group->ID % 4;  // more than a pack has at first, and all on their feet
    game.Begin();
    const auto row = game.LineUp(5);
    for (int shot = 0; shot < 3; ++shot) game.Shoot();
    EXPECT_EQ(CountHurt(row), 1);
    EXPECT_EQ(game.Gun().blasterCountKill, 1);

    for (int kill = 0; kill < 2; ++kill) {
        row[kill]->SetCurTotalHP(1);
        game.Shoot();
        EXPECT_TRUE(row[kill]->isDead());
    }
    ASSERT_TRUE(game.Gun().BlasterXdmgStatus());
    EXPECT_GT(game.Player().mainCamera->FieldOfView(), GunController::DEFAULT_CAM_FOV + 3);

    game.Shoot();
    EXPECT_EQ(CountHurt(row), 5) << "the strong bolt goes through all";
    EXPECT_EQ(game.Gun().blasterCountKill, 0);
    game.Run(3);
    EXPECT_NEAR(game.Player().mainCamera->FieldOfView(), GunController::DEFAULT_CAM_FOV, 0.1f);
    EXPECT_LT(game.Player().mainCamera->Object().LocalPosition().Length(), 0.002f)
        << "its shake is taken back";
}

TEST(GunFight, CriticalHitsDoDoubleAndComeOnceInAHundredEvenAtRateZero) {
    GunBattle game;
    game.Begin();
    GunController& gun = game.Gun();
    for (const float rate : {0.0f, 20.0f}) {
        gun.fatalPercent = rate;
        int criticals = 0;
        for (int hit = 0; hit < 10'000; ++hit) {
            DamageType type;
            const double damage = gun.GetDamage(type);
            criticals += type == DamageType::Critical;
            ASSERT_EQ(damage, gun.damage * (type == DamageType::Critical ? 2 : 1));
        }
        EXPECT_NEAR(criticals, 100 * (rate + 1), 50 + 8 * rate);
    }
}

TEST(GunFight, IceBulletsFreeze) {
    GunBattle game;
    game.Equip(0, "XM1014", 10);
    game.Begin();
    const auto enemy = game.LineUp(1).front();
    game.Gun().iceBulletPercent = 1;
    game.Shoot();
    EXPECT_TRUE(enemy->beingFrozen);
    game.Run(3);
    EXPECT_FALSE(enemy->beingFrozen);
}

TEST(GunFight, TheSightsAreLeftForAReload) {
    GunBattle game;
    game.Equip(0, "AK47");
    game.Begin();
    const int interval = game.Gun().fireRate;
    game.Hud().ADSBtnOnClick();
    game.Shoot();
    EXPECT_LT(game.Player().mainCamera->FieldOfView(), GunController::DEFAULT_CAM_FOV);
    EXPECT_GT(game.Gun().fireRate, interval);

    game.Hud().ReloadBtnOnClick();
    game.WaitUntilReady();
    EXPECT_FALSE(game.Player().isAds);
    EXPECT_FLOAT_EQ(game.Player().mainCamera->FieldOfView(), GunController::DEFAULT_CAM_FOV);
    EXPECT_EQ(game.Gun().fireRate, interval);
}

TEST(GunFight, TwoRevolversCloseInAtTheSights) {
    GunBattle game;
    game.Equip(0, "Magnum");
    game.Begin();
    const auto apart = [&] {
        return Distance(game.Gun().obFire->Position(), game.Gun().obFireL->Position());
    };
    const float atRest = apart();
    for (const float share : {0.4f, 1.0f}) {
        game.Hud().ADSBtnOnClick();
        game.Run(0.5f);
        EXPECT_NEAR(apart() / atRest, share, 0.15f);
    }
}

TEST(GunFight, ACharmSwingsAndGoesWithItsGun) {
    GunBattle game;
    game.Equip(0, "AK47", 3);
    game.Equip(1, "Blaster");
    game.Begin();
    const auto charms = engine::FindAll<SkinAttachment>();
    ASSERT_EQ(charms.size(), 1u);
    const auto shown = charms.front()->Object().Find("Shown");
    const auto widestLean = [&](float seconds) {
        float lowest = 1;
        for (float time = 0; time < seconds; time += 1.0f / 60, game.Frame())
            lowest = std::min(lowest, shown->Up().y);
        return std::acos(lowest) * engine::kDegreesPerRadian;
    };
    game.Run(4);
    EXPECT_LT(widestLean(0.5f), 5);
    game.PullTrigger(true);
    EXPECT_THAT(widestLean(1), testing::AllOf(testing::Gt(10), testing::Lt(80)));
    game.PullTrigger(false);
    const auto placeOnGun = [&] { return game.Gun().gunModelChild->ToLocal(shown->Position()); };
    const engine::Vec3 hook = placeOnGun();
    EXPECT_LT(hook.Length(), 0.2f);
    game.Hud().ADSBtnOnClick();
    game.Run(0.5f);
    EXPECT_LT(Distance(placeOnGun(), hook), 0.01f);

    game.WaitUntilReady();
    game.Hud().BtnChangeGunOnClick();
    game.Run(1);
    EXPECT_FALSE(shown->IsActive());
}

TEST(GunFight, AGunWithoutItsModelIsOneErrorAndStillFires) {
    GunBattle game;
    game.Equip(0, "AK47");
    game.Equip(1, "MP5");
    ConfigManager::instance()->configWeaponAnim()->GetConfigGunByID(10)->modelName = "Guns/AK47/Lost";
    game.ExpectError("the model of AK47");
    game.StartBattle(3);
    game.Run(1);
    const int clip = game.Bullets();
    game.PullTrigger(true);
    game.RunUntil([&] { return game.Bullets() < clip; }, "a shot", 5);
    game.PullTrigger(false);
    game.Run(0.5f);
    game.Hud().BtnChangeGunOnClick();
    game.WaitUntilReady();
    EXPECT_TRUE(game.Gun().Is(GUNID::MP5));
}

TEST(GunFight, TheIntoxicatedFireFasterWheneverTheHitComesInTheFrame) {
    GunBattle game("mission11");
    game.Equip(0, "AK47");
    game.Begin(11);
    Gameplay::instance()->specialMissionType = SpecialMissionType::INTOXICATED;
    const int interval = game.Gun().fireRate;
    game.Player().SetCurHP(game.Player().maxHP() / 2);
    game.Player().isChangeHP = false;  // the HUD comes after the enemies, the gun before them
    game.Frame();
    EXPECT_EQ(game.Gun().fireRate, interval / 2);

    game.Hud().ADSBtnOnClick();
    game.Run(0.5f);
    game.Hud().ADSBtnOnClick();
    EXPECT_EQ(game.Gun().fireRate, interval / 2) << "also after a look through the sights";
}

TEST(GunFight, PlayTimeEndsWithTheBattle) {
    GunBattle game("mission11");
    game.Begin(11);
    const int gun = game.Gun().gunID;
    game.Run(2);
    game.Player().BeHit(5000, ZombieModel::Homeless);
    GunSystem& guns = *GunSystem::instance();
    const auto played = guns.GetTimeGunPlayed(gun);
    EXPECT_GE(played, engine::TimeSpan::FromSeconds(2).ticks);

    DSystem::instance()->ResumeGame();  // he comes back to the result screen from another app
    game.Run(2);
    guns.StopTrackingTimePlay();
    EXPECT_EQ(guns.GetTimeGunPlayed(gun), played);
}

TEST(GunFight, ASpecialGunsLoopCanBeStoppedAfterAChange) {
    GunBattle game;
    game.Begin();
    const auto clip = engine::Assets::Load<engine::SoundClip>("Sound/Gun/MagnumShot");
    const auto takeUp = [&] {
        const auto palette = engine::SceneObject::Create("Sounds")->Add<SoundPalette>();
        palette->Init(2, 2, {clip}, nullptr);
        game.Gun().SetupSound(palette.Get(), &palette->Object());
        return palette;
    };
    const auto first = takeUp();
    game.Gun().Playsound("MagnumShot", {}, 1, true, 0, 1);
    const auto second = takeUp();
    game.Gun().PlaySoundDuration("MagnumShot", {}, 1, true, 0, 1, 5, 0);
    for (const auto& palette : {first, second})
        EXPECT_EQ(palette->GetPlayingLoopingClipCount("MagnumShot"), 1);
    game.Gun().StopSound("MagnumShot", 0);
    game.Frame();
    for (const auto& palette : {first, second})
        EXPECT_EQ(palette->GetPlayingLoopingClipCount("MagnumShot"), 0);
}

TEST(GunFight, ABoltSparesWhoIsHiddenBehindAWall) {
    for (const auto& [tag, hurt] : {std::pair{"Untagged", 0}, {"EnvPenetrate", 1}}) {
        GunBattle game;
        game.Begin();
        const auto row = game.LineUp(1);
        const auto wall = engine::SceneObject::Create("Wall");
        wall->SetLayer(engine::Index(DLayer::DynamicObject));
        wall->SetTag(tag);
        wall->SetPosition(game.Player().Position() + game.Player().Object().Forward() * 2);
        wall->Add<engine::BoxCollider>();
        game.Shoot();
        EXPECT_EQ(CountHurt(row), hurt) << tag;
    }
}

TEST(GunFight, ADevelopersMarkGoesByItself) {
    GunBattle game;
    game.Begin();
    Blaster::DebugPos({});
    EXPECT_TRUE(engine::FindObject("DebugPos"));
    game.Run(2.1f);
    EXPECT_FALSE(engine::FindObject("DebugPos"));
}

// ---- The player

TEST(PlayerInBattle, SeesTheBlowThatAClassicEnemyHasChosen) {
    GunBattle game("mission11");
    game.Begin(11);
    const auto enemy = game.LineUp(1).front();
    enemy->stateManager = std::make_shared<ZombieDogStateManager>();
    enemy->stateManager->attackType = AnimAttackType::DogBite;
    game.Player().BeHit(1, ZombieModel::None, enemy.Get());
    enemy->stateManager = nullptr;
    game.Frame();
    std::vector<std::string> shown;
    for (const auto& mark : GuiManager::instance()
                                ->playerBehitController->playerBehit->Object()
                                .GetAllBelow<engine::CanvasParticles>())
        if (mark->LivingCount() > 0) shown.push_back(mark->Object().Name());
    EXPECT_THAT(shown, testing::ElementsAre("DogBite"));
}

TEST(PlayerInBattle, HasTheHealthOfHisMissionAndIsSparedInTheFirstTen) {
    const struct {
        int mission;
        double health, afterHit;
    } cases[] = {{3, 1000, 880}, {10, 200, 80}, {11, 150, 30}};
    for (const auto& [mission, health, afterHit] : cases) {
        SCOPED_TRACE(mission);
        GunBattle game("mission11");
        game.Begin(mission);
        PlayerController& player = game.Player();
        EXPECT_EQ(player.curHP(), health);
        player.BeHit(120, ZombieModel::Homeless);
        EXPECT_EQ(player.curHP(), afterHit);
        player.BeHit(5000, ZombieModel::Homeless);
        EXPECT_EQ(player.curHP(), mission <= 10 ? 0.4 * health : 0);
        EXPECT_EQ(player.AlreadyDead(), mission > 10);
    }
}

TEST(PlayerInBattle, ArmourTakesItsShareUntilTheHitThatBreaksIt) {
    GunBattle game("mission11");
    DataNetworkTransfer::UserData& user = *DSystem::instance()->userData;
    user.curArmor = ConfigManager::instance()->configPlayerArmor()->records.front()->ID;
    InfoArmor& saved = user.armor[user.curArmor];
    saved.level = 1;
    saved.durability = 10;
    game.Begin(11);
    PlayerController& player = game.Player();
    const double share = player.armor->upgradeArmorInfo->percentReduce / 100.0;

    player.BeHit(10, ZombieModel::Homeless);
    EXPECT_DOUBLE_EQ(player.curHP(), 150 - 10 * (1 - share));
    EXPECT_DOUBLE_EQ(saved.durability, 10 - 10 * share);
    player.BeHit(120, ZombieModel::Homeless);
    EXPECT_DOUBLE_EQ(player.curHP(), player.oldHp - 120);
    EXPECT_EQ(saved.durability, 0);
}

TEST(PlayerInBattle, ImmortalityEndsByHitsOrByTime) {
    GunBattle game("mission11");
    game.Begin(11);
    PlayerController& player = game.Player();
    const auto isHurtByAHit = [&] {
        const double before = player.curHP();
        player.BeHit(1, ZombieModel::Homeless);
        return player.curHP() < before;
    };
    player.Immortal(10, 2);
    game.Frame();
    EXPECT_FALSE(isHurtByAHit());
    EXPECT_FALSE(isHurtByAHit());
    EXPECT_TRUE(isHurtByAHit());

    player.Immortal(1);
    game.Run(0.9f);
    EXPECT_FALSE(isHurtByAHit());
    game.Run(0.2f);
    EXPECT_TRUE(isHurtByAHit());
}

TEST(PlayerInBattle, HisViewReelsUnderEachKindOfBlowAndComesToRest) {
    GunBattle game;
    game.Begin(3);
    CameraAnim& camera = *game.Player().cameraAnim;
    using enum CameraAnim::PosCamAnim;
    for (const auto blow : {Center, Left, Right, BossCenter, BossLeft, BossRight, TrollPowAttack,
                            GrenadesExplosion, DrillHit}) {
        camera.PlayCamAnim(blow);
        game.Run(0.1f);
        EXPECT_TRUE(camera.IsPlayingAnim(std::string(engine::ToText(blow)))) << engine::ToText(blow);
        game.RunUntil([&] { return !camera.IsPlayingAnim(); }, "the view at rest", 3);
    }
}

TEST(PlayerInBattle, LooksAroundWithinTheLimitsOfHisStandPoint) {
    GunBattle game;
    game.Begin();
    PlayerController& player = game.Player();
    for (const float way : {1.0f, -1.0f}) {
        for (int frame = 0; frame < 120; ++frame, game.Frame()) player.NewUpdateCamera({40 * way, 40 * way});
        const Vec3 angles = player.Object().Angles();
        EXPECT_NEAR(engine::DeltaAngle(angles.y, way > 0 ? player.maximumX : player.minimumX), 0, 0.5f);
        EXPECT_NEAR(engine::DeltaAngle(-angles.x, way > 0 ? player.maximumY : player.minimumY), 0, 0.5f);
    }
}

}  // namespace
