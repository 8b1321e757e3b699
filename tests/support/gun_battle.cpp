#include "tests/support/gun_battle.h"

#include "debug/bot/player_auto_play.h"
#include "debug/cheats/cheat_manager.h"
#include "engine/animation/animator.h"
#include "engine/navigation/navigation_agent.h"

namespace Orvale::test {

void GunBattle::PlayAsPerson(const std::string& picName) {
    Equip(0, picName);
    DSystem::instance()->autoPlay().SetProfile(AutoPlayProfile::Person());
    CheatManager::instance()->SetPowerRatio(1);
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
    enemy.SetCurTotalHP(enemy.totalHP = enemy.curHeadHP = enemy.curBodyHP = 1e6);
    for (const ZombieBase::Limb& limb : enemy.Limbs()) limb.SetHp(1e6);
    enemy.SetupPartHP();
}

}  // namespace Orvale::test
