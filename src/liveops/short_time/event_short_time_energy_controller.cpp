#include "liveops/short_time/event_short_time_energy_controller.h"

#include <algorithm>

#include "effects/text_change_eff.h"
#include "engine/data/settings_store.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/durations.h"
#include "game/helpers/game_text.h"
#include "game/helpers/limit_end.h"
#include "game/save/stored_value.h"
#include "game/trade.h"
#include "liveops/real_time_controller.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "liveops/short_time/popup_est_energy.h"
#include "terms/shared_text.h"
#include "ui/reward_received_manager.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

DESCRIBE(ESTEnergyData, EventName, LastTimeRegen, CurEnergy, Boosted, CurAdsWatched, LastTimeAds,
         RefillGoldTime)
DESCRIBE(ESTEnergyDetail, Is4D, MaxEnergy, Countdown, MaxAdsRefill)
DESCRIBE(EventShortTimeEnergyController, ESTEnergyDetails, AdsRefillEnergy, GoldRefillEnergy,
         GoldRefillEnergyPrice, RefillSKU, RefillBoost, RefillPrice, EnergyData)

namespace {

constexpr StoredJson<ESTEnergyData> kStoredEnergy{{{"EST_Energy", Space::Normal}}};
constexpr int kBoostText = 102462;
constexpr float kSpentNumberSeconds = 0.5f, kRefillNumberSeconds = 2;  // see EnergyChange

}  // namespace

EventShortTimeEnergyController::~EventShortTimeEnergyController() = default;

// ---- Energy comes back

void EventShortTimeEnergyController::OnFrame() {
    if (!EnergyData && !Detect()) return;
    Regenerate();
    CheckAdsStatus();
}

// Loads the energy when the player is in the event's space. If the stored energy is that of an earlier event,
// a new record replaces it. It begins with 0 energy, but also with a countdown that began in 1970: Regenerate
// fills it up at once.
bool EventShortTimeEnergyController::Detect() {
    const auto& clock = RealTimeController::Instance;
    if (!clock || !clock->Verified() || !EventShortTimeController::IsInSpecialSpace()) return false;
    const auto& event = EventShortTimeController::Instance->CurEvent;
    // The list always has an entry for both lengths of events.
    detail = *std::ranges::find(ESTEnergyDetails, event.Is4D, &ESTEnergyDetail::Is4D);
    EnergyData = kStoredEnergy.Get();
    if (EnergyData->EventName != event.EventName) EnergyData = ESTEnergyData{.EventName = event.EventName};
    return true;
}

// The countdown to the next energy begins when the energy is no longer full. After a break, the player gets
// one energy for each whole countdown that has passed. The rest of the time is lost.
void EventShortTimeEnergyController::Regenerate() {
    const std::int64_t now = RealTimeController::Seconds();
    LimitStart(EnergyData->LastTimeRegen, now);  // a start in the future would stop the countdown
    const std::int64_t passed = now - EnergyData->LastTimeRegen;
    if (EnergyData->CurEnergy >= detail.MaxEnergy) {
        EnergyData->LastTimeRegen = now;
        return;
    }
    if (passed < Countdown()) return;
    const std::int64_t regained = Countdown() > 0 ? passed / Countdown() : 0;
    EnergyData->CurEnergy =
        static_cast<int>(std::min<std::int64_t>(EnergyData->CurEnergy + regained, detail.MaxEnergy));
    EnergyData->LastTimeRegen = now;
    Save();
}

// On each new day, the player may watch ads for energy again.
void EventShortTimeEnergyController::CheckAdsStatus() {
    const std::int64_t now = RealTimeController::Seconds();
    if (EnergyData->LastTimeAds / DUtil::kSecondsInDay == now / DUtil::kSecondsInDay) return;
    EnergyData->LastTimeAds = now;
    EnergyData->CurAdsWatched = 0;
}

int EventShortTimeEnergyController::Countdown(bool isBoosted) const {
    return isBoosted ? engine::ToInt((1 - RefillBoost) * static_cast<float>(detail.Countdown))
                     : detail.Countdown;
}

int EventShortTimeEnergyController::EnergyUntilEnd(bool isBoosted) const {
    const auto secondsLeft = static_cast<float>(EventShortTimeController::Instance->Remainingtime());
    return CurEnergy() + engine::ToInt(secondsLeft / static_cast<float>(Countdown(isBoosted)));
}

bool EventShortTimeEnergyController::IsBoostWorthwhile() const {
    constexpr int kLeastGain = 10;  // energy
    const int gain = EnergyUntilEnd(/*isBoosted=*/true) - EnergyUntilEnd(/*isBoosted=*/false);
    return gain >= kLeastGain;
}

// ---- Spending and refilling

bool EventShortTimeEnergyController::StartBattle() {
    if (CurEnergy() < 1) return false;
    --EnergyData->CurEnergy;
    Save();
    TextChangeEff::Slots().energy = -1;  // "-1" floats up from the top bar
    EnergyChange(kSpentNumberSeconds);
    return true;
}

void EventShortTimeEnergyController::OnAdsRewarded() {
    if (!EnergyData) return;
    ++EnergyData->CurAdsWatched;
    Refill(AdsRefillEnergy);
}

void EventShortTimeEnergyController::OnGoldRefill() {
    Trade{.price = Price::Gold(GetGoldRefill()),
          .reason = TradeFeature::BuyEnergy,
          .allowed = [this] { return EnergyData.has_value(); }}
        .Make([this] {
            ++EnergyData->RefillGoldTime;
            Refill(GoldRefillEnergy);
        });
}

// A refill can lift the energy above `MaxEnergy`.
void EventShortTimeEnergyController::Refill(int amount) {
    EnergyData->CurEnergy += amount;
    Save();
    const auto& popup = PopupESTEnergy::Instance();
    const auto& bar = TopPersistentHUD::Instance();
    engine::Vec3 iconsFlyFrom;
    if (popup)
        iconsFlyFrom = popup->RefillPoint();
    else if (bar)
        iconsFlyFrom = bar->EnergyPos->Position();
    constexpr bool kShowsAtOnce = true;  // doesn't wait for further rewards
    RewardReceivedManager::instance()->AddEnergy(amount, iconsFlyFrom, kShowsAtOnce);
    EnergyChange(kRefillNumberSeconds);
}

void EventShortTimeEnergyController::OnBoostSuccess() {
    if (!EnergyData) return;
    EnergyData->Boosted = true;
    Save();
}

void EventShortTimeEnergyController::Save() const {
    kStoredEnergy.Set(*EnergyData);
    engine::SettingsStore::Flush();
}

void EventShortTimeEnergyController::EndEvent() {
    engine::SettingsStore::Delete("EST_Energy");
    EnergyData.reset();
}

// ---- Prices and texts for screens

int EventShortTimeEnergyController::GetGoldRefill() const {
    return GoldRefillEnergyPrice * (1 + (EnergyData ? EnergyData->RefillGoldTime : 0));
}

int EventShortTimeEnergyController::AdsLeft() const {
    return EnergyData ? detail.MaxAdsRefill - EnergyData->CurAdsWatched : 0;
}
std::string EventShortTimeEnergyController::GetAdsStatus() const {
    return engine::Format("({0}/{1})", AdsLeft(), detail.MaxAdsRefill);
}

std::string EventShortTimeEnergyController::GetFakeEnergyString(int energy) const {
    return engine::Format("{0}/{1}", energy, detail.MaxEnergy);
}

std::string EventShortTimeEnergyController::GetCountdownString() const {
    if (!EnergyData || EnergyData->CurEnergy >= detail.MaxEnergy) return DUtil::GetString(SharedText::kFull);
    return DUtil::GetFormatClockFromSeconds(Countdown() -
                                            (RealTimeController::Seconds() - EnergyData->LastTimeRegen));
}

std::string EventShortTimeEnergyController::GetBoostDesString() const {
    return DUtil::ParseString(kBoostText, engine::RoundToInt(RefillBoost * 100));
}

}  // namespace Orvale
