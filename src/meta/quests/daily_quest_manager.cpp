#include "meta/quests/daily_quest_manager.h"

#include <algorithm>
#include <set>

#include "config/config_manager.h"
#include "config/tables/liveops/config_quest_pass.h"
#include "config/tables/progress/config_daily_quest.h"
#include "config/tables/screens/config_icon_on_map_ui.h"
#include "core/is_one_of.h"
#include "engine/core/time.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "liveops/passes/pass_system.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/cards/card_system_controller.h"
#include "meta/quests/d_nofitication.h"
#include "meta/quests/daily_quest_panel.h"
#include "meta/quests/quest_manager.h"
#include "meta/quests/quest_text.h"
#include "services/ads/native_ads_manager.h"
#include "tutorial/d_tutorial_manager.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/map/flows/quest_pass_flow.h"

namespace Orvale {

using engine::SettingsStore;

DESCRIBE(DailyQuestManager, Init, Counter, CountFinishedQuest)

namespace {

constexpr auto kTodaysTableKey = "daily_quest_today";
constexpr int kTableWithCards = 1, kTableWithModes = 2;
constexpr int kNeededOfWholeTable = 8, kNeededOfDrawn = 6, kBigReward = 10, kBigRewardInEvent = 2;
constexpr int kMostRolls = 1000, kQuestDoneText = 5700, kEventWithoutQuests = 1, kUsualPassExperience = 120;

engine::PerRun<float> eventListStart;  // real seconds; StartGameTime goes on for the quests at home

DataNetworkTransfer::UserData& QuestOwner() { return *DSystem::instance()->userData; }
std::vector<DailyQuestData>& TodaysQuests() { return QuestOwner().dailyQuestData(); }
const ConfigDailyQuest& QuestTable(int table) {
    return *ConfigManager::instance()->configDailyQuest().at(table);
}
bool PaysNothing(const DailyQuestData& quest) { return quest.rewardMoney == 0 && quest.rewardGold == 0; }

// Fewer than asked for when the rolls can't reach so many.
void DrawQuests(int table, int count, std::vector<DailyQuestData>& quests) {
    std::set<const DailyQuestRecord*> chosen;
    const DailyQuestRecord* candidate = nullptr;
    for (int roll = 0; roll < kMostRolls && std::ssize(chosen) < count; ++roll) {
        const int rolled = engine::Random::Range(1, 101);
        const auto* hit =
            QuestTable(table).FindFirst([&](const DailyQuestRecord& row) { return row.rate >= rolled; });
        candidate = hit ? hit : candidate ? candidate : QuestTable(table).GetQuest(0);
        if (!chosen.insert(candidate).second) continue;
        quests.push_back(DailyQuestData::createDailyQuestData(
            QuestOwner(), static_cast<DailyQuestDifficulty>(table), *candidate));
        candidate = nullptr;
    }
}

bool IsModeOpen(std::string_view action) {
    return QuestOwner().BattleCompletedVal().Max() >=
           ConfigManager::instance()->configIconOnMapUI()->GetMissionUnlockByFunctionName(action);
}

bool AreQuestsCounted() {
    return DSystem::instance()->missiontype() != MissionType::EventShortTime ||
           EventShortTimeController::FormInSpace() > kEventWithoutQuests;
}

int ProgressAfter(const DailyQuestData& quest, int reported) {
    using enum DailyQuestType;
    if (quest.questType == PlayGame && EventShortTimeController::IsInSpecialSpace())
        return reported - engine::ToInt((*eventListStart - *DailyQuestManager::StartGameTime) / 60);
    const bool reportsTotal = IsOneOf(quest.questType, {PlayGame, ContinuousWin, MultiHeadshot, UpRank});
    if (reportsTotal) return reported;
    if (quest.questType == MakeGoldFromCasino) return reported - 1;
    return engine::AddClamped(quest.curCounter, reported);
}

// In the event's space its own currency takes the place of gold.
void PayQuestGold(int amount, std::string_view item) {
    DSystem& game = *DSystem::instance();
    if (!EventShortTimeController::IsInSpecialSpace())
        game.AddPayMoney(amount, TradeFeature::DailyQuest, false, item);
    else if (DailyQuestManager::PaysEventCoins())
        game.AddESTCoin(amount, false, TradeFeature::DailyQuest);
    else
        game.AddWheelTicket(amount, false, TradeFeature::DailyQuest);
}

std::string IdInTable(const DailyQuestData& quest) {
    const auto* row =
        QuestTable(engine::Index(quest.difficulty)).FindFirst([&](const DailyQuestRecord& record) {
            return record.counter == quest.counterObjective && record.descId == quest.descriptionId;
        });
    return row ? row->questId : "EASY";
}

void FeedPass(int experience) { PassSystem::instance()->DailyPassData().IncreaseEXP(experience); }

void Announce(const std::string& message) {
    if (!DTutorialManager::isTutorialPlay)
        DNofitication::instance()->ShowDailyQuest(DUtil::GetString(kQuestDoneText), message);
}

}  // namespace

// ---- The list

void DailyQuestManager::Init(bool force) {
    dataVersion = SettingsStore::GetInt(key_save_data_version, dataVersion);
    if (force || TodaysQuests().empty()) BuildList();
    for (DailyQuestData& quest : TodaysQuests())
        if (quest.status == DailyQuestStatus::DONE && PaysNothing(quest))
            quest.status = DailyQuestStatus::CLAIMED;
    CheckStreak();
    (EventShortTimeController::IsInSpecialSpace() ? eventListStart : StartGameTime) = engine::Time::RealNow();
}

void DailyQuestManager::BuildList() {
    std::vector<DailyQuestData> quests;
    if (LOGIC_VERSION == 2)
        for (const DailyQuestRecord* row : QuestTable(UpdateAndGetValidDailyQuestIndex()))
            quests.push_back(
                DailyQuestData::createDailyQuestData(QuestOwner(), DailyQuestDifficulty::DEFAULT, *row));
    else
        for (int table = 0; table < std::ssize(DailyQuestPerDifficulty); ++table)
            DrawQuests(table,
                       std::min(QuestTable(table).CountAvailableQuest(), DailyQuestPerDifficulty[table]),
                       quests);
    std::ranges::stable_sort(quests, [](const auto& a, const auto& b) { return a.CompareTo(b) < 0; });

    dataVersion = LOGIC_VERSION;
    SettingsStore::SetInt(key_save_data_version, dataVersion);
    ++listNumber;
    TodaysQuests() = std::move(quests);
    QuestOwner().dailyQuestClaimedBigReward() = QuestOwner().dailyQuestClaimedBigRewardX2() = false;
    DSystem::instance()->CallResetDailyQuest();
}

int DailyQuestManager::SelectedDailyQuest() { return SettingsStore::GetInt(kTodaysTableKey); }
void DailyQuestManager::SetSelectedDailyQuest(int table) { SettingsStore::SetInt(kTodaysTableKey, table); }

int DailyQuestManager::UpdateAndGetValidDailyQuestIndex() {
    const bool isInEvent = EventShortTimeController::IsInSpecialSpace();
    const bool hasModes =
        IsModeOpen("RaidBoss") && IsModeOpen("Battle_FarmMode") && IsRaidBossCached() && IsFarmModeCached();
    int table = std::clamp(SelectedDailyQuest(), -1, kTableWithModes) + 1;
    if (table == kTableWithCards && (isInEvent || !CardSystemController::IsOpen())) ++table;
    if (table == kTableWithModes && (isInEvent || !hasModes)) ++table;
    if (table > kTableWithModes) table = 0;
    if (!isInEvent) SetSelectedDailyQuest(table);  // or the next day at home would begin from there
    return table;
}

void DailyQuestManager::CheckValidDailyQuest() {
    const auto isRetired = [](const DailyQuestData& quest) {
        const int type = static_cast<int>(quest.questType);
        const DailyQuestRecord* row = QuestTable(engine::Index(quest.difficulty)).GetQuestByType(type);
        if (!row) row = QuestTable(0).GetQuestByType(type);
        return row && row->rate < 1;
    };
    if (std::ranges::any_of(TodaysQuests(), isRetired)) Init(true);
}

DailyQuestManager::Key DailyQuestManager::KeyOf(const DailyQuestData& quest) const {
    return {listNumber, quest.questType, quest.counterObjective};
}

DailyQuestData* DailyQuestManager::Find(const Key& key) const {
    for (DailyQuestData& quest : TodaysQuests())
        if (key.list == listNumber && quest.questType == key.type && quest.counterObjective == key.objective)
            return &quest;
    return nullptr;
}

// ---- Progress

void DailyQuestManager::Counter(DailyQuestType type, int counter) {
    if (!AreQuestsCounted()) return;
    DSystem& game = *DSystem::instance();
    for (DailyQuestData& quest : TodaysQuests()) {
        if (quest.questType != type || quest.status != DailyQuestStatus::NEW) continue;
        quest.curCounter = std::min(ProgressAfter(quest, counter), quest.counterObjective);
        if (quest.curCounter < quest.counterObjective) continue;
        quest.status = PaysNothing(quest) ? DailyQuestStatus::CLAIMED : DailyQuestStatus::DONE;
        game.CallQuestComplete();
        NativeAdsManager::HandleGlobalEvent(NativeAdsEvent::QuestCompleted);
        game.SaveDailyQuestLocal();
        ShowNotifySuccess(quest);
        game.questManager->Counter(QuestType::CompletedDailyQuest);
    }
}

// The event's table has no such quest, but a loss there ends the streak at home.
void DailyQuestManager::CheckStreak() {
    for (DailyQuestData& quest : QuestOwner().dailyQuestDataMain)
        if (quest.questType == DailyQuestType::ContinuousWin && quest.status == DailyQuestStatus::NEW)
            quest.curCounter = std::min(quest.curCounter, DSystem::instance()->consWin);
}

int DailyQuestManager::CountFinishedQuest() const {
    return static_cast<int>(std::ssize(TodaysQuests()) - std::ranges::count(TodaysQuests(),
                                                                            DailyQuestStatus::NEW,
                                                                            &DailyQuestData::status));
}

int DailyQuestManager::CountFinishedQuestButNotClaimed() const {
    return static_cast<int>(
        std::ranges::count(TodaysQuests(), DailyQuestStatus::DONE, &DailyQuestData::status));
}

int DailyQuestManager::GetIndexQuestCompleteButNotClaimed() const {
    const auto done = std::ranges::find(TodaysQuests(), DailyQuestStatus::DONE, &DailyQuestData::status);
    return done == TodaysQuests().end() ? -1 : static_cast<int>(done - TodaysQuests().begin());
}

std::vector<DailyQuestData> DailyQuestManager::GetIncompleteQuest() const {
    std::vector<DailyQuestData> open = TodaysQuests();
    std::erase_if(open, [](const DailyQuestData& quest) { return quest.status != DailyQuestStatus::NEW; });
    return open;
}

void DailyQuestManager::ShowNotifySuccess(const DailyQuestData& quest) {
    Announce(QuestText(quest.descriptionId, quest.counterObjective, quest.objectId, true));
}

void DailyQuestManager::ShowNotifySuccess(const NewQuestData& quest) {
    Announce(QuestText(quest.descriptionId, quest.counterObjective, quest.objectId));
}

// ---- Claims

bool DailyQuestManager::PaysEventCoins() { return EventShortTimeController::HasTokens(); }

bool DailyQuestManager::Claim(int index) {
    return index >= 0 && index < std::ssize(TodaysQuests()) && Claim(TodaysQuests()[index]);
}

bool DailyQuestManager::Claim(DailyQuestData& quest) {
    using enum DailyQuestStatus;
    return Trade{.allowed = [&] { return quest.status == DONE || quest.status == CLAIMED; }}.Make([&] {
        const bool feedsPass = FeedsPass(quest);
        if (quest.questId.empty()) quest.questId = IdInTable(quest);
        quest.status = quest.status == DONE ? CLAIMED : CLAIMED_X2;
        const DailyQuestData paid = quest;
        PayQuestGold(paid.rewardGold, paid.questId);
        DSystem::instance()->AddGameMoney(paid.rewardMoney, TradeFeature::DailyQuest, false, {},
                                          paid.questId);
        DSystem::instance()->CallQuestComplete();
        if (feedsPass) FeedPass(PassExperienceOf(paid));
    });
}

bool DailyQuestManager::ClaimUpTo(DailyQuestStatus status, const Key& key) {
    const auto isDue = [&] {
        const DailyQuestData* quest = Find(key);
        return quest && quest->status != DailyQuestStatus::NEW && quest->status < status;
    };
    return Trade{.allowed = isDue}.Make([&] {
        while (isDue()) Claim(*Find(key));
    });
}

void DailyQuestManager::Claim(NewQuestData& quest) {
    Trade{.allowed = [&] { return quest.status == DailyQuestStatus::DONE; }}.Make([&] {
        quest.status = DailyQuestStatus::CLAIMED;
        DSystem::instance()->CallQuestComplete();
    });
}

int DailyQuestManager::NUM_QUEST_TO_CLAIM_GOLD() const {
    return std::min(dataVersion == 2 ? kNeededOfWholeTable : kNeededOfDrawn,
                    static_cast<int>(TodaysQuests().size()));
}

int DailyQuestManager::GOLD_FINISH_ALL_QUEST() {
    if (EventShortTimeController::IsInSpecialSpace()) return kBigRewardInEvent;
    return kBigReward + engine::ToInt(CardSystemController::ActiveCard(CardStat::GoldInQuest, 1.0)) +
           engine::ToInt(CardSystemController::ActiveCardAwaken(CardStat::GoldInQuest)) +
           engine::ToInt(QuestOwner().goldBonusByGunSkin);
}

bool DailyQuestManager::CanClaimBigReward() const {
    return !TodaysQuests().empty() && CountFinishedQuest() >= NUM_QUEST_TO_CLAIM_GOLD() &&
           !QuestOwner().dailyQuestClaimedBigReward();
}

bool DailyQuestManager::ClaimBigReward() { return CanClaimBigReward() && PayBigReward(false); }

bool DailyQuestManager::ClaimBigRewardX2() {
    return (CanClaimBigReward() || QuestOwner().dailyQuestClaimedBigReward()) &&
           !QuestOwner().dailyQuestClaimedBigRewardX2() && PayBigReward(true);
}

bool DailyQuestManager::PayBigReward(bool doubled) {
    return Trade{}.Make([&] {
        const int each = GOLD_FINISH_ALL_QUEST();
        const bool isFirst = !std::exchange(QuestOwner().dailyQuestClaimedBigReward(), true);
        const int times = isFirst + doubled;
        QuestOwner().dailyQuestClaimedBigRewardX2() = doubled;
        PayQuestGold(each * times, std::to_string(each));
        if (const auto& panel = DailyQuestPanel::Instance;
            panel && !EventShortTimeController::IsInSpecialSpace())
            RewardReceivedManager::instance()->AddGold(each * times, panel->icGold->Position(), true);
        if (!isFirst || !IsPassRunning()) return;
        if (const auto* last = ConfigManager::instance()->configQuestPassEXP()->GetLastRecord())
            FeedPass(last->dailyQuest_EXP);
    });
}

bool DailyQuestManager::IsPassRunning() {
    return !EventShortTimeController::IsInSpecialSpace() &&
           PassSystem::instance()->RemainTime_DailyPass() > 0 && !QuestPassFlow::FirstShow.Get();
}

int DailyQuestManager::PassExperienceOf(const DailyQuestData& quest) {
    const ConfigQuestPassEXP& table = *ConfigManager::instance()->configQuestPassEXP();
    const auto* row = quest.questId.empty() ? table.GetRecordByQuestEXP(kUsualPassExperience)
                                            : table.GetRecordByQuestId(quest.questId);
    return row ? row->dailyQuest_EXP : 0;
}

bool DailyQuestManager::FeedsPass(const DailyQuestData& quest) {
    return quest.status == DailyQuestStatus::DONE && !quest.questId.empty() && IsPassRunning();
}

}  // namespace Orvale
