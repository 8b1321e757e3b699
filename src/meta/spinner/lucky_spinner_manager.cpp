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

// The last days on which GoldToday was set back to 0, the earliest first. They are counted from the year 1.
// Older versions of the game only stored the last of these days.
constexpr StoredJson<std::vector<int>> kDaysOfGold{{{"gold_days"}}};
constexpr StoredInt kLastDayOfGold{"gold_today_day"};
constexpr std::array kCashShares{0.6f, 0.7f, 0.85f, 1.0f};  // of the jackpot, for Cash1 to CashJackpot
constexpr std::array kSpinnerBoxIds{1, 5, 7};               // for LootBox, PremiumBox and UltraBox

// Sets GoldToday back to 0 on each new day. If the device's clock was ahead for a while, the list has days
// that are still to come, and the player has already won their gold. So these days are replaced by today and
// the days after today, on which GoldToday is not set back again.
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

// Analytics know only two kinds of spins, so a spin for a ticket counts as a free one.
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
    // In the normal game, every 100 missions that the player has won add InputReward to the jackpot.
    const auto jackpot = [&] {
        return static_cast<float>(missions) / 100 * static_cast<float>(row->InputReward) +
               static_cast<float>(row->BaseCash);
    };
    // Only the kind of the prize matters here, so any slot will do.
    switch (SlotPrize{row->RewardType}.ToPrize(/*slot=*/0).kind) {
        case Prize::Kind::Cash:
            value = EventShortTimeController::IsInSpecialSpace()
                        ? row->BaseCash
                        : ToInt(kCashShares[Index(row->RewardType)] * jackpot());
            break;
        case Prize::Kind::Cards:
            value = EventShortTimeController::GetSpinnerMultipliedCardCount(value);
            break;
        case Prize::Kind::Nothing:  // no row has such a reward at present
            value = 1;
            break;
        default:
            break;
    }
    return {row->RewardType, RoundNumber(value)};
}

int SlotPrize::RoundNumber(int value) {
    if (value >= 1000) return value - value % 100;
    if (value >= 100) return value - value % 10;
    return value;
}

Prize SlotPrize::ToPrize(int slot) const {
    using enum SpinnerRewardType;
    const auto prize = [&](Prize::Kind kind, int id) {
        return Prize{kind, id, RewardValue, BoxEarnLocation::SPINNER, Format("Slot {0}", slot)};
    };
    constexpr int kNoId = 0;
    // SpinnerRewardType lists first all amounts of cash, then those of gold, then the cards, then the boxes.
    if (RewardType <= CashJackpot) return prize(Prize::Kind::Cash, kNoId);
    if (RewardType <= GoldJackpot) return prize(Prize::Kind::Gold, kNoId);
    if (RewardType <= CardLegendary)
        return prize(Prize::Kind::Cards, static_cast<int>(Index(RewardType) - Index(CardCommon)));
    if (RewardType <= UltraBox)
        return prize(Prize::Kind::Box, kSpinnerBoxIds[Index(RewardType) - Index(LootBox)]);
    return {};
}

// ---- Spins

void LuckySpinnerManager::Init() {
    constexpr float kSeconds = 1;
    const auto refillOnMap = [] {
        if (DSystem::instance() && DSystem::instance()->gameCurState == GameState::GAME_STATE_MAP)
            UpdateFreeSpin();
    };
    Timer::EveryReal(kSeconds, refillOnMap, this);
}

int LuckySpinnerManager::RemainFreeSpin() {
    const bool hasFreeSpins =
        !EventShortTimeController::IsInSpecialSpace() || EventShortTimeController::HaveFreeSpinFeature();
    return hasFreeSpins ? FreeSpins.Left() : 0;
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

// In the Outbreak, or if the wheel lacks the prize that the table names, the slot is random.
int LuckySpinnerManager::ChooseSlot(const std::vector<SlotPrize>& slots, Payment payment) {
    ConfigManager& tables = *ConfigManager::instance();
    const auto* row =
        payment == Payment::Free
            ? tables.configLuckySpinForFree()->GetConfigBySpinIndex(SpinCountFree.Get())
            : tables.configLuckySpinForRewardedAds()->GetConfigBySpinIndex(SpinCountRewardedAds.Get());
    if (row && !EventShortTimeController::IsInSpecialSpace()) {
        BeginDayOfGold();
        const bool hasEnoughGold = GoldToday.Get() >= kGoldPerDay;
        const SpinnerRewardType reward = hasEnoughGold ? row->RewardID2 : row->RewardID1;
        const auto slot = std::ranges::find(slots, reward, &SlotPrize::RewardType);
        if (slot != slots.end()) return static_cast<int>(slot - slots.begin());
    }
    // Range never returns its upper limit. So the last slot never comes up here, and that is intended.
    return Random::Range(0, static_cast<int>(slots.size()) - 1);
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
        if (payment == Payment::Ticket)
            game.AddLuckySpinnerTicket(-1, /*hidesNumber=*/false, TradeFeature::Unknown);
        if (payment == Payment::Free) {  // only free spins count for the daily quest
            FreeSpins.Take();
            game.dailyQuestManager->Counter(DailyQuestType::Spin);
            LocalNotificationManager::InitAllNotifications();  // a notification reminds of free spins
        }
        GoogleAchievementManager::Unlock(AchievementName::FirstSpin);
        TrackSpin(prize, slots[*slot].RewardValue, payment == Payment::Ad);
    });
    return slot;
}

}  // namespace Orvale
