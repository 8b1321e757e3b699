#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/product_name.h"
#include "core/singleton_mono.h"
#include "engine/core/event.h"

namespace Orvale {

// The player's energy, as it is saved. Times are in seconds of the trusted clock (RealTimeController).
struct ESTEnergyData {
    DESCRIBED_RECORD()
    std::string EventName;           // the event that the energy belongs to
    std::int64_t LastTimeRegen = 0;  // when the countdown to the next energy began
    int CurEnergy = 0;
    bool Boosted = false;          // the player has bought the boost, which makes energy come back faster
    int CurAdsWatched = 0;         // ads that have brought energy, on the day of LastTimeAds
    std::int64_t LastTimeAds = 0;  // when CurAdsWatched was last set to 0
    int RefillGoldTime = 0;        // how often the player has bought energy for gold
};

// The rules for events of one length: two days, or four days (`Is4D`).
struct ESTEnergyDetail {
    DESCRIBED_RECORD()
    bool Is4D = false;
    int MaxEnergy = 10;    // with time, energy comes back up to this number
    int Countdown = 900;   // seconds until one energy comes back
    int MaxAdsRefill = 3;  // ads a day that bring energy
};

// Each battle of the short-time event (EventShortTimeController, in names also "EST") costs one energy.
// Energy comes back with time. The player gets more for ads and gold, and a boost for real money makes it
// come back faster. Each event begins with full energy.
class EventShortTimeEnergyController : public SingletonMono<EventShortTimeEnergyController> {
    DESCRIBED(SingletonMono)
public:
    ~EventShortTimeEnergyController() override;

    bool StartBattle();     // spends one energy for a new battle; false if the player has none
    void OnAdsRewarded();   // gives the energy for an ad that the player has watched
    void OnGoldRefill();    // sells energy for gold; opens the shop if the player has too little gold
    void OnBoostSuccess();  // the purchase of the boost calls this
    void EndEvent();        // forgets the energy

    // Whether the player has been in the event's space since the game was started. Without that, his energy
    // is unknown and counts as 0.
    bool HasBegun() const { return EnergyData.has_value(); }
    int CurEnergy() const { return EnergyData ? EnergyData->CurEnergy : 0; }
    bool IsBoosted() const { return EnergyData && EnergyData->Boosted; }
    // The energy that the player has, and all that can still come back before the event ends.
    int EnergyUntilEnd(bool isBoosted) const;
    bool IsBoostWorthwhile() const;  // whether the boost would still bring at least 10 energy
    int GetGoldRefill() const;       // the price in gold, which rises with each refill
    bool GetAdsEnable() const { return AdsLeft() > 0; }  // whether an ad can bring energy today
    std::string GetAdsStatus() const;                    // "(2/3)": two of today's three ads are left
    std::string GetEnergyString() const { return GetFakeEnergyString(CurEnergy()); }
    std::string GetFakeEnergyString(int energy) const;  // "7/10", for any number, not only the true energy
    std::string GetCountdownString() const;             // "04:10" until the next energy, or "Full"
    std::string GetBoostDesString() const;              // "Energy refills 20% faster …"

    // The argument says for how many seconds the top bar shows the change as a floating number, such as "-1".
    engine::Event<float> EnergyChange;

    // The energy for an ad, the energy for gold, and the price in gold of the first refill.
    int AdsRefillEnergy = 2, GoldRefillEnergy = 10, GoldRefillEnergyPrice = 50;
    // In spite of their names, the next three belong to the boost, and not to a refill.
    std::string RefillSKU = PRODUCT("refillenergy.est");
    float RefillBoost = 0.2f;   // the part of the waiting time that the boost saves
    float RefillPrice = 2.99f;  // dollars; shown as long as the platform's store hasn't told its price

private:
    void OnFrame() override;
    bool Detect();                        // loads the energy; false if the player is not in the event's space
    void Regenerate();                    // adds the energy that has come back with time
    void CheckAdsStatus();                // on a new day, sets the number of watched ads to 0
    int Countdown(bool isBoosted) const;  // seconds until one energy comes back
    int Countdown() const { return Countdown(IsBoosted()); }
    int AdsLeft() const;      // how many ads can still bring energy today
    void Refill(int amount);  // adds energy
    void Save() const;

    // The rules for events of two days, and those for events of four days.
    std::vector<ESTEnergyDetail> ESTEnergyDetails{{}, {.Is4D = true}};
    ESTEnergyDetail detail;  // the rules for the current event
    // Empty until the player is in the event's space for the first time since the game was started.
    std::optional<ESTEnergyData> EnergyData;
};

}  // namespace Orvale
