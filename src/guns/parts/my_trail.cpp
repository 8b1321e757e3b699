#include "guns/parts/my_trail.h"

#include "battle/battle_statistics.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/render/trail.h"
#include "engine/scene/spawn_pool.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"
#include "zombies/zombie_base.h"
#include "zombies/zombie_tally.h"

namespace Orvale {

using namespace engine;

DESCRIBE(MyTrail, speed, curve, child)

void MyTrail::Init(GunController& gun, ZombiePartDetectOnHit* target, Vec3 destination, bool freezeBySkin,
                   bool isPowerBullet) {
    constexpr float kHeightOfArc = 0.08f;  // times the distance
    gunController = gun;
    part = target;
    this->freezeBySkin = freezeBySkin;
    powerFirstBullet = isPowerBullet;
    const float distance = Distance(Position(), destination);
    duration = distance / speed;
    height = kHeightOfArc * distance;
    timeMove = 0;
    currentState = TrailState::Start;
    // The random angle lets each bullet's arc lean to another side.
    SetTurn(Rotation::Look(destination - Position()) * Rotation::Euler(0, 0, Random::Range(0.0f, 360.0f)));
    child->SetLocalPosition({});
    // The bullet comes from a pool, and must not show the trail of an earlier flight.
    if (const auto trail = child->Get<Trail>()) trail->Clear();
}

void MyTrail::OnFrame() {
    constexpr float kStaysAtGoal = 0.1f;  // seconds that the bullet stays visible after its arrival
    if (IsInVain()) return FinishMove();
    if (currentState == TrailState::Start || currentState == TrailState::Move) Fly();
    if (currentState != TrailState::Stop) return;
    timeMove += Time::Delta();
    if (timeMove >= kStaysAtGoal) FinishMove();
}

bool MyTrail::IsInVain() const {
    const auto zombie = part ? part->zombieBase() : nullptr;
    return !gunController || GameHub::instance()->IsGameEnd() ||
           (zombie && zombie->GetLivingState() == ZombieLivingState::ZOMBIE_DESPAWNED);
}

void MyTrail::Fly() {
    currentState = TrailState::Move;
    timeMove += Time::Delta();
    const bool hasArrived = timeMove >= duration;
    const float step = speed * Time::Delta();
    child->SetLocalPosition({0, hasArrived ? 0 : curve.At(timeMove / duration) * height, 0});
    // Without a part to follow, the bullet flies straight on and hits nobody.
    SetPosition(part ? MoveTowards(Position(), part->Position(), step)
                     : Position() + Object().Forward() * step);
    if (!hasArrived) return;
    currentState = TrailState::Stop;
    timeMove = 0;
    if (part) Arrive();
}

// Hits the part of the enemy to which the bullet has flown. MainUIEvent, the HUD, also works out the hits of
// all guns.
void MyTrail::Arrive() {
    PlayerController& player = *gunController->playerController;
    const auto zombie = part->zombieBase();
    const bool isHead = part->part == ZombiePart::Head;
    MainUIEvent::Current()->BulletHitZombie(player, GunType::AutoAim, part.Get(), part->Position(),
                                            /*to=*/child->Position(), /*from=*/player.mainCamera->Position(),
                                            /*alreadyHit=*/nullptr, /*trailSize=*/0, /*order=*/0,
                                            freezeBySkin, /*fromGun=*/true, /*dameDealer=*/nullptr,
                                            powerFirstBullet, /*normal=*/{});
    ++*BattleStatistics::hitBulletCount;
    // The gun can belong to the player's hologram. Headshots then count for the player himself.
    if (isHead && zombie) ZombieTally::HeadShot(GameHub::instance()->player, *zombie);
}

void MyTrail::FinishMove() {
    currentState = TrailState::Finish;  // back in the pool
    GunController::spawnPool().GiveBack(Object());
}

}  // namespace Orvale
