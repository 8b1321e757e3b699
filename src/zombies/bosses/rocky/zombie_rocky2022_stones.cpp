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

// The stones of One-Eyed Rocky: he takes them into his hand, throws them, and they burst. A boulder may split
// into small stones.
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

// ---- Stones in his hand

// Reads the numbers of the throw that begins. A throw of a single boulder needs none of them.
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

// The table gives the health in seconds, and the rate is the damage that a gun of the suggested strength does
// in a second.
double ZombieRocky2022::GetStoneHp(StoneKind kind) {
    const double healthWithoutRow = kind == StoneKind::Small ? SmallStoneHp : BigStoneHp;
    const BossActionRecord* const record = GetActionConfig(fight.lastAttack);
    return DSystem::instance()->GetBossWeapointHpRate() * (record ? record->WeakpointHp : healthWithoutRow);
}

void ZombieRocky2022::ThrowPrepareMultiStone() {
    constexpr int kUsualLook = -1;
    for (int i = 0; i < ownFight._numSmallStone; ++i) PrepareStone(StoneKind::Small, kUsualLook);
}

// `index` chooses a material for a boulder. With -1 the stone looks as in its template.
void ZombieRocky2022::PrepareStone(StoneKind kind, int index) {
    if (fight.isStunned || fight.lastAttack == kNone) return DestroyAllStones();  // the blow was broken
    ThrownRing& stones = StonesOf(kind);
    stones.hand = ownFight._throwRight ? _rHand : _lHand;
    const bool hasOwnLook = index >= 0 && index < std::ssize(_BigStoneMats);
    const bool isUnbreakable = index == 0;
    OBThrowByZombie& stone = stones.TakeMore(
        *this, GetStoneHp(kind), isUnbreakable,
        hasOwnLook ? _BigStoneMats[static_cast<std::size_t>(index)] : engine::Ref<engine::Material>());
    PrepareBurst(stone, kind);
}

// Stones are used again and again, but need their handlers only once.
void ZombieRocky2022::PrepareBurst(OBThrowByZombie& stone, StoneKind kind) {
    stone.SetDestroyFx(kind == StoneKind::Small ? _stoneSmallDestroyFx : stoneExploFx);
    if (stone.OnDestroyFxShow.HasHandlers()) return;
    stone.OnSplit.Add([this](OBThrowByZombie& boulder, int pieces) { Split(boulder, pieces); });
    stone.OnDestroyFxShow.Add(
        [this, kind](engine::SceneObject& rubble, Vec3 place) { OnBurst(rubble, place, kind); });
}

// The rubble of a boulder lies on the ground for a while, and then sinks into it. A small stone only leaves
// dust, where it bursts.
void ZombieRocky2022::OnBurst(engine::SceneObject& rubble, Vec3 place, StoneKind kind) {
    constexpr float kLies = 3, kSinks = 3;          // seconds
    constexpr float kDepth = 5, kHighestFall = 10;  // metres
    ZombiePoolManager::Instance()->Pool->GiveBackAfter(kLies + kSinks, rubble);
    if (kind == StoneKind::Small) return rubble.SetPosition(place);
    const auto ground = engine::Physics::Raycast(place, -Vec3::Up(), kHighestFall, DDefine::WallLayerMask);
    if (!ground) return;
    rubble.SetPlace(ground->point, Rotation::Look((GetTargetPosition() - ground->point).Flat()));
    engine::Tween::Move(rubble, ground->point - Vec3::Up() * kDepth, kSinks).Delay(kLies);
}

// ---- Stones in the air

// Throws all stones of this kind that are in his hand. Where they fly:
// - a boulder: at the player
// - small stones: at the player too, but scattered by up to `_randomRangeDes` metres
// - small stones in a shape: each at its own point of a square, a circle or a star around the player
void ZombieRocky2022::DoThrowStone(StoneKind kind, bool splits) {
    constexpr float kBelowEye = 0.2f, kAboveHand = 1.2f;  // metres
    const bool isSmall = kind == StoneKind::Small;
    DeactiveWeakpoint();
    if (fight.isStunned || fight.lastAttack == kNone) return DestroyAllStones();  // the blow was broken
    StonesOf(isSmall ? StoneKind::Boulder : StoneKind::Small).Crush();  // stones of the other kind break
    // The clip of a throw in a shape calls BackToIdle right before this function. So the action of the throw
    // is already the previous state.
    const Action before = _sm->prev_state();
    if (before != ActionState::ThrowStonesInShapeLeft && before != ActionState::ThrowStonesInShapeRight)
        ownFight.shape = Shape::None;
    const auto stones = StonesOf(kind).LetGo();
    // Small stones start at a hand. Stones in a shape start at the right hand, although he holds them in the
    // left one.
    const Vec3 hand = (Is(ActionState::ThrowMultiStoneLeft) ? _lHand : _rHand)->Position();
    const Vec3 target = GetTargetPosition() - Vec3::Up() * kBelowEye;
    const double hurt = GetDmgByAction(fight.lastAttack);
    std::vector<Vec3> pointsOfShape;  // empty when the stones don't fly in a shape
    for (std::size_t i = 0; i < stones.size(); ++i) {
        OBThrowByZombie& stone = *stones[i];
        const Vec3 from = isSmall ? hand : stone.Position() + Vec3::Up() * kAboveHand;
        if (i == 0) pointsOfShape = PointsOfShape(from, GetTargetPosition(), static_cast<int>(stones.size()));
        const Vec3 scatter = isSmall ? engine::Random::InsideUnitSphere() * ownFight._randomRangeDes : Vec3{};
        const Vec3 to = i < pointsOfShape.size() ? pointsOfShape[i] : target - scatter;
        const bool showsMarker = isSmall ? ownFight.fisrtSmalltone : ownFight.fisrtBigStone && splits;
        stone.damage = hurt;
        stone.ZombieThrow(targetPlayer(), from, to,
                          {.numSmallStone = splits ? ownFight._numSmallStone : 0, .showUI = showsMarker});
    }
    (isSmall ? ownFight.fisrtSmalltone : ownFight.fisrtBigStone) = false;
    constexpr float kFadeTime = 0.2f;  // seconds
    StopSound("pickupRock", kFadeTime);
    StopSound("Throwbigrock", kFadeTime);
}

// A square has only four points. If there are more stones, the others fly as if they had no shape.
std::vector<Vec3> ZombieRocky2022::PointsOfShape(Vec3 from, Vec3 around, int count) const {
    constexpr float kStarTips = 2, kStarCorners = 1, kOtherShapes = 1;  // metres from the player
    if (ownFight.shape == Shape::Star)
        return DUtil::GetStarPoints(from, around, kStarTips, kStarCorners, count);
    if (ownFight.shape == Shape::Circle) return DUtil::GetCirclePoints(from, around, kOtherShapes, count);
    if (ownFight.shape == Shape::None) return {};
    const auto corners = DUtil::GetSquareCorners(from, around, kOtherShapes);
    return {corners.begin(), corners.end()};
}

// A boulder that the player shoots down in the air bursts into small stones. They share its full health and
// its damage, fly apart, and land in a circle around the player.
void ZombieRocky2022::Split(OBThrowByZombie& boulder, int pieces) {
    constexpr float kRadius = 1, kApart = 0.5f;  // metres
    const Vec3 player = GetTargetPosition(), place = boulder.obThrow->Position();
    smallStones.hand = bigStones.hand;  // TakeLoose needs a hand, and he may not have held small stones yet
    for (const Vec3 point : DUtil::GetCirclePoints(place, player, kRadius, pieces)) {
        if (fight.isStunned) return;
        OBThrowByZombie& piece = smallStones.TakeLoose(*this, boulder.health / pieces);
        PrepareBurst(piece, StoneKind::Small);
        piece.damage = boulder.damage / pieces;
        piece.ZombieThrow(targetPlayer(), place + (point - player).Normalized() * kApart, point,
                          {.randomScale = true, .showUI = ownFight.fisrtSmalltone});
    }
    ownFight.fisrtSmalltone = false;
}

}  // namespace Orvale
