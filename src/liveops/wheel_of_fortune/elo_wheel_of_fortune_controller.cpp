#include "liveops/wheel_of_fortune/elo_wheel_of_fortune_controller.h"

#include <numeric>

#include "core/is_one_of.h"
#include "core/list_extensions.h"
#include "core/random_generator.h"
#include "effects/text_change_eff.h"
#include "engine/core/log.h"
#include "game/d_system.h"
#include "game/trade.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/event_prize.h"
#include "liveops/wheel_of_fortune/wheel_of_fortune_event.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/quest_type.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

using Events = EventLiveOpsController;

namespace {

const ConfigELOWheelOfFortuneDetail& SlotsOfWheel() {
    return *Events::CurrentConfig<ELOConfigWheelOfFortune>()->ConfigELOWheelOfFortuneDetail;
}

}  // namespace

ELOWheelOfFortuneController::~ELOWheelOfFortuneController() = default;

void ELOWheelOfFortuneController::Counter(DailyQuestType type) {
    using enum DailyQuestType;
    if (!Events::Instance || !IsOneOf(type, {PlayVideo, KillBoss, KillZombies, Headshot, Login})) return;
    // If the quest has no entry yet, this only creates the entry, and doesn't count the action, except for a
    // login. BeginQuests (wheel_of_fortune_event.cpp) creates the entries in time, so that no action is lost.
    for (Data* const wheel : Events::Instance->ProgressOfAll<Data>()) {
        const int firstValue = type == Login ? 1 : 0;
        const auto [count, isNew] = wheel->QuestProgress.try_emplace(static_cast<int>(type), firstValue);
        if (!isNew) ++count->second;
    }
}

void ELOWheelOfFortuneController::AddTicket(Data* wheel, int count) {
    if (!wheel) return engine::log::Warning("Cannot find current wheel of fortune event");
    wheel->RemainTicket += count;
    TextChangeEff::ChangeSlots& floatingNumber = TextChangeEff::Slots();
    floatingNumber.eloWheelOfFortuneTicket = count;
    // The number of a spent ticket floats at the energy's place in the top bar, where the tickets are shown.
    if (const auto& bar = TopPersistentHUD::Instance(); bar && count < 0) {
        floatingNumber.isShowAtPos = true;
        floatingNumber.posShow = bar->EnergyPos->LocalPosition();
    }
    DSystem::instance()->ELOWheelOfFortuneTicketChange();
}

void ELOWheelOfFortuneController::PurchaseTicketPack(const std::string& sku) { Events::ClaimIAP(sku); }

// ---- Quests

ELOWheelOfFortuneController::QuestState ELOWheelOfFortuneController::StateOf(
    const ConfigELOQuestRecord& quest) {
    Data& wheel = *Events::CurrentProgress<Data>();
    const bool isLogin = quest.questType == static_cast<int>(DailyQuestType::Login);
    const auto progress = wheel.QuestProgress.try_emplace(quest.questType, isLogin ? 1 : 0).first;
    return {progress->second, wheel.QuestMilestone[quest.questType]};
}

// The objective rises with each claim.
int ELOWheelOfFortuneController::ObjectiveOf(const ConfigELOQuestRecord& quest, int claims) {
    return quest.initObjective + quest.stepObjective * std::min(claims, quest.limit);
}

bool ELOWheelOfFortuneController::ClaimQuest(const ConfigELOQuestRecord& quest) {
    const QuestState state = StateOf(quest);
    const int objective = ObjectiveOf(quest, state.claims);
    // `limit` only counts the repetitions. With a limit of 4, the player can claim the quest five times.
    const auto isDone = [&] { return state.claims <= quest.limit && state.progress >= objective; };
    return Trade{.allowed = isDone}.Make([&] {
        ++state.claims;
        AddTicket(Events::CurrentProgress<Data>(), quest.ticketReward);
        // "Spin F2" is the name of this wheel in analytics.
        AppsflyerEventTracking::TrackSpinF2Quest(quest.questType, state.claims, objective);
        Events::Save();
    });
}

// ---- Probabilities

// The table gives each rarity a weight. A rarity is as likely as its weight, multiplied by the number of its
// prizes that are left.
void ELOWheelOfFortuneController::UpdateRewardRate() {
    const auto* const tables = Events::CurrentConfig<ELOConfigWheelOfFortune>();
    const auto* const wheel = Events::CurrentProgress<Data>();
    if (!tables || !wheel) return;
    RewardRate.fill(0);
    float total = 0;
    const auto& slots = tables->ConfigELOWheelOfFortuneDetail->records;
    for (std::size_t i = 0; i < std::min(slots.size(), wheel->SpinHistory.size()); ++i) {
        const int left = std::max(slots[i]->Capacity - wheel->SpinHistory[i], 0);
        const float weight =
            tables->ConfigELOWheelOfFortuneRate->GetInitRate(slots[i]->Rarity) * static_cast<float>(left);
        RewardRate[engine::Index(slots[i]->Rarity)] += weight;
        total += weight;
    }
    for (float& rate : RewardRate) rate *= total > 0 ? 100 / total : 0;
}

// ---- A spin

bool ELOWheelOfFortuneController::IsWonOut() {
    return SlotsOfWheel().GetConfigRemainRewards(Events::CurrentProgress<Data>()->SpinHistory).empty();
}

Prize ELOWheelOfFortuneController::PrizeOf(const ConfigELOWheelOfFortuneDetailRecord& slot) {
    Prize prize = EventPrize::Of(slot.Type, slot.Val, slot.RewardAmount, EventPrize::kWheelOfFortune,
                                 Events::CurrentProgress<Data>()->MaxBattleCompleted);
    // A slot gives a single box, whatever amount its row has. The box counts as one from the spinner.
    if (prize.kind == Prize::Kind::Box) {
        prize.amount = 1;
        prize.location = BoxEarnLocation::SPINNER;
    }
    return prize;
}

// First chooses a rarity, and then one of its slots that still have a prize. Among these, all are equally
// likely.
int ELOWheelOfFortuneController::GetIDNextReward() const {
    const auto left = SlotsOfWheel().GetConfigRemainRewards(Events::CurrentProgress<Data>()->SpinHistory);
    const Rarity drawn{RandomGenerator::Choose(RewardRate)};
    auto candidates = left;
    std::erase_if(candidates, [&](const auto* slot) { return slot->Rarity != drawn; });
    // No slot has the drawn rarity if, for example, RewardRate was never calculated. Then every slot can win.
    return ListExtensions::RandomElement(candidates.empty() ? left : candidates)->ID;
}

std::optional<int> ELOWheelOfFortuneController::PayAndDraw() {
    Data& wheel = *Events::CurrentProgress<Data>();
    std::optional<int> drawn;
    Trade{.allowed = [&] { return wheel.RemainTicket > 0 && !IsWonOut(); }}.Make([&] {
        drawn = GetIDNextReward();
        const auto& slot = *SlotsOfWheel().GetConfigByID(*drawn);
        OwedPrizes::Add(PrizeOf(slot));
        AddTicket(&wheel, -1);        // the price of the spin
        ++wheel.SpinHistory[*drawn];  // the id of a slot is also its place in this list
        const int timesWon = wheel.SpinHistory[*drawn];
        const int spins = std::accumulate(wheel.SpinHistory.begin(), wheel.SpinHistory.end(), 0);
        AppsflyerEventTracking::TrackGetSpinF2Reward(
            spins, engine::ToText(slot.Type), engine::ToText(slot.Rarity), timesWon, slot.RewardAmount);
        Events::Save();
    });
    return drawn;
}

}  // namespace Orvale
