#include "skills/ammunition/ammo_debuffs.h"

#include <algorithm>
#include <cmath>

#include "engine/core/time.h"
#include "engine/navigation/navigation.h"
#include "engine/render/effect.h"
#include "engine/render/figure.h"
#include "game/game_hub.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "skills/frame/skill_launch.h"
#include "zombies/body/health_loss.h"
#include "zombies/gear/zombie_equipment.h"
#include "zombies/zombie_base.h"

namespace Orvale {

using namespace engine;

DESCRIBE(AmmoDebuffs)

namespace {

constexpr float DamInterval = 1 / 3.0f;  // seconds from one loss of health to the next
constexpr float FrozenInterval = 20;     // seconds before the same enemy can be frozen again
constexpr float kBurstReach = 5, kPuddleReach = 3, kStunReach = 3;  // metres
constexpr float RagdollForceWhenExplosion = 5000;  // half as hard as most skills throw dead bodies
constexpr int DmgMultiflierWhenExplosion = 2;      // times the gun's damage
constexpr int MAX_DOOM2_ON_MAP = 5;  // clouds of doom at the same time, both those of Doom2 and of Doom3
constexpr int kDamageToGear = 3;     // acid and electricity damage gear this many times as much as health

// What the three debuffs of a kind of ammunition have in common.
struct Element {
    SpecialBulletType type;
    DamageType damageType;  // gives the damage numbers their look
    const char* look;       // the look of the enemy's whole figure (docs/effects.md)
    Colour tint;            // the colour of explosions, puddles and lightning
};
// In the order of SpecialBulletType and DebuffType, which ElementOf and HasZombies rely on.
const Element kElements[] = {
    {SpecialBulletType::Incendiary, DamageType::AmmoIncendiaryDebuff, "Ablaze", Colour::Hex(0xFF7A22)},
    {SpecialBulletType::Cryo, DamageType::AmmoCryoDebuff, "Chilled", Colour::Hex(0x5CB8FF)},
    {SpecialBulletType::Corrosive, DamageType::AmmoCorrosiveDebuff, "Corroded", Colour::Hex(0xB6E84A)},
    {SpecialBulletType::Electric, DamageType::AmmoElectricDebuff, "Charged", Colour::Hex(0xFFF6A0)},
    {SpecialBulletType::Doom, DamageType::AmmoDoomDebuff, "Doomed", Colour::Hex(0x8E4FD0)},
};

// What a single debuff does, besides taking health. 0 and false mean that it does nothing of the kind.
struct Grade {
    DebuffType type;
    float spreads = 0;    // metres: neighbours within this distance are hurt, too
    float slows = 0;      // the share of his speed that the enemy loses
    float freezes = 0;    // seconds that he is frozen at first
    float stuns = 0;      // seconds from one stun to the next
    int neighbours = 0;   // how many neighbours are stunned with him
    float goesOnFor = 0;  // seconds that neighbours carry the debuff after he has exploded at his death
    // Whether the enemy explodes. Fire and doom let him explode when he dies, ice when he thaws, and acid and
    // electricity when a piece of his gear breaks.
    bool bursts = false;
    bool leavesPuddle = false;  // acid where his gear breaks, doom where he dies
};
constexpr Grade kGrades[] = {
    {.type = DebuffType::None},
    {.type = DebuffType::Burned},
    {.type = DebuffType::Ignited, .spreads = 3},
    {.type = DebuffType::Scorched, .spreads = 5, .bursts = true},
    {.type = DebuffType::Chilled, .slows = 0.9f},  // slows the most, but unlike the next two it never freezes
    {.type = DebuffType::Frozen, .slows = 0.6f, .freezes = 4},
    {.type = DebuffType::Frostbitten, .slows = 0.7f, .freezes = 6, .bursts = true},
    {.type = DebuffType::Corroded},
    {.type = DebuffType::Caustic, .spreads = 3},
    {.type = DebuffType::Melted, .spreads = 3, .bursts = true, .leavesPuddle = true},
    {.type = DebuffType::Paralyzed, .stuns = 1.9f},
    {.type = DebuffType::Shocked, .stuns = 1.425f, .neighbours = 1},
    {.type = DebuffType::Conducted, .stuns = 0.95f, .neighbours = 2, .bursts = true},
    {.type = DebuffType::Doom1},
    {.type = DebuffType::Doom2, .leavesPuddle = true},
    {.type = DebuffType::Doom3, .goesOnFor = 5, .bursts = true, .leavesPuddle = true},
};
// GradeOf uses the number of a debuff as the index.
static_assert(std::ranges::all_of(kGrades,
                                  [](const Grade& grade) { return &grade == &kGrades[Index(grade.type)]; }));

const Grade& GradeOf(DebuffType type) { return kGrades[Index(type)]; }
const Element& ElementOf(DebuffType type) {
    constexpr int kDebuffsOfElement = 3;
    return kElements[(Index(type) - Index(DebuffType::Burned)) / kDebuffsOfElement];
}

// With 0 `seconds`, the effect lasts as long as its template says.
void PlayTinted(const char* effect, Vec3 place, const Colour& tint, float size, float seconds = 0) {
    const Ref<Effect> shown = Effect::Play(effect, place);
    shown->SetTint(tint).SetSize(size);
    if (seconds > 0) shown->SetLasts(seconds);
}

// Damages a piece of gear. If it survives, its health is shown in the enemy's health bar `bar`.
void HitGear(ZombieBase& zombie, const Ref<Equipment>& gear, double damage, ShowHPType bar) {
    if (!gear) return;
    gear->BeHit(damage, zombie.Position(), /*player=*/nullptr);
    const bool hasSurvived = static_cast<bool>(gear);  // the reference is empty if the gear has broken
    if (hasSurvived) zombie.listHpShow.push_back({gear->HealthShare(), bar});
}

Targets::Zombies Neighbours(const ZombieBase& zombie, float reach) {
    Targets::Zombies near = Targets::InBall(zombie.Position(), reach);
    std::erase(near, Ref<ZombieBase>(const_cast<ZombieBase*>(&zombie)));
    return near;
}

}  // namespace

DamageType AmmoDebuffs::DamageTypeOf(SpecialBulletType element) {
    const auto entry = std::ranges::find(kElements, element, &Element::type);
    return entry == std::end(kElements) ? DamageType::Normal : entry->damageType;
}

Colour AmmoDebuffs::TintOf(SpecialBulletType element) {
    return std::ranges::find(kElements, element, &Element::type)->tint;
}

GunController& AmmoDebuffs::Gun() { return *GameHub::instance()->player->gun; }

AmmoDebuffs::Held& AmmoDebuffs::HeldBy(DebuffType type) {
    return zombies[static_cast<std::size_t>(&ElementOf(type) - kElements)];
}

bool AmmoDebuffs::HasZombies(SpecialBulletType element, const ZombieBase* zombie) {
    if (!IsInstanceValid()) return false;
    const int position = Index(element) - Index(SpecialBulletType::Incendiary);
    const Held& held = instance()->zombies.at(static_cast<std::size_t>(position));
    return zombie ? held.contains(const_cast<ZombieBase*>(zombie)) : !held.empty();
}

// ---- Begin

void AmmoDebuffs::AddZombie(ZombieBase& zombie, DebuffType type, float seconds, double rate) {
    if (type != DebuffType::None)
        Add(zombie, {.type = type, .until = Time::Now() + seconds, .seconds = seconds, .rate = rate});
}

// An enemy who already has a debuff of this element keeps its grade, and only gets the new time and damage.
// But a passive debuff changes nothing about a full one.
void AmmoDebuffs::Add(ZombieBase& zombie, const Entry& cause) {
    if (zombie.isDead()) return;
    const auto [place, isNew] = HeldBy(cause.type).try_emplace(&zombie, cause);
    Entry& entry = place->second;
    if (isNew) {
        if (const auto figure = zombie.Get<Figure>()) figure->Begin(ElementOf(cause.type).look);
        WatchGear(zombie, entry);
        // The strongest debuff of electricity also costs the enemy health when it begins.
        if (entry.type == DebuffType::Conducted)
            Hurt(zombie, std::trunc(Gun().damage * entry.rate), SpecialBulletType::Electric);
    } else if (!cause.isPassive || entry.isPassive) {
        entry.until = cause.until;
        entry.rate = cause.rate;
        entry.isPassive = cause.isPassive;
    }
    if (GradeOf(entry.type).slows > 0) Chill(zombie, entry);
}

// Slows the enemy down. A full debuff of the two higher grades freezes him first, and then lasts that much
// longer.
void AmmoDebuffs::Chill(ZombieBase& zombie, Entry& entry) {
    const Grade& grade = GradeOf(entry.type);
    const float now = Time::Now();
    const auto last = lastFrozen.find(&zombie);
    // An enemy can be frozen only once in 20 seconds.
    const bool hasRested = last == lastFrozen.end() || now >= last->second + FrozenInterval;
    if (grade.freezes > 0 && !entry.isPassive && hasRested) {
        lastFrozen[&zombie] = now;
        entry.frozenUntil = now + grade.freezes;
        entry.until += grade.freezes;
        Holds::Begin(zombie, {.kind = Hold::Freeze, .seconds = grade.freezes, .look = "Frozen"}, this);
    }
    Holds::Begin(zombie, {.kind = Hold::Slow, .seconds = entry.until - now, .strength = 1 - grade.slows},
                 this);
}

// ---- In every frame

void AmmoDebuffs::OnFrame() {
    if (GameHub::instance()->IsGameEnd()) return Clear();
    for (Held& held : zombies)
        for (auto next = held.begin(); next != held.end();) {
            auto& [enemy, entry] = *next;
            const bool goesOn = enemy && Suffer(*enemy, entry);
            next = goesOn ? std::next(next) : held.erase(next);
        }
    for (const auto& [zombie, entry] : std::exchange(spreads, {}))
        if (zombie) Add(*zombie, entry);
    StepPuddles();
    std::erase_if(lastFrozen, [](const auto& entry) { return !entry.first; });  // enemies who are gone
}

bool AmmoDebuffs::Suffer(ZombieBase& zombie, Entry& entry) {
    const Grade& grade = GradeOf(entry.type);
    const bool isDead = zombie.isDead();
    const bool thaws = entry.frozenUntil > 0 && (isDead || Time::Now() >= entry.frozenUntil);
    if (thaws) {
        entry.frozenUntil = 0;
        // The enemy explodes, and his neighbours are slowed down for as long as he was.
        if (grade.bursts) Burst(zombie, entry, entry.seconds);
    }
    if (isDead || Time::Now() >= std::max(entry.until, entry.frozenUntil)) {
        if (isDead && !entry.isPassive) AtDeath(zombie, entry);
        if (grade.slows > 0) Holds::End(zombie, *this);  // only the debuffs of ice hold enemies
        if (const auto figure = zombie.Get<Figure>()) figure->End(ElementOf(entry.type).look);
        return false;
    }
    if (entry.isPassive) return true;
    if (grade.stuns > 0) {
        entry.toStun -= Time::Delta();
        if (entry.toStun > 0) return true;
        entry.toStun = grade.stuns;
        StunAround(zombie, entry);
    } else if (entry.rate > 0) {
        entry.toTick -= Time::Delta();
        if (entry.toTick > 0) return true;
        entry.toTick = DamInterval;
        TickAround(zombie, entry);
    }
    return true;
}

void AmmoDebuffs::Hurt(ZombieBase& zombie, double damage, SpecialBulletType element) {
    constexpr float kRagdollForce = 1;  // next to nothing: a dead body just falls
    const Vec3 head = zombie.HeadPosition();
    const HealthLoss loss(zombie);  // remembers his health before the hit, for the damage number
    if (zombie.BeHitWithoutAnim(GameHub::instance()->player, damage, kRagdollForce))
        loss.Show(damage, DamageTypeOf(element), head);
}

void AmmoDebuffs::TickAround(ZombieBase& zombie, const Entry& entry) {
    const SpecialBulletType element = ElementOf(entry.type).type;
    const double damage = Gun().damage * entry.rate * DamInterval;
    Hurt(zombie, damage, element);
    if (const auto& gear = zombie.zombieEquipment; gear && element == SpecialBulletType::Corrosive) {
        HitGear(zombie, gear->hat, kDamageToGear * damage, ShowHPType::Hat);
        HitGear(zombie, gear->shield, kDamageToGear * damage, ShowHPType::Shield);
    }
    constexpr float kShownFor = 1;  // seconds that a neighbour looks as if he had the debuff
    const float reach = GradeOf(entry.type).spreads;
    if (reach <= 0) return;
    for (const auto& neighbour : Neighbours(zombie, reach)) {
        Hurt(*neighbour, damage, element);
        Spread(*neighbour, entry, kShownFor);
    }
}

// OnFrame adds the debuff when it has gone through all lists, because they must not change before.
void AmmoDebuffs::Spread(ZombieBase& to, const Entry& entry, float seconds) {
    spreads.push_back({&to,
                       {.type = entry.type,
                        .until = Time::Now() + seconds,
                        .seconds = seconds,
                        .rate = entry.rate,
                        .isPassive = true}});
}

// ---- Stuns

// Stuns the enemy. From Shocked on, lightning also jumps to the neighbours nearest to him.
void AmmoDebuffs::StunAround(ZombieBase& zombie, const Entry& entry) {
    Targets::Zombies nearest = Neighbours(zombie, kStunReach);
    std::ranges::stable_sort(nearest, {}, [&](const Ref<ZombieBase>& other) {
        return Distance(other->Position(), zombie.Position());
    });
    nearest.resize(std::min(nearest.size(), static_cast<std::size_t>(GradeOf(entry.type).neighbours)));
    const Vec3 from = Targets::AimPoint(zombie);
    Stun(zombie);
    for (const auto& neighbour : nearest) {
        const Ref<Effect> bolt = Effect::Play("Prefab/Effect/Bolt", from);
        bolt->SetTint(ElementOf(entry.type).tint).SetEnd(Targets::AimPoint(*neighbour));
        Stun(*neighbour);
    }
}

// A stun is a single reaction to electricity, which stops the enemy for a moment. It also costs him health.
void AmmoDebuffs::Stun(ZombieBase& zombie) {
    Hurt(zombie, Gun().damage, SpecialBulletType::Electric);
    if (zombie.zombieEquipment)
        HitGear(zombie, zombie.zombieEquipment->energyShield, kDamageToGear * Gun().damage,
                ShowHPType::EnergyShield);
    if (!zombie.isDead()) zombie.PlayAnimBehit(ZombiePart::None, AnimSkill::Electric);
    PlayTinted("Prefab/Effect/Sparks", Targets::AimPoint(zombie), Colour::Hex(0xFFF6A0), /*size=*/1.5f);
}

// ---- Explosions and puddles

void AmmoDebuffs::AtDeath(ZombieBase& zombie, const Entry& entry) {
    const SpecialBulletType element = ElementOf(entry.type).type;
    const Grade& grade = GradeOf(entry.type);
    if (element == SpecialBulletType::Incendiary && grade.bursts) Burst(zombie, entry, /*seconds=*/0);
    if (element != SpecialBulletType::Doom) return;  // ice, acid and electricity explode at other moments
    if (grade.leavesPuddle &&
        std::ranges::count(puddles, SpecialBulletType::Doom, &Puddle::element) < MAX_DOOM2_ON_MAP) {
        constexpr float kSeconds = 5, kEvery = 0.5f;     // seconds: of the whole cloud, and from tick to tick
        constexpr float kBelow = 2, kSearchRadius = 10;  // metres, for an enemy in the air
        Vec3 place = zombie.Position();
        if (zombie.IsOnAir())  // the cloud lies on the ground below him
            place = Navigation::Nearest(place - Vec3::Up() * kBelow, kSearchRadius).value_or(place);
        // Each tick deals the damage of a third of a second, although the ticks are half a second apart.
        puddles.push_back({.element = element,
                           .place = place,
                           .damage = Gun().damage * entry.rate * DamInterval,
                           .every = kEvery,
                           .until = Time::Now() + kSeconds,
                           .toTick = kEvery});
        PlayTinted("Prefab/Effect/Cloud", place, ElementOf(entry.type).tint, /*size=*/2, kSeconds);
    }
    if (grade.bursts) Burst(zombie, entry, grade.goesOnFor);
}

// The enemy explodes and hurts all neighbours. With `seconds` above 0, the debuff then spreads to them for so
// long.
void AmmoDebuffs::Burst(ZombieBase& zombie, const Entry& entry, float seconds) {
    const Element& element = ElementOf(entry.type);
    // Hits through a SkillLaunch never set off the skills of the gun.
    const auto strike = std::make_shared<SkillLaunch>();
    strike->player = GameHub::instance()->player;
    strike->kind = element.damageType;
    strike->damage = Gun().damage;
    for (const auto& neighbour : Neighbours(zombie, kBurstReach)) {
        strike->Hit(*neighbour, DmgMultiflierWhenExplosion,
                    {.from = zombie.Position(), .push = RagdollForceWhenExplosion});
        if (seconds > 0) Spread(*neighbour, entry, seconds);
    }
    PlayTinted("Prefab/Effect/Explosion", zombie.Position(), element.tint, /*size=*/1.4f);
}

// Two debuffs explode when gear breaks: Melted with a hat or shield, and Conducted with an energy shield.
void AmmoDebuffs::WatchGear(ZombieBase& zombie, const Entry& entry) {
    const ZombieEquipment* gear = zombie.zombieEquipment.Get();
    if (!gear) return;
    const auto watch = [&](const Ref<Equipment>& piece) {
        if (!piece) return;
        const bool isNew = watched.insert(piece).second;
        if (isNew)
            piece->OnDestroyed.Add(
                [this, wearer = ZombieHandle(&zombie), type = entry.type] { OnGearDestroyed(wearer, type); });
    };
    if (entry.type == DebuffType::Melted) {
        watch(gear->hat);
        watch(gear->shield);
    }
    if (entry.type == DebuffType::Conducted) watch(gear->energyShield);
}

void AmmoDebuffs::OnGearDestroyed(const ZombieHandle& wearer, DebuffType type) {
    const auto found = HeldBy(type).find(wearer);
    const bool stillHasDebuff = found != HeldBy(type).end() && found->second.type == type;
    if (!wearer.IsAlive() || !stillHasDebuff) return;
    const Entry entry = found->second;
    if (GradeOf(type).leavesPuddle) {
        constexpr float kSeconds = 10, kEvery = 1;  // seconds: of the whole puddle, and from tick to tick
        puddles.push_back({.element = ElementOf(type).type,
                           .place = wearer->Position(),
                           .damage = Gun().damage * entry.rate,
                           .every = kEvery,
                           .until = Time::Now() + kSeconds,
                           .toTick = 0});  // the first tick comes at once
        PlayTinted("Prefab/Effect/Cloud", wearer->Position(), ElementOf(type).tint, /*size=*/2, kSeconds);
    }
    Burst(*wearer, entry, /*seconds=*/0);
}

void AmmoDebuffs::StepPuddles() {
    std::erase_if(puddles, [](const Puddle& puddle) { return Time::Now() >= puddle.until; });
    for (Puddle& puddle : puddles) {
        puddle.toTick -= Time::Delta();
        if (puddle.toTick > 0) continue;
        puddle.toTick = puddle.every;
        for (const auto& zombie : Targets::InBall(puddle.place, kPuddleReach))
            Hurt(*zombie, puddle.damage, puddle.element);
    }
}

void AmmoDebuffs::Clear() {
    for (Held& held : zombies) {
        for (const auto& [enemy, entry] : held)
            if (const auto figure = enemy ? enemy->Get<Figure>() : nullptr)
                figure->End(ElementOf(entry.type).look);
        held.clear();
    }
    Holds::EndAllOf(*this);
    puddles.clear();
    lastFrozen.clear();
    watched.clear();
}

}  // namespace Orvale
