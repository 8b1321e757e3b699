#include <algorithm>

#include "core/util/geometry.h"
#include "engine/core/random.h"
#include "engine/core/timer.h"
#include "engine/physics/physics.h"
#include "engine/render/material.h"
#include "engine/scene/spawn_pool.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "zombies/bosses/rocky/zombie_rocky2022.h"
#include "zombies/pool/zombie_pool_manager.h"

// What the second Rocky throws.
namespace Orvale {

using engine::Rotation, engine::Vec3;

void ZombieRocky2022::SetupStone() {
    bigStones.SetThing(ThrownIn(ActionState::ThrowStone, _baseBigStone));
    smallStones.SetThing(ThrownIn(ActionState::ThrowMultiStoneRight, _baseSmallStone));
    DestroyAllStones();
    if (const BossActionRecord* const volley = GetActionConfig(ActionState::ThrowMultiStoneRight))
        smallStones.count = ownFight._numSmallStone = volley->Quantity;
}

void ZombieRocky2022::DestroyAllStones() {
    bigStones.HideAll();
    smallStones.HideAll();
}

void ZombieRocky2022::CancelThrowStones() {
    bigStones.Crush();
    smallStones.Crush();
}

void ZombieRocky2022::SetSlowMotion(float speed) {
    ZombieBossBase::SetSlowMotion(speed);
    bigStones.SlowMotion(speed);
    smallStones.SlowMotion(speed);
}

void ZombieRocky2022::ResumeSlowMotion() {
    ZombieBossBase::ResumeSlowMotion();
    bigStones.SlowMotion(1);
    smallStones.SlowMotion(1);
}

// ---- In his hand

void ZombieRocky2022::BeginThrow(const Blow& blow) {
    ownFight._manualImmune = false;
    ownFight._throwRight = blow.isRight;
    const BossActionRecord* const record = GetActionConfig(blow.action);
    if (!record || blow.action == ActionState::ThrowStone) return;
    ownFight._numSmallStone = record->Quantity;
    ownFight._randomRangeDes = record->StoneRandomRange;
    if (blow.action == ActionState::ThrowStonesInShapeLeft ||
        blow.action == ActionState::ThrowStonesInShapeRight)
        ownFight.shape = Shape{record->StoneIndex};
}

double ZombieRocky2022::GetStoneHp(bool isSmall) {
    const BossActionRecord* const record = GetActionConfig(fight.lastAttack);
    return DSystem::instance()->GetBossWeapointHpRate() * (record    ? record->WeakpointHp
                                                           : isSmall ? SmallStoneHp
                                                                     : BigStoneHp);
}

void ZombieRocky2022::ThrowPrepareMultiStone() {
    for (int i = 0; i < ownFight._numSmallStone; ++i) PrepareStone(true, -1);
}

// One of index 0 can't be broken.
void ZombieRocky2022::PrepareStone(bool isSmall, int index) {
    if (fight.isStunned || fight.lastAttack == kNone) return DestroyAllStones();
    ThrownRing& stones = isSmall ? smallStones : bigStones;
    stones.hand = ownFight._throwRight ? _rHand : _lHand;
    const bool hasOwnLook = index >= 0 && index < std::ssize(_BigStoneMats);
    OBThrowByZombie& stone = stones.TakeMore(
        *this, GetStoneHp(isSmall), index == 0,
        hasOwnLook ? _BigStoneMats[static_cast<std::size_t>(index)] : engine::Ref<engine::Material>());
    PrepareBurst(stone, isSmall);
}

void ZombieRocky2022::PrepareBurst(OBThrowByZombie& stone, bool isSmall) {
    stone.SetDestroyFx(isSmall ? _stoneSmallDestroyFx : stoneExploFx);
    if (stone.OnDestroyFxShow.HasHandlers()) return;
    stone.OnSplit.Add([this](OBThrowByZombie& boulder, int pieces) { Split(boulder, pieces); });
    stone.OnDestroyFxShow.Add(
        [this, isSmall](engine::SceneObject& rubble, Vec3 place) { OnBurst(rubble, place, isSmall); });
}

// The rubble of a boulder lies on the ground for a while, and sinks into it.
void ZombieRocky2022::OnBurst(engine::SceneObject& rubble, Vec3 place, bool isSmall) {
    constexpr float kLies = 3, kSinks = 3;  // seconds
    constexpr float kDeep = 5;              // metres
    ZombiePoolManager::Instance()->Pool->GiveBackAfter(kLies + kSinks, rubble);
    if (isSmall) return rubble.SetPosition(place);
    const auto ground = engine::Physics::Raycast(place, -Vec3::Up(), 10, DDefine::WallLayerMask);
    if (!ground) return;
    rubble.SetPlace(ground->point, Rotation::Look((GetTargetPosition() - ground->point).Flat()));
    engine::Tween::Move(rubble, ground->point - Vec3::Up() * kDeep, kSinks).Delay(kLies);
}

// ---- At the player

void ZombieRocky2022::DoThrowStone(bool isSmall, bool splits) {
    constexpr float kBelowEye = 0.2f, kAboveHand = 1.2f;  // metres
    DeactiveWeakpoint();
    if (fight.isStunned || fight.lastAttack == kNone) return DestroyAllStones();  // the blow was broken
    (isSmall ? bigStones : smallStones).Crush();
    const Action before = _sm->prev_state();  // a clip that throws a shape goes back to idle just before
    if (before != ActionState::ThrowStonesInShapeLeft && before != ActionState::ThrowStonesInShapeRight)
        ownFight.shape = Shape::None;
    const auto stones = (isSmall ? smallStones : bigStones).LetGo();
    const Vec3 hand = (Is(ActionState::ThrowMultiStoneLeft) ? _lHand : _rHand)->Position();
    const Vec3 target = GetTargetPosition() - Vec3::Up() * kBelowEye;
    const double hurt = GetDmgByAction(fight.lastAttack);
    std::vector<Vec3> points;
    for (std::size_t i = 0; i < stones.size(); ++i) {
        OBThrowByZombie& stone = *stones[i];
        const Vec3 from = isSmall ? hand : stone.Position() + Vec3::Up() * kAboveHand;
        if (i == 0) points = PointsOfShape(from, GetTargetPosition(), static_cast<int>(stones.size()));
        const Vec3 scatter = isSmall ? engine::Random::InsideUnitSphere() * ownFight._randomRangeDes : Vec3{};
        stone.damage = hurt;
        stone.ZombieThrow(targetPlayer(), from, i < points.size() ? points[i] : target - scatter,
                          {.numSmallStone = splits ? ownFight._numSmallStone : 0,
                           .showUI = isSmall ? ownFight.fisrtSmalltone : ownFight.fisrtBigStone && splits});
    }
    (isSmall ? ownFight.fisrtSmalltone : ownFight.fisrtBigStone) = false;
    StopSound("pickupRock", 0.2f);
    StopSound("Throwbigrock", 0.2f);
}

std::vector<Vec3> ZombieRocky2022::PointsOfShape(Vec3 from, Vec3 around, int count) const {
    if (ownFight.shape == Shape::Star) return DUtil::GetStarPoints(from, around, 2, 1, count);
    if (ownFight.shape == Shape::Circle) return DUtil::GetCirclePoints(from, around, 1, count);
    if (ownFight.shape == Shape::None) return {};
    const auto corners = DUtil::GetSquareCorners(from, around, 1);
    return {corners.begin(), corners.end()};
}

// A boulder that is shot down bursts into small stones, which share what is left of it.
void ZombieRocky2022::Split(OBThrowByZombie& boulder, int pieces) {
    const Vec3 player = GetTargetPosition(), place = boulder.obThrow->Position();
    smallStones.hand = bigStones.hand;  // he may never have held a small one
    for (const Vec3 point : DUtil::GetCirclePoints(place, player, 1, pieces)) {
        if (fight.isStunned) return;
        OBThrowByZombie& piece = smallStones.TakeLoose(*this, boulder.health / pieces);
        PrepareBurst(piece, true);
        piece.damage = boulder.damage / pieces;
        piece.ZombieThrow(targetPlayer(), place + (point - player).Normalized() * 0.5f, point,
                          {.randomScale = true, .showUI = ownFight.fisrtSmalltone});
    }
    ownFight.fisrtSmalltone = false;
}

}  // namespace Orvale
