#pragma once

#include <string>
#include <string_view>

#include "engine/core/describe.h"

namespace Orvale {

// How well the bot plays. Each "Ratio" is a percentage.
struct AutoPlayProfile {
    DESCRIBED_RECORD()
    std::string name;
    float TimeToTarget = 1;  // seconds in which the view glides to a new target
    // How many shots hit, and how many of these count as headshots. Only the balance harness (debug/harness)
    // uses these two values: it copies them to CheatManager.
    int AccuracyRatio = 50, HeadshotRatio = 100;
    float EarlyShotAngle = 20;      // degrees by which the view may miss a near enemy when the bot fires
    float LateShotDuration = 0.5f;  // seconds for which the view rests after a kill
    int HelmetAvoidanceRatio = 50;  // how often an ally aims at the body of an enemy with a helmet
    // How often the bot aims at weak points. This value hardly matters, because GetPartToShoot chooses every
    // open weak point anyway.
    int BossWeakPointFocusRatio = 100;
    int AvailableGrenades = 1, AvailableMedkits = 1;  // without effect

    // Above 0, the bot plays like a person ("by hand"), who turns by so many degrees a second. With 0, it
    // plays like a machine, and the next two values have no effect.
    float TurnSpeed = 0;
    float Reaction = 0;  // seconds before a person notices that his target has moved
    float AimError = 0;  // degrees by which a person misses at most

    bool TriesInVain = false;  // whether the bot also shoots at enemies whom no shot can hurt at the moment

    static AutoPlayProfile Person();      // an average player. The bosses are balanced for him
    static AutoPlayProfile SlowPerson();  // a player who is new to such games
};

// The settings of one slot of the balance harness, which saves them.
struct AutoPlayPreset {
    DESCRIBED_RECORD()
    int FromMission = 1, ToMission = 2, Loop = 1;  // `Loop` is how often each mission is played
    int AIIndex = 0;                               // the bot's profile, by its place in the harness's list
    // Of these five, only immortality has an effect.
    bool BoostImmortal = false, BoostNoreload = false, BoostDamage = false, BoostFirerate = false,
         BoostCritical = false;
    int Gun = 25, GunSkin = 0;  // the gun's id, and the skin's number; 0 for the gun without a skin
    int PowerRatio = 100;       // the power in battles, in per cent of what the mission suggests
    int Glove = 0, Drone = 0, DroneLevel = 0;  // without effect
    int ArmorLevel = 0;                        // 0 for no armour
    int LimitRange = 0;                        // metres up to which the bot shoots; 0 for no limit
    bool InstantAim = false;                   // the view jumps to each target instead of gliding

    std::string ToJsonString() const;
    static AutoPlayPreset CreateFromJsonString(std::string_view json);
};

}  // namespace Orvale
