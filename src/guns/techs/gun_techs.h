#pragma once

#include <array>
#include <map>
#include <string>

#include "engine/scene/component.h"

namespace Orvale {

class GunController;
class PlayerController;
class ZombieBase;

DESCRIBED_ENUM(TechEffectType, int, NONE = -1, BOOST_DAMAGE = 0, BOOST_DAMAGE_ON_HAT = 1,
               BOOST_DAMAGE_ON_SHIELD = 2, BOOST_DAMAGE_HEAD_SHOT = 3, BOOST_FIRERATE_AFTER_KILL_ZOMBIE = 4,
               BOOST_FIRERATE_ON_LOW_HEALTH_ZOMBIE = 5, BOOST_DAMAGE_AFTER_KILL_ZOMBIE = 6,
               BOOST_DAMAGE_ON_FULL_HEALTH_ZOMBIE = 7, REDUCE_ZOMBIE_HEALTH_ZOMBIE_WHEN_APPEAR = 8,
               REDUCE_BOSS_HEALTH_WHEN_KILL_ZOMBIE = 9, FREEZE_ZOMBIE_AND_REDUCE_HEALTH_PER_SECOND = 10,
               ELECTROCUTE_ZOMBIE_RANDOM_PER_SECOND = 11)

// By rarity, from 1.
inline constexpr std::array kTechColours{"#999999", "#86B286", "#6699CC", "#903AE6", "#FFAA00"};

struct TechEffectData {
    TechEffectType effectType = TechEffectType::NONE;
    bool isActive = false;
    float firstParam = 0, secondParam = 0, thirdParam = 0;
    int techid = 0, techrare = 0, techlevel = 0;
    std::string techName = {};

    void Add(const TechEffectData& other);  // only the four plain boosts of damage stack
};

// The tech modules of a gun. Some strike enemies by themselves, by chance once a second: the first parameter
// is that chance, the second how many they reach, the third how much of their health they take. Nobody has
// any.
class GunTechs : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static const TechEffectData* Find(const GunController& gun, TechEffectType type);
    static double Boost(const GunController& gun, TechEffectType type);  // per cent

    void HandleTechEffectBeHit(float firerate, float time);  // so many per cent faster

    std::map<TechEffectType, TechEffectData> techEffects;

private:
    void OnFrame() override;
    engine::Routine<> FireFaster(float firerate, float time);
    void CheckTechFreezeZombies(const TechEffectData& tech);
    void CheckTechElectricZombies(const TechEffectData& tech);
    void CheckTechElectricBosses(const TechEffectData& tech, ZombieBase& boss);
    void StrikeByLightning(ZombieBase& zombie, double damage, engine::Vec3 seenAt);
    static void Notify(const TechEffectData& tech, float value);
    PlayerController& Player() const;

    float timechecktecheffect = 0;
    engine::RoutineHandle fireRateBoost;
};

}  // namespace Orvale
