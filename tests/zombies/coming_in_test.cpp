// Whoever walks in is whole soon, whatever happens to him meanwhile.
#include <gmock/gmock.h>

#include "battle/camera_slow_motion.h"
#include "config/tables/battles/config_xray_slowmotion_mission.h"
#include "config/tables/guns/config_skill_sp_ab.h"
#include "engine/render/solids.h"
#include "skills/frame/holds.h"
#include "terms/skill_type.h"
#include "tests/zombies/row_battle.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/zombie_sb_ap_eff_control.h"

namespace Orvale::test {
namespace {

struct Welcome {
    const char* name;
    void (*begin)(ZombieBase&);
};

void Lay(ZombieBase& enemy, SkillSpAbConfig config, Skill_Type type) {
    config.totalDam = 1;
    enemy.zombieSbApEffControl->InitializeSpAb(GunBattle::Player(), config, enemy.Position(), type, false);
}

template <ZombiePart part, int percent>
void Hit(ZombieBase& enemy) {
    if (enemy.GetPart(part)) Arena::Hit(enemy, part, enemy.totalHP * percent / 100);
}

const Welcome kWelcomes[] = {
    {"nothing", [](ZombieBase&) {}},
    {"shot", Hit<ZombiePart::BodyUpper, 1>},
    {"burnt",
     [](ZombieBase& enemy) { enemy.SetZombieOnFire(GunBattle::Player(), 1, ZombiePart::BodyUpper); }},
    {"frozen",
     [](ZombieBase& enemy) { Lay(enemy, DSystem::instance()->GetTotalIceSkill(), Skill_Type::Ice); }},
    {"turned to stone",
     [](ZombieBase& enemy) {
         Holds::Begin(enemy, {.kind = Hold::Slow, .seconds = 0.2f, .strength = 0.02}, GunBattle::Player());
     }},
    {"coloured", [](ZombieBase& enemy) { enemy.SetColor(engine::Colour::Hex(0xFF0000), 0.2f); }},
    {"loses his gear",
     [](ZombieBase& enemy) {
         for (const auto& thing : enemy.Object().GetAllBelow<EquipmentNew>()) thing->ForcedDropItem();
     }},
    {"loses an arm", Hit<ZombiePart::LeftArmUpper, 90>},
    {"loses a leg", Hit<ZombiePart::RightLegBelow, 90>},
    {"killed", Hit<ZombiePart::BodyUpper, 200>},
    {"killed by the head", Hit<ZombiePart::Head, 200>},
};

using Look = std::vector<engine::Ref<engine::Solids>>;

Look LookOf(const ZombieBase& enemy) { return enemy.Object().GetAllBelow<engine::Solids>(); }

// How far each of them is dissolved.
std::vector<float> Gone(const Look& look) {
    std::vector<float> all;
    for (const auto& solids : look)
        if (solids && solids->IsActive() && solids->SharedMaterial())
            all.push_back(solids->SharedMaterial()->Number("_DissolveThreshold"));
    return all;
}

class ComingIn : public RowBattle, public testing::WithParamInterface<int> {};

TEST_P(ComingIn, EndsWhole) {
    Begin(GetParam());
    for (const Welcome& welcome : kWelcomes) {
        SCOPED_TRACE(welcome.name);
        const Enemy enemy = WaitForNext();
        const int life = enemy->uuid;
        const float whole = engine::Time::Now() + 0.7f;  // by the game's time, which a kill may slow down
        game.Run(0.1f);
        const Look before = LookOf(*enemy);  // with what he is about to lose
        welcome.begin(*enemy);
        game.RunUntil([&] { return engine::Time::Now() > whole; }, "him to be whole");
        // Who has burst may be in his next life already.
        if (enemy->uuid == life && !enemy->isDespawned && !enemy->isDissolve) {
            EXPECT_THAT(Gone(LookOf(*enemy)), testing::Each(0));
            EXPECT_THAT(Gone(before), testing::Each(0));
        }
        if (enemy->uuid == life && !enemy->isDead()) enemy->DeadImmediately();
        game.RunUntil([&] { return enemy->isDespawned || enemy->uuid != life; }, "him to go", 20);
    }
}

INSTANTIATE_TEST_SUITE_P(Kinds, ComingIn, testing::ValuesIn(RowsOfKinds()),
                         testing::PrintToStringParamName());

// Time stands still in it.
TEST_F(RowBattle, WhomAKillCamShowsAsHeComesInIsWhole) {
    Begin(1);
    for (auto* row : *ConfigManager::instance()->configXraySlowmotionMission()) row->CanActiveXray = 1;
    CameraSlowMotion::instance()->LastShot100 = true;
    const Enemy enemy = WaitForNext();
    game.Run(0.1f);
    const float yaw = game.Player().PlayerRotationDefaltY;
    const engine::Vec3 ahead{0, -PlayerController::PlayerStandHeight, 8};
    enemy->Object().SetPlace(game.Player().Position() + engine::Rotation::Euler(0, yaw, 0) * ahead,
                             engine::Rotation::Euler(0, yaw + 180, 0));
    Arena::Hit(*enemy, ZombiePart::Head, enemy->totalHP * 10);
    game.RunUntil([] { return CameraSlowMotion::IsRunning() && engine::Time::Scale() == 0; }, "the kill-cam",
                  1);
    game.Frame();
    EXPECT_THAT(Gone(LookOf(*enemy)), testing::Each(0));
}

}  // namespace
}  // namespace Orvale::test
