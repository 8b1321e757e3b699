#pragma once

#include <array>
#include <map>
#include <string>

#include "game/save/stored_value.h"
#include "meta/boosters/booster.h"

namespace Orvale {

struct TimeShift;

// The player's three boosters: their levels, today's claims, and the charges that battles use up. The
// short-time event (the Outbreak) has three boosters of its own. Each change is put into the settings store
// at once, and reaches the disk with the next flush.
class BoosterManager {
public:
    using Boosters = std::map<std::string, Booster>;  // the keys are the names of the kinds, such as "Damage"
    static constexpr std::array kKinds{BoosterType::Damage, BoosterType::Ammo, BoosterType::Cash};

    // All boosters of the normal game or of the event. On a new day, DicBooster first renews the claims.
    static Boosters& DicBooster(Space space = Space::Current);
    // Replaces all boosters, when another save is loaded or the event is reset.
    static void SetDicBooster(Boosters boosters, Space space = Space::Current);
    static bool Has(BoosterType kind);     // false only if the table has no levels for this kind
    static Booster& Of(BoosterType kind);  // only if Has(kind) is true
    static void Save();
    static void ShiftStoredTimes(const TimeShift& shift, Space space);  // for old saves, see TimeShift
    static std::string ToString();                                      // for analytics

    // The bonus of a booster: 0.1 is a tenth more. ActiveValue gives 0 for a booster that doesn't work now,
    // because it has no charges. GetValue gives the bonus all the same.
    static float ActiveValue(BoosterType kind);
    static float GetValue(BoosterType kind) { return Of(kind).Value; }

    // Fills the charges, and counts towards the next level. Gives false if no claim of this sort is left
    // today.
    enum class Payment { Free, Ad };
    static bool Claim(BoosterType kind, Payment payment);
    static bool EndPassedWindows();  // removes charges whose time is over; true if there were any
    static void ResetAds();          // for the cheat button: boosters can be claimed for ads again

    // ---- Battles. The boosters for damage and clip size give a charge when a battle starts, and the one for
    // cash when the reward is counted.
    static void OnStartGame();
    // Whether the booster gave a charge for the current battle. Always false for cash.
    static bool IsInBattle(BoosterType kind);
    static void OnBackOnMap();              // ends the battle
    static void Consume(BoosterType kind);  // uses up a charge, if there is one

    // While an ad runs, no time counts for the charges: the first function is called when an ad begins, and
    // the second when it ends.
    static void FreezeBoosterTime();
    static void ExtendBoosterTime();
};

}  // namespace Orvale
