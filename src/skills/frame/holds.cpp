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

constexpr const char *kStun = "stun", *kIce = "ice";  // the reasons that FreezeZombie takes
constexpr float kToss = 800;  // ThrowUp ignores this force: all enemies jump up with the same speed

bool IsWeaker(const Hold& a, const Hold& b) {
    const bool lessIsMore = a.kind == Hold::Slow || a.kind == Hold::Weaken;
    return lessIsMore ? a.strength > b.strength : a.strength < b.strength;
}

// Fire can take the last health of an enemy whom no hit can reach at the moment, for example because a portal
// protects him. Such an enemy has no health left, so isDead() is true, but he still fights. He dies at the
// next hit that reaches him. isDeadAlready is true once his death has been counted.
bool HasDied(ZombieBase& enemy) {
    const bool isOutOfReach =
        enemy.IsOutOfReach() || enemy.isImmune() || TeleportBlocker::IsProtectedZb(enemy);
    return enemy.isDeadAlready || (enemy.isDead() && !isOutOfReach);
}

// An enemy who dies while he floats would stay in the air, and tilted, if a clip shows his death. So he is
// moved to the ground and upright. A ragdoll needs no help: without an enabled clip, the body falls by
// itself.
void LetFall(ZombieBase& dead) {
    constexpr float kGravity = 9.8f;                    // metres a second, each second
    constexpr float kAboveFeet = 0.1f, kDeepest = 100;  // metres
    constexpr float kShortestFall = 0.1f;               // metres
    const auto clip = dead.Get<Animated>();
    if (dead.isDespawned || dead.traits->hangsHigh || !clip || !clip->IsEnabled()) return;
    const Vec3 from = dead.Position();
    const auto ground =
        Physics::Raycast(from + Vec3::Up() * kAboveFeet, -Vec3::Up(), kDeepest, DDefine::WallLayerMask);
    if (!ground) return;
    const float seconds = std::sqrt(2 * std::max(from.y - ground->point.y, kShortestFall) / kGravity);
    Tween::Move(dead.Object(), ground->point, seconds).Ease(Ease::InQuad);
    Tween::Turn(dead.Object(), Rotation::Euler(0, dead.Turn().EulerAngles().y, 0), seconds);
}

// Switches the navigation agent of an enemy on or off. An agent would keep him on the ground while he is
// lifted.
void SwitchAgent(ZombieBase& enemy, bool isOn) {
    if (auto* walker = dynamic_cast<ZombieNormalNew*>(&enemy)) walker->SetAgentEnable(isOn);
}

// Puts a lifted enemy back to where he stood before, upright. For the newer kinds, only the object jumps
// there. The body follows smoothly.
void SetDown(ZombieBase& enemy) {
    auto* const walker = dynamic_cast<ZombieNormalNew*>(&enemy);
    if (!walker) return enemy.EndZeroGravityEffect();
    const Vec3 from = walker->Pelvis->Position();
    const Rotation turn = walker->Pelvis->Turn();
    enemy.EndZeroGravityEffect();
    SwitchAgent(enemy, /*isOn=*/true);
    RagdollStandUpHelper::Of(*walker).Follow(*walker, from, turn);
}

}  // namespace

bool Holds::Begin(ZombieBase& enemy, const Hold& hold, const Ref<Component>& owner) {
    const bool isHeldBoss = enemy.IsBoss() && hold.bossSeconds > 0;
    const bool isForAll = IsOneOf(hold.kind, {Hold::Burn, Hold::Look});  // also for immune enemies and bosses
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
    for (const auto& enemy : there) {
        const bool isHeldAlready = std::ranges::any_of(instance()->entries, [&](const Entry& entry) {
            return isKept(entry) && entry.enemy.Get() == enemy.Get();
        });
        if (!isHeldAlready) Begin(*enemy, hold, owner);
    }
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
    constexpr float kAboveFeet = 0.5f, kHeadroom = 2;  // metres
    const auto ceiling = Physics::Raycast(enemy.Position() + Vec3::Up() * kAboveFeet, Vec3::Up(), kHeadroom,
                                          DDefine::WallLayerMask);
    if (!ceiling) enemy.SetPosition(enemy.Position() + Vec3::Up() * metres);
}

// The body of a classic walker follows his explorer, an unseen walker on the ground. So the explorer has to
// be moved, too.
void Holds::Drag(ZombieBase& enemy, Vec3 by) {
    enemy.SetPosition(enemy.Position() + by);
    if (const auto* walker = dynamic_cast<ZombieWalkingBase*>(&enemy); walker && walker->explorer)
        walker->explorer->SetPosition(walker->explorer->Position() + by);
}

// The classic enemies are moved by physics, with a force. The newer kinds have no body that a force could
// move. They slide over the ground, by the distance that fits the force.
void Holds::Push(ZombieBase& enemy, Vec3 direction, float force) {
    constexpr float kForceOfMetre = 100;
    if (!enemy.IsA(ZombieNormalNew::DescribedType()))
        return enemy.PushBackV2(direction, force, /*isOnPlane=*/true);
    if (Targets::IsAffectable(&enemy) && !enemy.IsJumping() && force > 0)
        enemy.PushBack(direction, force / kForceOfMetre);
}

void Holds::DrawIn(const std::vector<Ref<ZombieBase>>& enemies, Vec3 to, float speed, float near) {
    constexpr float kAboveFeet = 0.1f;  // metres
    for (const auto& enemy : enemies) {
        const Vec3 way = (to - enemy->Position()).Flat();
        if (way.Length() <= near || !Targets::CanHold(*enemy)) continue;
        const auto wall = Physics::Raycast(enemy->Position() + Vec3::Up() * kAboveFeet, way, way.Length(),
                                           DDefine::WallLayerMask);
        if (!wall) Drag(*enemy, way.Normalized() * (speed * Time::Delta()));
    }
}

void Holds::OnFrame() {
    const bool isBattleOver = GameHub::instance()->IsGameEnd();
    // `until` is a game time. In slow motion, the game time falls behind the real time, so a hold in
    // real time has to end earlier by the difference. In a pause, the scale is 0.
    for (Entry& entry : entries)
        if (entry.hold.inRealTime && Time::Scale() > 0) entry.until -= Time::UnscaledDelta() - Time::Delta();
    Release([&](const Entry& entry) {
        const bool hasOwner = entry.owner && entry.owner->IsActive();
        return isBattleOver || entry.until <= Time::Now() || !entry.enemy.IsAlive() || !hasOwner;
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

// Ends all holds that meet the condition. They leave the list before LetGo is called, which looks for holds
// that go on.
template <class Condition>
void Holds::Release(const Condition& isOver) {
    const auto over = std::stable_partition(entries.begin(), entries.end(),
                                            [&](const Entry& entry) { return !isOver(entry); });
    const std::vector<Entry> released(over, entries.end());
    entries.erase(over, entries.end());
    for (const Entry& entry : released) LetGo(entry);
}

// Gives the enemy the state that the strongest hold of this kind asks for.
void Holds::Apply(ZombieBase& enemy, Hold::Kind kind) {
    constexpr float kWithoutEnd = -1;  // tells ForceSlowZombie to go on until LetGo ends the slowing
    const Entry& entry = *Strongest(enemy, kind);
    const auto strength = static_cast<float>(entry.hold.strength);
    switch (kind) {
        case Hold::Stun:
        case Hold::Toss:
            // With null, the usual effect of a stun appears.
            if (!enemy.beingFrozen) enemy.FreezeZombie(kStun, /*stunEffect=*/nullptr);
            break;
        case Hold::Freeze:
            if (!enemy.beingFrozen) enemy.FreezeZombie(kIce, /*stunEffect=*/nullptr);
            break;
        case Hold::Slow:
            enemy.ForceSlowZombie(strength, kWithoutEnd);
            break;
        case Hold::Burn: {
            const auto& player = enemy.LastShotPlayer ? enemy.LastShotPlayer : GameHub::instance()->player;
            enemy.SetZombieOnFire(player, entry.hold.strength, entry.until - Time::Now(),
                                  /*useDefaultEffect=*/true, ZombiePart::None);
            break;
        }
        case Hold::Weaken: {
            // If the enemy is weakened already, `enemy.damage` is too low, but `fullBlows` has his usual one.
            const double usualDamage = fullBlows.try_emplace(&enemy, enemy.damage).first->second;
            enemy.damage = usualDamage * strength;
            break;
        }
        case Hold::Expose:
            enemy.SetBonusBehitDamageRate(strength);
            break;
        case Hold::Lift:
            if (enemy.isAffectZeroGravity) break;  // the enemy floats already
            SwitchAgent(enemy, /*isOn=*/false);
            enemy.StartZeroGravityEffect();
            break;
        case Hold::Pull:
            // Other enemies who stand in the way don't stop the pulled one.
            enemy.SetMoveToPosition(entry.hold.to, strength, /*useCollision=*/false);
            break;
        case Hold::Fear:  // Begin has told the enemy to run, and how long
        case Hold::Look:
            break;
    }
}

// Undoes a hold that has ended. If another hold of the same kind goes on, that one takes effect instead.
void Holds::LetGo(const Entry& entry) {
    ZombieBase* const enemy = entry.enemy.Get();
    if (!enemy) {  // the enemy's body has gone back to its pool already
        fullBlows.erase(entry.enemy);
        return;
    }
    const Hold& hold = entry.hold;
    // Several holds can have the same look. It stays until the last of them ends.
    const auto isShown = [&](const Entry& other) {
        return other.enemy.Get() == enemy && other.hold.look &&
               std::string_view(other.hold.look) == hold.look;
    };
    if (const auto figure = hold.look ? enemy->Get<Figure>() : nullptr;
        figure && !std::ranges::any_of(entries, isShown))
        figure->End(hold.look);
    const bool hasDied = HasDied(*enemy);  // a death ends most states by itself
    if (Strongest(*enemy, hold.kind)) {
        if (!hasDied) Apply(*enemy, hold.kind);
        return;
    }

    switch (hold.kind) {
        case Hold::Stun:
        case Hold::Toss:
            if (!hasDied) enemy->UnfreezeZombie(kStun);
            // A walker may have landed at a place where he can't stand. An enemy who flies or hangs from a
            // ceiling was never on the ground, so he stays where he is.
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
            // The fire of an enemy without health goes on until it kills him: see HasDied.
            if (!enemy->isDead()) enemy->StopOnFire();
            break;
        case Hold::Weaken:
            // If two Weaken holds end at the same time, LetGo for the first one has already taken the enemy
            // out of `fullBlows`.
            if (const auto full = fullBlows.extract(enemy)) enemy->damage = full.mapped();
            break;
        case Hold::Expose:
            enemy->ResetBonusBehitDamageRate();
            break;
        case Hold::Lift:
            enemy->FloatingInAir(/*isFloating=*/false);  // ends the tweens that move him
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
    // These kinds all stop the enemy by the same means. The end of one has set him free, so the others are
    // applied again.
    for (const Hold::Kind other : {Hold::Stun, Hold::Toss, Hold::Freeze, Hold::Lift})
        if (!hasDied && Strongest(*enemy, other)) Apply(*enemy, other);
}

}  // namespace Orvale
