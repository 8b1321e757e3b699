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
constexpr std::int64_t kSecondsADay = 86'400;

}  // namespace

EventShortTimeEnergyController::~EventShortTimeEnergyController() = default;

// ---- With time

void EventShortTimeEnergyController::OnFrame() {
    if (!EnergyData && !Detect()) return;
    Regenerate();
    CheckAdsStatus();
}

bool EventShortTimeEnergyController::Detect() {
    const auto& clock = RealTimeController::Instance;
    if (!clock || !clock->Verified() || !EventShortTimeController::IsInSpecialSpace()) return false;
    const auto& event = EventShortTimeController::Instance->CurEvent;
    detail = *std::ranges::find(ESTEnergyDetails, event.Is4D, &ESTEnergyDetail::Is4D);
    EnergyData = kStoredEnergy.Get();
    if (EnergyData->EventName != event.EventName) EnergyData = ESTEnergyData{.EventName = event.EventName};
    return true;
}

// From full energy on, the first one takes the whole time. Time beyond whole ones is lost.
void EventShortTimeEnergyController::Regenerate() {
    const std::int64_t now = RealTimeController::Seconds();
    LimitStart(EnergyData->LastTimeRegen, now);
    const std::int64_t passed = now - EnergyData->LastTimeRegen;
    if (EnergyData->CurEnergy >= detail.MaxEnergy) return void(EnergyData->LastTimeRegen = now);
    if (passed < Countdown()) return;
    const std::int64_t regained = Countdown() > 0 ? passed / Countdown() : 0;
    EnergyData->CurEnergy =
        static_cast<int>(std::min<std::int64_t>(EnergyData->CurEnergy + regained, detail.MaxEnergy));
    EnergyData->LastTimeRegen = now;
    Save();
}

void EventShortTimeEnergyController::CheckAdsStatus() {
    const std::int64_t now = RealTimeController::Seconds();
    if (EnergyData->LastTimeAds / kSecondsADay == now / kSecondsADay) return;
    EnergyData->LastTimeAds = now;
    EnergyData->CurAdsWatched = 0;
}

int EventShortTimeEnergyController::Countdown(bool isBoosted) const {
    return isBoosted ? engine::ToInt((1 - RefillBoost) * static_cast<float>(detail.Countdown))
                     : detail.Countdown;
}

int EventShortTimeEnergyController::UntilEnd(bool isBoosted) const {
    const auto left = static_cast<float>(EventShortTimeController::Instance->Remainingtime());
    return CurEnergy() + engine::ToInt(left / static_cast<float>(Countdown(isBoosted)));
}

bool EventShortTimeEnergyController::IsBoostWorthwhile() const {
    constexpr int kLeast = 10;
    return UntilEnd(true) - UntilEnd(false) >= kLeast;
}

// ---- Spending and refilling

bool EventShortTimeEnergyController::StartBattle() {
    if (CurEnergy() < 1) return false;
    --EnergyData->CurEnergy;
    Save();
    TextChangeEff::Slots().energy = -1;
    EnergyChange(0.5f);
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

// It may exceed what comes back with time.
void EventShortTimeEnergyController::Refill(int amount) {
    EnergyData->CurEnergy += amount;
    Save();
    const auto& popup = PopupESTEnergy::Instance();
    const auto& bar = TopPersistentHUD::Instance();
    RewardReceivedManager::instance()->AddEnergy(amount,
                                                 popup ? popup->RefillPoint()
                                                 : bar ? bar->EnergyPos->Position()
                                                       : engine::Vec3(),
                                                 true);
    EnergyChange(2);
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

// ---- What screens say of it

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
