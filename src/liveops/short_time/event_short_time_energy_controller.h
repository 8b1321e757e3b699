#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

#include "core/product_name.h"
#include "core/singleton_mono.h"
#include "engine/core/event.h"

namespace Orvale {

struct ESTEnergyData {
    DESCRIBED_RECORD()
    std::string EventName;
    std::int64_t LastTimeRegen = 0;  // this and the next time in seconds of the trusted clock
    int CurEnergy = 0;
    bool Boosted = false;
    int CurAdsWatched = 0;  // on the day of LastTimeAds
    std::int64_t LastTimeAds = 0;
    int RefillGoldTime = 0;
};

struct ESTEnergyDetail {
    DESCRIBED_RECORD()
    bool Is4D = false;
    int MaxEnergy = 10;
    int Countdown = 900;   // seconds for one
    int MaxAdsRefill = 3;  // a day
};

// The energy that battles of the short-time event cost. It comes back with time; an ad, gold or money bring
// more. Each event begins with all of it.
class EventShortTimeEnergyController : public SingletonMono<EventShortTimeEnergyController> {
    DESCRIBED(SingletonMono)
public:
    ~EventShortTimeEnergyController() override;

    bool StartBattle();     // spends one, if there is one
    void OnAdsRewarded();   // an ad has paid for some
    void OnGoldRefill();    // opens the bank for whoever is short of it
    void OnBoostSuccess();  // within the purchase: it comes back faster
    void EndEvent();

    bool HasBegun() const { return EnergyData.has_value(); }
    int CurEnergy() const { return EnergyData ? EnergyData->CurEnergy : 0; }
    bool IsBoosted() const { return EnergyData && EnergyData->Boosted; }
    int EnergyUntilEnd(bool isBoosted) const;  // what he can spend before the event ends, without buying any
    bool IsBoostWorthwhile() const;            // it would still bring him some
    int GetGoldRefill() const;                 // its price, which rises
    bool GetAdsEnable() const { return AdsLeft() > 0; }
    std::string GetAdsStatus() const;  // "(2/3)"
    std::string GetEnergyString() const { return GetFakeEnergyString(CurEnergy()); }
    std::string GetFakeEnergyString(int energy) const;  // "7/10"
    std::string GetCountdownString() const;
    std::string GetBoostDesString() const;

    engine::Event<float> EnergyChange;  // with the seconds for which its floating number shows

    int AdsRefillEnergy = 2, GoldRefillEnergy = 10, GoldRefillEnergyPrice = 50;
    std::string RefillSKU = PRODUCT("refillenergy.est");
    float RefillBoost = 0.2f;   // the share of the time that the boost saves
    float RefillPrice = 2.99f;  // while the store names none

private:
    void OnFrame() override;
    bool Detect();
    void Regenerate();
    void CheckAdsStatus();
    int Countdown(bool isBoosted) const;
    int Countdown() const { return Countdown(IsBoosted()); }
    int AdsLeft() const;
    void Refill(int amount);
    void Save() const;

    std::vector<ESTEnergyDetail> ESTEnergyDetails{{}, {.Is4D = true}};
    ESTEnergyDetail detail;
    std::optional<ESTEnergyData> EnergyData;  // none until he has been in the event's space
};

}  // namespace Orvale
