#include "debug/bot/auto_play_profile.h"

namespace Orvale {

DESCRIBE(AutoPlayProfile, name, TimeToTarget, AccuracyRatio, HeadshotRatio, EarlyShotAngle, LateShotDuration,
         HelmetAvoidanceRatio, BossWeakPointFocusRatio, AvailableGrenades, AvailableMedkits, TurnSpeed,
         Reaction, AimError)
DESCRIBE(AutoPlayPreset, FromMission, ToMission, Loop, AIIndex, BoostImmortal, BoostNoreload, BoostDamage,
         BoostFirerate, BoostCritical, Gun, GunSkin, PowerRatio, Glove, Drone, DroneLevel, ArmorLevel,
         LimitRange, InstantAim)

AutoPlayProfile AutoPlayProfile::Person() {
    return {.name = "Person", .TurnSpeed = 150, .Reaction = 0.3f, .AimError = 3};
}

AutoPlayProfile AutoPlayProfile::SlowPerson() {
    return {.name = "SlowPerson", .TurnSpeed = 75, .Reaction = 0.8f, .AimError = 6};
}

std::string AutoPlayPreset::ToJsonString() const { return engine::ToJson(*this); }

AutoPlayPreset AutoPlayPreset::CreateFromJsonString(std::string_view json) {
    AutoPlayPreset preset;
    engine::FromJson(preset, json);
    return preset;
}

}  // namespace Orvale
