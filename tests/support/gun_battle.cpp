#include "tests/support/gun_battle.h"

#include "debug/bot/player_auto_play.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/animation/animator.h"
#include "engine/navigation/navigation_agent.h"

namespace Orvale::test {

namespace {
constexpr double kTough = 1e6;  // health
}

void GunBattle::PlayAsPerson(const std::string& picName) {
    Equip(/*slot=*/0, picName);
    DSystem::instance()->autoPlay().SetProfile(AutoPlayProfile::Person());
    CheatManager::instance()->SetPowerRatio(1);  // the player's power, as a multiple of the recommended power
}

void GunBattle::Hold(ZombieBase& enemy, engine::Vec3 place) {
    const auto agent = enemy.Get<engine::NavigationAgent>();
    agent->Warp(place);
    agent->SetStopped(true);
    enemy.Object().LookAt({Player().Position().x, enemy.Position().y, Player().Position().z});
    enemy.Get<engine::Animator>()->SetEnabled(false);
    MakeTough(enemy);
}

void GunBattle::MakeTough(ZombieBase& enemy) {
    enemy.SetCurTotalHP(enemy.totalHP = enemy.curHeadHP = enemy.curBodyHP = kTough);
    for (const ZombieBase::Limb& limb : enemy.Limbs()) limb.SetHp(kTough);
    enemy.SetupPartHP();  // gives the pieces of the limbs their share of the new health
}

}  // namespace Orvale::test
