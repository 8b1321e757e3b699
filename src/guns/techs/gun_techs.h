#pragma once

#include <array>
#include <map>
#include <string>

#include "engine/scene/component.h"

namespace Orvale {

class GunController;
class PlayerController;
class ZombieBase;

// REDUCE_BOSS_HEALTH_WHEN_KILL_ZOMBIE strikes a boss by lightning from time to time. No kill is needed. The
// types from 5 to 8 have no effect yet.
DESCRIBED_ENUM(TechEffectType, int, NONE = -1, BOOST_DAMAGE = 0, BOOST_DAMAGE_ON_HAT = 1,
               BOOST_DAMAGE_ON_SHIELD = 2, BOOST_DAMAGE_HEAD_SHOT = 3, BOOST_FIRERATE_AFTER_KILL_ZOMBIE = 4,
               BOOST_FIRERATE_ON_LOW_HEALTH_ZOMBIE = 5, BOOST_DAMAGE_AFTER_KILL_ZOMBIE = 6,
               BOOST_DAMAGE_ON_FULL_HEALTH_ZOMBIE = 7, REDUCE_ZOMBIE_HEALTH_ZOMBIE_WHEN_APPEAR = 8,
               REDUCE_BOSS_HEALTH_WHEN_KILL_ZOMBIE = 9, FREEZE_ZOMBIE_AND_REDUCE_HEALTH_PER_SECOND = 10,
               ELECTROCUTE_ZOMBIE_RANDOM_PER_SECOND = 11)

// The colours of tech names by rarity. The first one is for rarity 1.
inline constexpr std::array kTechColours{"#999999", "#86B286", "#6699CC", "#903AE6", "#FFAA00"};

// A tech module: an addition that makes a gun better. What its parameters mean depends on the type.
//
// A module that boosts the damage has only `firstParam`, which is the boost in per cent.
//
// Three types strike by themselves, in `firstParam` per cent of all seconds:
// - Ice (type 10) strikes `secondParam` enemies. Each loses `thirdParam` per cent of his remaining health.
// - Lightning (type 11) does the same, but with `thirdParam` per cent of his full health.
// - The lightning of type 9 takes `secondParam` per cent of a boss's remaining health.
struct TechEffectData {
    TechEffectType effectType = TechEffectType::NONE;
    bool isActive = false;  // only for type 4: the gun fires faster at present
    float firstParam = 0, secondParam = 0, thirdParam = 0;
    int techid = 0, techrare = 0, techlevel = 0;
    std::string techName = {};

    void Add(const TechEffectData& other);  // only the four plain boosts of damage stack
};

// The tech modules of a gun. Some of them strike enemies by themselves: once a second, a random number
// decides whether they do. Players can't get any modules at present, so `techEffects` is always empty.
class GunTechs : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static const TechEffectData* Find(const GunController& gun, TechEffectType type);
    static double Boost(const GunController& gun, TechEffectType type);  // per cent; 0 without such a module

    // The gun fires faster by `firerate` per cent, for `time` seconds. Nothing calls this
    // function at present.
    void HandleTechEffectBeHit(float firerate, float time);

    std::map<TechEffectType, TechEffectData> techEffects;

private:
    void OnFrame() override;
    engine::Routine<> FireFaster(float firerate, float time);
    // These three are called once a second. A random number decides whether the module strikes.
    void CheckTechFreezeZombies(const TechEffectData& tech);
    void CheckTechElectricZombies(const TechEffectData& tech);
    void CheckTechElectricBosses(const TechEffectData& tech, ZombieBase& boss);
    void StrikeByLightning(ZombieBase& zombie, double damage, engine::Vec3 seenAt);
    static void Notify(const TechEffectData& tech, float value);
    PlayerController& Player() const;

    float timechecktecheffect = 0;  // when modules may strike next
    engine::RoutineHandle fireRateBoost;
};

}  // namespace Orvale
