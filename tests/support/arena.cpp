#include "tests/support/arena.h"

#include "battle/gameplay.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie.h"

namespace Orvale::test {

using engine::Vec3;

Arena::Arena(const std::vector<int>& rows, const std::string& gun) : GunBattle("mission11") {
    constexpr int kMission = 11, kNever = 100'000;
    std::size_t count = 0;
    for (ConfigMissionRecord* slot : ConfigManager::instance()->configMission()->GetConfigByMission(kMission)) {
        slot->IDZombie = rows[count++ % rows.size()];
        slot->timeWaitingSpawn = kNever;
        slot->spawnImmediately = 0;
        slot->Wave = 1;
        slot->strAction.clear();
    }
    Equip(0, gun);
    Begin(kMission);
    Gameplay::instance()->totalZombie = kNever;
}

Arena::Enemy Arena::Enter(int row, float ahead, float aside, AppearanceType way) {
    const ZombieRecord& record = *ConfigManager::instance()->configZombie()->GetZombieRecord(row);
    const float yaw = Player().PlayerRotationDefaltY;
    const Vec3 place = Player().Position() + engine::Rotation::Euler(0, yaw, 0) * Vec3{aside, -PlayerController::PlayerStandHeight, ahead};
    const Enemy enemy = ZombiePoolManager::Instance()->SpawnZombieType(ZombieModel{record.zombieType}, row, place, true, 1, nullptr, 0)->Get<ZombieBase>();
    ++Gameplay::instance()->currZombieAlive;
    enemy->SetOriginalSpeed(record.zombieSpeed);
    enemy->StartAction(row, way, place, 0, yaw + 180);
    RunUntil([&] { return enemy->IsActing(); }, "the enemy's start", 5);
    Frame();
    return enemy;
}

void Arena::Hit(ZombieBase& enemy, ZombiePart part, double damage) {
    ZombiePartDetectOnHit& detector = *enemy.GetPart(part);
    const Vec3 point = detector.fastCollider->GetWorldCenter();
    AimAt(point);
    enemy.BeHit({.player = Player(), .damage = damage, .beHitPart = part, .pointHit = point, .dir = (point - Player().Position()).Normalized(), .gunDmg = true, .lastDamDealer = &Gun(), .zombiePartDetectOnHit = &detector});
}

void Arena::WaitUntilGone(ZombieBase& enemy) {
    RunUntil([&] { return enemy.isDespawned; }, "the body to go", 10);
}

}  // namespace Orvale::test
