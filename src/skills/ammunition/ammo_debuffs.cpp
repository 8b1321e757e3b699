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

constexpr float DamInterval = 1 / 3.0f, FrozenInterval = 20;
constexpr float kBurstReach = 5, RagdollForceWhenExplosion = 5000, kPuddleReach = 3, kStunReach = 3;
constexpr int DmgMultiflierWhenExplosion = 2, MAX_DOOM2_ON_MAP = 5;

struct Element {
    SpecialBulletType type;
    DamageType damageType;  // of its numbers
    const char* look;
    Colour tint;  // of its bursts and puddles
};
const Element kElements[] = {
    {SpecialBulletType::Incendiary, DamageType::AmmoIncendiaryDebuff, "Ablaze", Colour::Hex(0xFF7A22)},
    {SpecialBulletType::Cryo, DamageType::AmmoCryoDebuff, "Chilled", Colour::Hex(0x5CB8FF)},
    {SpecialBulletType::Corrosive, DamageType::AmmoCorrosiveDebuff, "Corroded", Colour::Hex(0xB6E84A)},
    {SpecialBulletType::Electric, DamageType::AmmoElectricDebuff, "Charged", Colour::Hex(0xFFF6A0)},
    {SpecialBulletType::Doom, DamageType::AmmoDoomDebuff, "Doomed", Colour::Hex(0x8E4FD0)},
};

struct Grade {
    float spreads = 0;             // metres that its ticks reach
    float slows = 0, freezes = 0;  // the share of speed that is lost; seconds, and not again for a while
    float stuns = 0;               // every so many seconds
    int neighbours = 0;            // whom a stun reaches too
    float goesOnFor = 0;  // after its burst, on those whom that has reached; -1 for as long as it was
    bool bursts = false;  // at his death, as he thaws, or as his gear breaks
    bool leavesPuddle = false;
};
constexpr Grade kGrades[] = {
    {},
    {},
    {.spreads = 3},
    {.spreads = 5, .bursts = true},
    {.slows = 0.9f},
    {.slows = 0.6f, .freezes = 4},
    {.slows = 0.7f, .freezes = 6, .goesOnFor = -1, .bursts = true},
    {},
    {.spreads = 3},
    {.spreads = 3, .bursts = true, .leavesPuddle = true},
    {.stuns = 1.9f},
    {.stuns = 1.425f, .neighbours = 1},
    {.stuns = 0.95f, .neighbours = 2, .bursts = true},
    {},
    {.leavesPuddle = true},
    {.goesOnFor = 5, .bursts = true, .leavesPuddle = true},
};

const Grade& GradeOf(DebuffType type) { return kGrades[Index(type)]; }
const Element& ElementOf(DebuffType type) { return kElements[(Index(type) - 1) / 3]; }

void PlayTinted(const char* effect, Vec3 place, const Colour& tint, float size, float seconds = 0) {
    const Ref<Effect> shown = Effect::Play(effect, place);
    shown->SetTint(tint).SetSize(size);
    if (seconds > 0) shown->SetLasts(seconds);
}

void HitGear(ZombieBase& zombie, const Ref<Equipment>& gear, double damage, ShowHPType bar) {
    if (!gear) return;
    gear->BeHit(damage, zombie.Position(), nullptr);
    if (gear) zombie.listHpShow.push_back({gear->HealthShare(), bar});
}

Targets::Zombies Neighbours(const ZombieBase& zombie, float reach) {
    Targets::Zombies near = Targets::InBall(zombie.Position(), reach);
    std::erase(near, Ref<ZombieBase>(const_cast<ZombieBase*>(&zombie)));
    return near;
}

}  // namespace

DamageType AmmoDebuffs::DamageTypeOf(SpecialBulletType element) {
    const auto known = std::ranges::find(kElements, element, &Element::type);
    return known == std::end(kElements) ? DamageType::Normal : known->damageType;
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
    const Held& held = instance()->zombies.at(static_cast<std::size_t>(Index(element) - 1));
    return zombie ? held.contains(const_cast<ZombieBase*>(zombie)) : !held.empty();
}

// ---- Begin

void AmmoDebuffs::AddZombie(ZombieBase& zombie, DebuffType type, float seconds, double rate) {
    if (type != DebuffType::None)
        Add(zombie, {.type = type, .until = Time::Now() + seconds, .seconds = seconds, .rate = rate});
}

void AmmoDebuffs::Add(ZombieBase& zombie, const Entry& cause) {
    if (zombie.isDead()) return;
    const auto [known, isNew] = HeldBy(cause.type).try_emplace(&zombie, cause);
    Entry& entry = known->second;
    if (isNew) {
        if (const auto figure = zombie.Get<Figure>()) figure->Begin(ElementOf(cause.type).look);
        WatchGear(zombie, entry);
        if (entry.type == DebuffType::Conducted)
            Hurt(zombie, std::trunc(Gun().damage * entry.rate), SpecialBulletType::Electric);
    } else if (!cause.isPassive || entry.isPassive) {
        entry.until = cause.until, entry.rate = cause.rate, entry.isPassive = cause.isPassive;
    }
    if (GradeOf(entry.type).slows > 0) Chill(zombie, entry);
}

void AmmoDebuffs::Chill(ZombieBase& zombie, Entry& entry) {
    const Grade& grade = GradeOf(entry.type);
    const float now = Time::Now();
    const auto last = lastFrozen.find(&zombie);
    if (grade.freezes > 0 && !entry.isPassive &&
        (last == lastFrozen.end() || now >= last->second + FrozenInterval)) {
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
        for (auto one = held.begin(); one != held.end();)
            one = one->first && Suffer(*one->first, one->second) ? std::next(one) : held.erase(one);
    for (const auto& [zombie, entry] : std::exchange(spreads, {}))
        if (zombie) Add(*zombie, entry);
    StepPuddles();
    std::erase_if(lastFrozen, [](const auto& one) { return !one.first; });
}

bool AmmoDebuffs::Suffer(ZombieBase& zombie, Entry& entry) {
    const Grade& grade = GradeOf(entry.type);
    const bool isDead = zombie.isDead();
    if (entry.frozenUntil > 0 && (isDead || Time::Now() >= entry.frozenUntil)) {
        entry.frozenUntil = 0;
        if (grade.bursts) Burst(zombie, entry, entry.seconds);
    }
    if (isDead || Time::Now() >= std::max(entry.until, entry.frozenUntil)) {
        if (isDead && !entry.isPassive) Die(zombie, entry);
        if (grade.slows > 0) Holds::End(zombie, *this);  // only the cold holds him
        if (const auto figure = zombie.Get<Figure>()) figure->End(ElementOf(entry.type).look);
        return false;
    }
    if (entry.isPassive) return true;
    if (grade.stuns > 0) {
        if ((entry.toStun -= Time::Delta()) > 0) return true;
        entry.toStun = grade.stuns;
        StunAround(zombie, entry);
    } else if (entry.rate > 0 && (entry.toTick -= Time::Delta()) <= 0) {
        entry.toTick = DamInterval;
        TickAround(zombie, entry);
    }
    return true;
}

void AmmoDebuffs::Hurt(ZombieBase& zombie, double damage, SpecialBulletType element) {
    const Vec3 head = zombie.HeadPosition();
    const HealthLoss loss(zombie);
    if (zombie.BeHitWithoutAnim(GameHub::instance()->player, damage, 1))
        loss.Show(damage, DamageTypeOf(element), head);
}

void AmmoDebuffs::TickAround(ZombieBase& zombie, const Entry& entry) {
    const SpecialBulletType element = ElementOf(entry.type).type;
    const double damage = Gun().damage * entry.rate * DamInterval;
    Hurt(zombie, damage, element);
    if (const auto& gear = zombie.zombieEquipment; gear && element == SpecialBulletType::Corrosive) {
        HitGear(zombie, gear->hat, 3 * damage, ShowHPType::Hat);
        HitGear(zombie, gear->shield, 3 * damage, ShowHPType::Shield);
    }
    if (const float reach = GradeOf(entry.type).spreads; reach > 0)
        for (const auto& neighbour : Neighbours(zombie, reach)) {
            Hurt(*neighbour, damage, element);
            Spread(*neighbour, entry, 1);
        }
}

void AmmoDebuffs::Spread(ZombieBase& to, const Entry& entry, float seconds) {
    spreads.push_back({&to,
                       {.type = entry.type,
                        .until = Time::Now() + seconds,
                        .seconds = seconds,
                        .rate = entry.rate,
                        .isPassive = true}});
}

// ---- Current jumps to those who stand near

void AmmoDebuffs::StunAround(ZombieBase& zombie, const Entry& entry) {
    Targets::Zombies near = Neighbours(zombie, kStunReach);
    std::ranges::stable_sort(near, {}, [&](const Ref<ZombieBase>& other) {
        return Distance(other->Position(), zombie.Position());
    });
    near.resize(std::min(near.size(), static_cast<std::size_t>(GradeOf(entry.type).neighbours)));
    const Vec3 from = Targets::AimPoint(zombie);
    Stun(zombie);
    for (const auto& neighbour : near) {
        const Ref<Effect> bolt = Effect::Play("Prefab/Effect/Bolt", from);
        bolt->SetTint(ElementOf(entry.type).tint).SetEnd(Targets::AimPoint(*neighbour));
        Stun(*neighbour);
    }
}

void AmmoDebuffs::Stun(ZombieBase& zombie) {
    Hurt(zombie, Gun().damage, SpecialBulletType::Electric);
    if (zombie.zombieEquipment)
        HitGear(zombie, zombie.zombieEquipment->energyShield, 3 * Gun().damage, ShowHPType::EnergyShield);
    if (!zombie.isDead()) zombie.PlayAnimBehit(ZombiePart::None, AnimSkill::Electric);
    PlayTinted("Prefab/Effect/Sparks", Targets::AimPoint(zombie), Colour::Hex(0xFFF6A0), 1.5f);
}

// ---- Bursts and puddles

void AmmoDebuffs::Die(ZombieBase& zombie, const Entry& entry) {
    const SpecialBulletType element = ElementOf(entry.type).type;
    const Grade& grade = GradeOf(entry.type);
    if (element == SpecialBulletType::Incendiary && grade.bursts) Burst(zombie, entry, 0);
    if (element != SpecialBulletType::Doom) return;
    if (grade.leavesPuddle &&
        std::ranges::count(puddles, SpecialBulletType::Doom, &Puddle::element) < MAX_DOOM2_ON_MAP) {
        const Vec3 place = zombie.Position();
        constexpr float kSeconds = 5, kEvery = 0.5f;
        puddles.push_back(
            {element,
             zombie.IsOnAir() ? Navigation::Nearest(place - Vec3::Up() * 2, 10).value_or(place) : place,
             Gun().damage * entry.rate * DamInterval, kEvery, Time::Now() + kSeconds, kEvery});
        PlayTinted("Prefab/Effect/Cloud", puddles.back().place, ElementOf(entry.type).tint, 2, kSeconds);
    }
    if (grade.bursts) Burst(zombie, entry, grade.goesOnFor);
}

// Twice the gun's damage all around; those whom it reaches then carry the debuff for `seconds`.
void AmmoDebuffs::Burst(ZombieBase& zombie, const Entry& entry, float seconds) {
    const Element& element = ElementOf(entry.type);
    const auto strike = std::make_shared<SkillLaunch>();
    strike->player = GameHub::instance()->player;
    strike->kind = element.damageType;
    strike->damage = Gun().damage;
    for (const auto& neighbour : Neighbours(zombie, kBurstReach)) {
        strike->Hit(*neighbour, DmgMultiflierWhenExplosion,
                    {.from = zombie.Position(), .push = RagdollForceWhenExplosion});
        if (seconds > 0) Spread(*neighbour, entry, seconds);
    }
    PlayTinted("Prefab/Effect/Explosion", zombie.Position(), element.tint, 1.4f);
}

void AmmoDebuffs::WatchGear(ZombieBase& zombie, const Entry& entry) {
    const ZombieEquipment* gear = zombie.zombieEquipment.Get();
    if (!gear) return;
    const auto watch = [&](const Ref<Equipment>& piece) {
        if (piece && watched.insert(piece).second)
            piece->OnDestroyed.Add(
                [this, wearer = ZombieHandle(&zombie), type = entry.type] { OnGearDestroyed(wearer, type); });
    };
    if (entry.type == DebuffType::Melted) watch(gear->hat), watch(gear->shield);
    if (entry.type == DebuffType::Conducted) watch(gear->energyShield);
}

void AmmoDebuffs::OnGearDestroyed(const ZombieHandle& wearer, DebuffType type) {
    const auto known = HeldBy(type).find(wearer);
    if (!wearer.IsAlive() || known == HeldBy(type).end() || known->second.type != type) return;
    const Entry entry = known->second;
    if (GradeOf(type).leavesPuddle) {
        constexpr float kSeconds = 10, kEvery = 1;
        puddles.push_back({ElementOf(type).type, wearer->Position(), Gun().damage * entry.rate, kEvery,
                           Time::Now() + kSeconds, 0});
        PlayTinted("Prefab/Effect/Cloud", wearer->Position(), ElementOf(type).tint, 2, kSeconds);
    }
    Burst(*wearer, entry, 0);
}

void AmmoDebuffs::StepPuddles() {
    std::erase_if(puddles, [](const Puddle& puddle) { return Time::Now() >= puddle.until; });
    for (Puddle& puddle : puddles) {
        if ((puddle.toTick -= Time::Delta()) > 0) continue;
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
