#pragma once

#include <string>
#include <string_view>

#include "engine/core/describe.h"

namespace Orvale {

// How well the bot plays. Ratios are in per cent.
struct AutoPlayProfile {
    DESCRIBED_RECORD()
    std::string name;
    float TimeToTarget = 1;  // of the glide to a new target
    int AccuracyRatio = 50, HeadshotRatio = 100;
    float EarlyShotAngle = 20;      // it fires this far off a target that is near
    float LateShotDuration = 0.5f;  // its view rests so long after a kill
    int HelmetAvoidanceRatio = 50, BossWeakPointFocusRatio = 100;
    int AvailableGrenades = 1, AvailableMedkits = 1;
    // With a turning speed it plays by hand: it goes on for so many seconds before it follows a target that
    // is elsewhere, turns by so many degrees a second, and aims up to so many beside it.
    float TurnSpeed = 0, Reaction = 0, AimError = 0;
    bool TriesInVain = false;  // it also shoots at those whom no shot hurts now

    static AutoPlayProfile Person();      // an average player, by whom the bosses are measured
    static AutoPlayProfile SlowPerson();  // one who is new to such games
};

// One saved set-up of the balance harness.
struct AutoPlayPreset {
    DESCRIBED_RECORD()
    int FromMission = 1, ToMission = 2, Loop = 1, AIIndex = 0;
    bool BoostImmortal = false, BoostNoreload = false, BoostDamage = false, BoostFirerate = false,
         BoostCritical = false;
    int Gun = 25, GunSkin = 0, PowerRatio = 100, Glove = 0, Drone = 0, DroneLevel = 0, ArmorLevel = 0;
    int LimitRange = 0;
    bool InstantAim = false;

    std::string ToJsonString() const;
    static AutoPlayPreset CreateFromJsonString(std::string_view json);
};

}  // namespace Orvale
