#include "skills/frame/holds.h"

#include <algorithm>
#include <cmath>

#include "battle/portals/teleport_blocker.h"
#include "core/is_one_of.h"
#include "engine/animation/animated.h"
#include "engine/core/time.h"
#include "engine/core/tween.h"
#include "engine/physics/physics.h"
#include "engine/render/figure.h"
#include "game/game_hub.h"
#include "game/helpers/d_define.h"
#include "player/player_controller.h"
#include "skills/frame/targets.h"
#include "zombies/body/ragdoll_stand_up_helper.h"
#include "zombies/classic/zombie_walking_base.h"
#include "zombies/kinds/flyers/flying_zombie.h"
#include "zombies/zombie_normal_new.h"
#include "zombies/zombie_traits.h"

namespace Orvale {

using namespace engine;

DESCRIBE(Holds)

namespace {

constexpr const char *kStun = "stun", *kIce = "ice";
constexpr float kToss = 800;  // a force

bool IsWeaker(const Hold& a, const Hold& b) {
    const bool lessIsMore = a.kind == Hold::Slow || a.kind == Hold::Weaken;
    return lessIsMore ? a.strength > b.strength : a.strength < b.strength;
}

// Fire takes the last health of some whom no hit can reach just then: they live on until one does.
bool HasDied(ZombieBase& enemy) {
    const bool isOutOfReach =
        enemy.IsOutOfReach() || enemy.isImmune() || TeleportBlocker::IsProtectedZb(enemy);
    return enemy.isDeadAlready || (enemy.isDead() && !isOutOfReach);
}

// Whom a clip lays down would lie where he has died: in the air, and as aslant as he floated there.
void LetFall(ZombieBase& dead) {
    constexpr float kGravity = 9.8f;  // metres a second, each second
    const auto clip = dead.Get<Animated>();
    if (dead.isDespawned || dead.traits->hangsHigh || !clip || !clip->IsEnabled()) return;
    const Vec3 from = dead.Position();
    const auto ground = Physics::Raycast(from + Vec3::Up() * 0.1f, -Vec3::Up(), 100, DDefine::WallLayerMask);
    if (!ground) return;
    const float seconds = std::sqrt(2 * std::max(from.y - ground->point.y, 0.1f) / kGravity);
    Tween::Move(dead.Object(), ground->point, seconds).Ease(Ease::InQuad);
    Tween::Turn(dead.Object(), Rotation::Euler(0, dead.Turn().EulerAngles().y, 0), seconds);
}

// An agent keeps its walker on the ground.
void SetWalks(ZombieBase& enemy, bool isOn) {
    if (auto* walker = dynamic_cast<ZombieNormalNew*>(&enemy)) walker->SetAgentEnable(isOn);
}

// Down where he stood before, and upright. His body follows within some frames.
void SetDown(ZombieBase& enemy) {
    auto* const walker = dynamic_cast<ZombieNormalNew*>(&enemy);
    if (!walker) return enemy.EndZeroGravityEffect();
    const Vec3 from = walker->Pelvis->Position();
    const Rotation turn = walker->Pelvis->Turn();
    enemy.EndZeroGravityEffect();
    SetWalks(enemy, true);
    RagdollStandUpHelper::Of(*walker).Follow(*walker, from, turn);
}

}  // namespace

bool Holds::Begin(ZombieBase& enemy, const Hold& hold, const Ref<Component>& owner) {
    const bool isHeldBoss = enemy.IsBoss() && hold.bossSeconds > 0;
    const bool isForAll = IsOneOf(hold.kind, {Hold::Burn, Hold::Look});
    if (enemy.isDead() || (!isForAll && !isHeldBoss && !Targets::CanHold(enemy))) return false;
    const float seconds = isHeldBoss ? hold.bossSeconds : hold.seconds;
    if (hold.kind == Hold::Fear) {
        auto* walker = dynamic_cast<ZombieWalkingBase*>(&enemy);
        if (!walker || !walker->SetFear(hold.seconds)) return false;
    }
    if (hold.kind == Hold::Toss) enemy.ThrowUp(kToss);
    instance()->entries.push_back({&enemy, hold, owner, seconds > 0 ? Time::Now() + seconds : kInfinity});
    instance()->Apply(enemy, hold.kind);
    if (const auto figure = hold.look ? enemy.Get<Figure>() : nullptr) figure->Begin(hold.look);
    return true;
}

void Holds::Keep(const std::vector<Ref<ZombieBase>>& there, const Hold& hold, const Ref<Component>& owner) {
    const auto isKept = [&](const Entry& entry) {
        return entry.owner == owner && entry.hold.kind == hold.kind;
    };
    instance()->Release([&](const Entry& entry) {
        return isKept(entry) &&
               std::ranges::find(there, entry.enemy.Get(), &Ref<ZombieBase>::Get) == there.end();
    });
    for (const auto& enemy : there)
        if (std::ranges::none_of(instance()->entries, [&](const Entry& entry) {
                return isKept(entry) && entry.enemy.Get() == enemy.Get();
            }))
            Begin(*enemy, hold, owner);
}

void Holds::End(const ZombieBase& enemy, const Component& owner) {
    if (IsInstanceValid())
        instance()->Release(
            [&](const Entry& entry) { return entry.owner == &owner && entry.enemy.Get() == &enemy; });
}

void Holds::EndAllOf(const Component& owner) {
    if (IsInstanceValid()) instance()->Release([&](const Entry& entry) { return entry.owner == &owner; });
}

bool Holds::Has(const ZombieBase& enemy, Hold::Kind kind) {
    return IsInstanceValid() && instance()->Strongest(enemy, kind);
}

void Holds::Raise(ZombieBase& enemy, float metres) {
    constexpr float kHeadroom = 2;  // metres
    if (!Physics::Raycast(enemy.Position() + Vec3::Up() * 0.5f, Vec3::Up(), kHeadroom,
                          DDefine::WallLayerMask))
        enemy.SetPosition(enemy.Position() + Vec3::Up() * metres);
}

void Holds::Drag(ZombieBase& enemy, Vec3 by) {
    enemy.SetPosition(enemy.Position() + by);
    if (const auto* walker = dynamic_cast<ZombieWalkingBase*>(&enemy); walker && walker->explorer)
        walker->explorer->SetPosition(walker->explorer->Position() + by);
}

// The newer kinds have no body that a force could move: they slide.
void Holds::Push(ZombieBase& enemy, Vec3 way, float force) {
    if (!enemy.IsA(ZombieNormalNew::DescribedType())) return enemy.PushBackV2(way, force, true);
    if (Targets::IsAffectable(&enemy) && !enemy.IsJumping() && force > 0) enemy.PushBack(way, force / 100);
}

void Holds::DrawIn(const std::vector<Ref<ZombieBase>>& enemies, Vec3 to, float speed, float near) {
    for (const auto& enemy : enemies) {
        const Vec3 way = (to - enemy->Position()).Flat();
        if (way.Length() > near && Targets::CanHold(*enemy) &&
            !Physics::Raycast(enemy->Position() + Vec3::Up() * 0.1f, way, way.Length(),
                              DDefine::WallLayerMask))
            Drag(*enemy, way.Normalized() * (speed * Time::Delta()));
    }
}

void Holds::OnFrame() {
    const bool isOver = GameHub::instance()->IsGameEnd();
    for (Entry& entry : entries)
        if (entry.hold.inRealTime && Time::Scale() > 0) entry.until -= Time::UnscaledDelta() - Time::Delta();
    Release([&](const Entry& entry) {
        return isOver || entry.until <= Time::Now() || !entry.enemy.IsAlive() || !entry.owner ||
               !entry.owner->IsActive();
    });
    for (const auto& [enemy, hold, owner, until] : entries)
        if (hold.kind == Hold::Lift) Raise(*enemy, static_cast<float>(hold.strength) * Time::Delta());
}

const Holds::Entry* Holds::Strongest(const ZombieBase& enemy, Hold::Kind kind) const {
    const Entry* strongest = nullptr;
    for (const Entry& entry : entries)
        if (entry.hold.kind == kind && entry.enemy.Get() == &enemy &&
            (!strongest || IsWeaker(strongest->hold, entry.hold)))
            strongest = &entry;
    return strongest;
}

template <class Condition>
void Holds::Release(const Condition& isOver) {
    const auto over = std::stable_partition(entries.begin(), entries.end(),
                                            [&](const Entry& entry) { return !isOver(entry); });
    const std::vector<Entry> released(over, entries.end());
    entries.erase(over, entries.end());
    for (const Entry& entry : released) LetGo(entry);
}

// Makes what the strongest hold of a kind says come true.
void Holds::Apply(ZombieBase& enemy, Hold::Kind kind) {
    const Entry& entry = *Strongest(enemy, kind);
    const auto strength = static_cast<float>(entry.hold.strength);
    switch (kind) {
        case Hold::Stun:
        case Hold::Toss:
            if (!enemy.beingFrozen) enemy.FreezeZombie(kStun, nullptr);
            break;
        case Hold::Freeze:
            if (!enemy.beingFrozen) enemy.FreezeZombie(kIce, nullptr);
            break;
        case Hold::Slow:
            enemy.ForceSlowZombie(strength, -1);
            break;
        case Hold::Burn: {
            const auto& player = enemy.LastShotPlayer ? enemy.LastShotPlayer : GameHub::instance()->player;
            enemy.SetZombieOnFire(player, entry.hold.strength, entry.until - Time::Now(), true,
                                  ZombiePart::None);
            break;
        }
        case Hold::Weaken:
            enemy.damage = fullBlows.try_emplace(&enemy, enemy.damage).first->second * strength;
            break;
        case Hold::Expose:
            enemy.SetBonusBehitDamageRate(strength);
            break;
        case Hold::Lift:
            if (enemy.isAffectZeroGravity) break;
            SetWalks(enemy, false);
            enemy.StartZeroGravityEffect();
            break;
        case Hold::Pull:
            enemy.SetMoveToPosition(entry.hold.to, strength, false);
            break;
        case Hold::Fear:  // he runs by himself
        case Hold::Look:
            break;
    }
}

// What others still do to him goes on.
void Holds::LetGo(const Entry& entry) {
    ZombieBase* const enemy = entry.enemy.Get();
    if (!enemy) return void(fullBlows.erase(entry.enemy));
    const Hold& hold = entry.hold;
    const auto isShown = [&](const Entry& other) {
        return other.enemy.Get() == enemy && other.hold.look &&
               std::string_view(other.hold.look) == hold.look;
    };
    if (const auto figure = hold.look ? enemy->Get<Figure>() : nullptr;
        figure && !std::ranges::any_of(entries, isShown))
        figure->End(hold.look);
    const bool hasDied = HasDied(*enemy);  // that ends the rest by itself
    if (Strongest(*enemy, hold.kind)) return hasDied ? void() : Apply(*enemy, hold.kind);

    switch (hold.kind) {
        case Hold::Stun:
        case Hold::Toss:
            if (!hasDied) enemy->UnfreezeZombie(kStun);
            // Only walkers were thrown off the ground. Who flies or hangs from a ceiling stays up there.
            if (!hasDied && hold.kind == Hold::Toss && !enemy->IsFlyingZb() && !enemy->traits->hangsHigh &&
                !dynamic_cast<const FlyingZombie*>(enemy))
                enemy->SetPosition(Targets::StandingPoint(enemy->Position()));
            break;
        case Hold::Freeze:
            if (!hasDied) enemy->UnfreezeZombie(kIce);
            break;
        case Hold::Slow:
            if (!hasDied) enemy->ForceUnSlowZombie();
            break;
        case Hold::Burn:
            if (!enemy->isDead()) enemy->StopOnFire();  // or it goes on until it kills him
            break;
        case Hold::Weaken:
            // Of two that end together the first has given it back.
            if (const auto full = fullBlows.extract(enemy)) enemy->damage = full.mapped();
            break;
        case Hold::Expose:
            enemy->ResetBonusBehitDamageRate();
            break;
        case Hold::Lift:
            enemy->FloatingInAir(false);
            if (hasDied) {
                LetFall(*enemy);
                break;
            }
            SetDown(*enemy);
            break;
        case Hold::Pull:
            enemy->StopMovePosition();
            break;
        case Hold::Fear:
        case Hold::Look:
            break;
    }
    for (const Hold::Kind other : {Hold::Stun, Hold::Toss, Hold::Freeze, Hold::Lift})
        if (!hasDied && Strongest(*enemy, other)) Apply(*enemy, other);
}

}  // namespace Orvale
