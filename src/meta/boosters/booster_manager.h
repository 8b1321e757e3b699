#pragma once

#include <array>
#include <map>
#include <string>

#include "game/save/stored_value.h"
#include "meta/boosters/booster.h"

namespace Orvale {

struct TimeShift;

// The player's three boosters: their levels, today's claims, and the charges that battles spend. The
// short-time event's space has a set of its own. Each change is written at once, and lasts from the next
// flush on.
class BoosterManager {
public:
    using Boosters = std::map<std::string, Booster>;  // by the names of their kinds
    static constexpr std::array kKinds{BoosterType::Damage, BoosterType::Ammo, BoosterType::Cash};

    static Boosters& DicBooster(Space space = Space::Current);  // with today's claims
    static void SetDicBooster(Boosters boosters, Space space = Space::Current);
    static bool Has(BoosterType kind);  // not one that the table has no levels for
    static Booster& Of(BoosterType kind);
    static void Save();
    static void ShiftStoredTimes(const TimeShift& shift, Space space);
    static std::string ToString();

    static float ActiveValue(BoosterType kind);  // what it adds, as a share; 0 without a charge
    static float GetValue(BoosterType kind) { return Of(kind).Value; }  // also without one

    // Fills the charges and counts towards the next level. False when that way of paying is used up for
    // today.
    enum class Payment { Free, Ad };
    static bool Claim(BoosterType kind, Payment payment);
    static bool EndPassedWindows();  // true when charges have gone
    static void ResetAds();

    // ---- Battles. Damage and ammunition take a charge at the start, cash when it is counted.
    static void OnStartGame();
    static bool IsInBattle(BoosterType kind);  // the same answer for all guns of this battle
    static void OnBackOnMap();
    static void Consume(BoosterType kind);

    // The time that charges last stands still while an ad runs.
    static void FreezeBoosterTime();
    static void ExtendBoosterTime();
};

}  // namespace Orvale
