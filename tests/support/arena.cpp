#include "tests/support/arena.h"

#include "battle/gameplay.h"
#include "config/tables/battles/config_mission.h"
#include "config/tables/enemies/config_zombie.h"

namespace Orvale::test {

using engine::Vec3;

Arena::Arena(const std::vector<int>& rows, const std::string& gun, const std::function<void()>& beforeBattle)
    : GunBattle("mission11") {
    constexpr int kMission = 11;
    constexpr int kNever = 100'000;  // no battle lasts so many seconds, or has so many kills
    std::size_t count = 0;
    for (ConfigMissionRecord* slot :
         ConfigManager::instance()->configMission()->GetConfigByMission(kMission)) {
        slot->IDZombie = rows[count % rows.size()];
        ++count;
        slot->timeWaitingSpawn = kNever;
        slot->spawnImmediately = 0;
        slot->Wave = 1;
        // All enemies wait at spawn point 0. Gameplay::currZombieActive already counts the next enemy of each
        // spawn point, so with a single point it is wrong by only one.
        slot->Position = 0;
        slot->strAction.clear();  // no route or other instruction
    }
    Equip(/*slot=*/0, gun);
    if (beforeBattle) beforeBattle();
    Begin(kMission);
    Gameplay::instance()->totalZombie = kNever;  // so the battle is never won
}

Arena::Enemy Arena::Take(int row) {
    const ZombieModel kind{ConfigManager::instance()->configZombie()->GetZombieRecord(row)->zombieType};
    // `biasHealth` is a factor for the health in his row, and `egg` is ignored.
    return ZombiePoolManager::Instance()
        ->SpawnZombieType(kind, row, Gameplay::ZOMBIE_HIDDEN_PLACE, /*needInit=*/true, /*biasHealth=*/1,
                          /*egg=*/nullptr, /*wave=*/0)
        ->Get<ZombieBase>();
}

void Arena::Start(ZombieBase& enemy, float ahead, float aside, AppearanceType appearance) {
    // The direction in which the player began the battle, in degrees.
    const float yaw = Player().PlayerRotationDefaltY;
    const Vec3 place = Player().Position() + engine::Rotation::Euler(0, yaw, 0) *
                                                 Vec3{aside, -PlayerController::PlayerStandHeight, ahead};
    enemy.SetOriginalSpeed(enemy.zombieConfig->zombieSpeed);
    // The enemy belongs to spawn point 0 and faces the player.
    enemy.StartAction(enemy.zombieID, appearance, place, /*index=*/0, yaw + 180);
    RunUntil([&] { return enemy.IsActing(); }, "the enemy's start", 5);
    Frame();
}

Arena::Enemy Arena::Enter(int row, float ahead, float aside, AppearanceType appearance) {
    const Enemy enemy = Take(row);
    Start(*enemy, ahead, aside, appearance);
    return enemy;
}

Arena::Enemy Arena::Stand(float ahead, float aside) {
    const Enemy enemy = Enter(1, ahead, aside);
    Hold(*enemy, enemy->Position());
    Frame();
    return enemy;
}

void Arena::EnterAgain(ZombieBase& enemy, int row, float ahead) {
    constexpr std::size_t kMostInPool = 100;
    std::vector<Enemy> others;
    for (Enemy next = Take(row); next != &enemy; next = Take(row)) {
        others.push_back(next);
        if (others.size() > kMostInPool) throw engine::Error("the pool does not hand that enemy out again");
    }
    for (const Enemy& other : others) ZombiePoolManager::Instance()->DeSpawnZombie(other->Object());
    Start(enemy, ahead, /*aside=*/0, AppearanceType::Normal);
}

void Arena::Hit(ZombieBase& enemy, ZombiePart part, double damage) {
    ZombiePartDetectOnHit& detector = *enemy.GetPart(part);
    const Vec3 point = detector.fastCollider->GetWorldCenter();
    AimAt(point);
    enemy.BeHit({.player = Player(),
                 .damage = damage,
                 .beHitPart = part,
                 .pointHit = point,
                 .dir = (point - Player().Position()).Normalized(),
                 .gunDmg = true,
                 .lastDamDealer = &Gun(),
                 .zombiePartDetectOnHit = &detector});
}

void Arena::WaitUntilGone(ZombieBase& enemy) {
    RunUntil([&] { return enemy.isDespawned; }, "the body to go", 10);
}

}  // namespace Orvale::test
