#include "meta/spinner/lucky_spinner_manager.h"

#include <algorithm>
#include <numeric>

#include "config/config_manager.h"
#include "config/tables/cards/config_lucky_spin.h"
#include "config/tables/cards/config_lucky_spinner_reward.h"
#include "engine/core/random.h"
#include "engine/core/timer.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/server_config_manager.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/quests/daily_quest_manager.h"
#include "services/account/google_achievement_manager.h"
#include "services/analytics/tracked_event.h"
#include "services/local_notification_manager.h"
#include "terms/quest_type.h"

namespace Orvale {

using namespace engine;

DESCRIBE(LuckySpinnerManager)

namespace {

constexpr StoredJson<std::vector<int>> kDaysOfGold{{{"gold_days"}}};  // the last ones, in their order
constexpr StoredInt kLastDayOfGold{"gold_today_day"};                 // which older versions kept alone
constexpr std::array kCashShares{0.6f, 0.7f, 0.85f, 1.0f};
constexpr std::array kSpinnerBoxIds{1, 5, 7};

// Days still to come were stored by a clock that was ahead. They become the days from today on, and bring no
// gold again.
void BeginDayOfGold() {
    constexpr std::size_t kRemembered = 60;
    const auto& clock = ServerConfigManager::instance();
    const int today = static_cast<int>(clock->Now().Ticks() / TimeSpan::kDay);
    std::vector<int> days = kDaysOfGold.Get();
    if (days.empty()) days = {kLastDayOfGold.Get()};
    const auto firstNotPast = std::ranges::lower_bound(days, today);
    if (!clock->HaveServerTime || (firstNotPast != days.end() && *firstNotPast == today)) return;
    std::iota(firstNotPast, days.end(), today);
    if (days.back() < today) {
        days.push_back(today);
        LuckySpinnerManager::GoldToday.Set(0);
    }
    if (days.size() > kRemembered) days.erase(days.begin());
    kDaysOfGold.Set(days);
}

void TrackSpin(const Prize& prize, int value, bool isForAd) {
    const auto result = prize.kind == Prize::Kind::Cash   ? VirtualCurrency::CASH
                        : prize.kind == Prize::Kind::Gold ? VirtualCurrency::GOLD
                                                          : VirtualCurrency::OTHER;
    TrackedEvent("af_casino_spin")
        .With("af_mission_id", DSystem::instance()->GetHighestMissionID())
        .With("af_casino_spin_type", isForAd ? "RASpin" : "FreeSpin")
        .With("af_casino_resource", value)
        .With("af_spin_result_type", result)
        .With("af_spin_result_amount", value)
        .Send();
}

}  // namespace

// ---- Slots

SlotPrize SlotPrize::OfRow(int id) {
    const ConfigLuckySpinnerRewardRecord* row =
        ConfigManager::instance()->configLuckySpinnerReward()->GetConfigByID(id);
    if (!row) throw Error(Format("the spinner has no reward {0}", id));
    const int missions = DSystem::instance()->userData->HighestMissionWonId();
    int value = row->InputReward;
    switch (SlotPrize{row->RewardType}.ToPrize(0).kind) {
        case Prize::Kind::Cash:
            value = EventShortTimeController::IsInSpecialSpace()
                        ? row->BaseCash
                        : ToInt(kCashShares[Index(row->RewardType)] *
                                (static_cast<float>(missions) / 100 * static_cast<float>(row->InputReward) +
                                 static_cast<float>(row->BaseCash)));
            break;
        case Prize::Kind::Cards:
            value = EventShortTimeController::GetSpinnerMultipliedCardCount(value);
            break;
        case Prize::Kind::Nothing:
            value = 1;
            break;
        default:
            break;
    }
    return {row->RewardType, RoundNumber(value)};
}

int SlotPrize::RoundNumber(int value) {
    return value - value % (value >= 1000 ? 100 : value >= 100 ? 10 : 1);
}

Prize SlotPrize::ToPrize(int slot) const {
    using enum SpinnerRewardType;
    const auto prize = [&](Prize::Kind kind, int id) {
        return Prize{kind, id, RewardValue, BoxEarnLocation::SPINNER, Format("Slot {0}", slot)};
    };
    if (RewardType <= CashJackpot) return prize(Prize::Kind::Cash, 0);
    if (RewardType <= GoldJackpot) return prize(Prize::Kind::Gold, 0);
    if (RewardType <= CardLegendary)
        return prize(Prize::Kind::Cards, static_cast<int>(Index(RewardType) - Index(CardCommon)));
    if (RewardType <= UltraBox)
        return prize(Prize::Kind::Box, kSpinnerBoxIds[Index(RewardType) - Index(LootBox)]);
    return {};
}

// ---- Spins

void LuckySpinnerManager::Init() {
    Timer::EveryReal(
        1,
        [] {
            if (DSystem::instance() && DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP)
                UpdateFreeSpin();
        },
        this);
}

int LuckySpinnerManager::RemainFreeSpin() {
    const bool hasThem =
        !EventShortTimeController::IsInSpecialSpace() || EventShortTimeController::HaveFreeSpinFeature();
    return hasThem ? FreeSpins.Left() : 0;
}

int LuckySpinnerManager::RemainSpinTicket() {
    return EventShortTimeController::IsInSpecialSpace() ? 0
                                                        : DSystem::instance()->userData->luckySpinnerTicket;
}

int LuckySpinnerManager::Left(Payment payment) {
    return payment == Payment::Free     ? RemainFreeSpin()
           : payment == Payment::Ticket ? RemainSpinTicket()
                                        : AdsSpins.Left();
}

int LuckySpinnerManager::ChooseSlot(const std::vector<SlotPrize>& slots, Payment payment) {
    ConfigManager& tables = *ConfigManager::instance();
    const auto* row =
        payment == Payment::Free
            ? tables.configLuckySpinForFree()->GetConfigBySpinIndex(SpinCountFree.Get())
            : tables.configLuckySpinForRewardedAds()->GetConfigBySpinIndex(SpinCountRewardedAds.Get());
    if (row && !EventShortTimeController::IsInSpecialSpace()) {
        BeginDayOfGold();
        const auto slot = std::ranges::find(
            slots, GoldToday.Get() >= kGoldPerDay ? row->RewardID2 : row->RewardID1, &SlotPrize::RewardType);
        if (slot != slots.end()) return static_cast<int>(slot - slots.begin());
    }
    return Random::Range(0, static_cast<int>(slots.size()) - 1);  // never the last
}

std::optional<int> LuckySpinnerManager::Spin(const std::vector<SlotPrize>& slots, Payment payment) {
    std::optional<int> slot;
    Trade{.allowed = [&] { return payment == Payment::Ad || Left(payment) > 0; }}.Make([&] {
        DSystem& game = *DSystem::instance();
        slot = ChooseSlot(slots, payment);
        const Prize prize = slots[*slot].ToPrize(*slot);
        OwedPrizes::Add(prize);
        if (prize.kind == Prize::Kind::Gold) GoldToday.Add(prize.amount);
        (payment == Payment::Free ? SpinCountFree : SpinCountRewardedAds).Add(1);
        if (payment == Payment::Ad) AdsSpins.Take();
        if (payment == Payment::Ticket) game.AddLuckySpinnerTicket(-1, false, TradeFeature::Unknown);
        if (payment == Payment::Free) {
            FreeSpins.Take();
            game.dailyQuestManager->Counter(DailyQuestType::Spin);
            LocalNotificationManager::InitAllNotifications();
        }
        GoogleAchievementManager::Unlock(AchievementName::FirstSpin);
        TrackSpin(prize, slots[*slot].RewardValue, payment == Payment::Ad);
    });
    return slot;
}

}  // namespace Orvale
