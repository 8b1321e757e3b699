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
// A new list is made from table 0, 1 or 2. Table 1 needs the cards, table 2 the raid and the hijack.
constexpr int kTableWithCards = 1, kTableWithModes = 2;
// How many quests the big reward needs: in a list that is a whole table, and in a list of random quests.
constexpr int kNeededOfWholeTable = 8, kNeededOfRandom = 6;
constexpr int kBigReward = 10;        // gold, without the bonus of cards and skins
constexpr int kBigRewardInEvent = 2;  // coins or wheel tickets
constexpr int kUsualPassExperience = 120;
constexpr int kEventWithoutQuests = 1;  // the form of the Outbreak (FormInSpace) that has no quests
constexpr int kQuestDoneText = 5700;

// When Init last ran in the Outbreak, in seconds since the start of the process. StartGameTime is only for
// the normal game, so that a visit to the Outbreak doesn't set back the play time in the normal game.
engine::PerRun<float> eventListStart;

DataNetworkTransfer::UserData& QuestOwner() { return *DSystem::instance()->userData; }
std::vector<DailyQuestData>& TodaysQuests() { return QuestOwner().dailyQuestData(); }
const ConfigDailyQuest& QuestTable(int table) {
    return *ConfigManager::instance()->configDailyQuest().at(table);
}
bool PaysNothing(const DailyQuestData& quest) { return quest.rewardMoney == 0 && quest.rewardGold == 0; }

// Adds `count` different random quests from the table. If too few rows have a rate above 0, the function can
// never find so many. So it ends after kMostRolls random numbers, with fewer quests.
void AddRandomQuests(int table, int count, std::vector<DailyQuestData>& quests) {
    constexpr int kMostRolls = 1000;
    std::set<const DailyQuestRecord*> chosen;
    const DailyQuestRecord* candidate = nullptr;
    for (int roll = 0; roll < kMostRolls && std::ssize(chosen) < count; ++roll) {
        const int rolled = engine::Random::Range(1, 101);  // 1 to 100
        // In a loaded table, `rate` is the sum of all rates up to this row. If the sum of all rows is below
        // the random number, the candidate stays the same. If there is none yet, it is the first row.
        const auto* hit =
            QuestTable(table).FindFirst([&](const DailyQuestRecord& row) { return row.rate >= rolled; });
        if (hit)
            candidate = hit;
        else if (!candidate)
            candidate = QuestTable(table).GetQuest(0);
        const bool isNew = chosen.insert(candidate).second;
        if (!isNew) continue;
        // The number of the table is saved as the quest's difficulty.
        quests.push_back(DailyQuestData::createDailyQuestData(
            QuestOwner(), static_cast<DailyQuestDifficulty>(table), *candidate));
        candidate = nullptr;
    }
}

// Whether the player has won the mission that opens a mode. `action` is the name of the mode's icon on the
// map.
bool IsModeOpen(std::string_view action) {
    return QuestOwner().BattleCompletedVal().Max() >=
           ConfigManager::instance()->configIconOnMapUI()->GetMissionUnlockByFunctionName(action);
}

// The Outbreak has several forms. In the form without quests, battles don't count for any quest.
bool AreQuestsCounted() {
    return DSystem::instance()->missiontype() != MissionType::EventShortTime ||
           EventShortTimeController::FormInSpace() > kEventWithoutQuests;
}

// The progress of a quest after DailyQuestManager::Counter has received the number `reported`. For most types
// this number is added. For the types in `reportsTotal` it is the new progress.
int ProgressAfter(const DailyQuestData& quest, int reported) {
    using enum DailyQuestType;
    if (quest.questType == PlayGame && EventShortTimeController::IsInSpecialSpace()) {
        // The reported minutes count from StartGameTime, but a quest of the Outbreak counts from its own
        // start.
        const float secondsBefore = *eventListStart - *DailyQuestManager::StartGameTime;
        return reported - engine::ToInt(secondsBefore / 60);
    }
    const bool reportsTotal = IsOneOf(quest.questType, {PlayGame, ContinuousWin, MultiHeadshot, UpRank});
    if (reportsTotal) return reported;
    // This quest needs a single prize that is larger than the quest's goal. A prize of the same size leaves
    // the progress at one less than the goal.
    if (quest.questType == MakeGoldFromCasino) return reported - 1;
    return engine::AddClamped(quest.curCounter, reported);
}

// Pays gold, or in the Outbreak ("EST") its coins or wheel tickets. `item` is only for analytics. `isMuteLog`
// has no effect. `hidesNumber` would stop the amount from floating up on the screen.
void PayQuestGold(int amount, std::string_view item) {
    DSystem& game = *DSystem::instance();
    if (!EventShortTimeController::IsInSpecialSpace())
        game.AddPayMoney(amount, TradeFeature::DailyQuest, /*isMuteLog=*/false, item);
    else if (DailyQuestManager::PaysEventCoins())
        game.AddESTCoin(amount, /*hidesNumber=*/false, TradeFeature::DailyQuest);
    else
        game.AddWheelTicket(amount, /*hidesNumber=*/false, TradeFeature::DailyQuest);
}

// What analytics get as the id of a quest that has none. "EASY" is for quests that are no longer in the
// tables.
std::string IdInTable(const DailyQuestData& quest) {
    const auto* row =
        QuestTable(engine::Index(quest.difficulty)).FindFirst([&](const DailyQuestRecord& record) {
            return record.counter == quest.counterObjective && record.descId == quest.descriptionId;
        });
    return row ? row->questId : "EASY";
}

void FeedPass(int experience) { PassSystem::instance()->DailyPassData().IncreaseEXP(experience); }

// The banner for this text is switched off, so players don't see it at present.
void Announce(const std::string& message) {
    if (!DTutorialManager::isTutorialPlay)
        DNofitication::instance()->ShowDailyQuest(DUtil::GetString(kQuestDoneText), message);
}

}  // namespace

// ---- The list

void DailyQuestManager::Init(bool force) {
    dataVersion = SettingsStore::GetInt(key_save_data_version, dataVersion);
    if (force || TodaysQuests().empty()) BuildList();
    // If a finished quest pays nothing, there is nothing to claim.
    for (DailyQuestData& quest : TodaysQuests())
        if (quest.status == DailyQuestStatus::DONE && PaysNothing(quest))
            quest.status = DailyQuestStatus::CLAIMED;
    CheckStreak();
    auto& start = EventShortTimeController::IsInSpecialSpace() ? eventListStart : StartGameTime;
    start = engine::Time::RealNow();
}

void DailyQuestManager::BuildList() {
    std::vector<DailyQuestData> quests;
    if (LOGIC_VERSION == 2) {
        // These quests all get the difficulty DEFAULT, whatever table they come from.
        for (const DailyQuestRecord* row : QuestTable(UpdateAndGetValidDailyQuestIndex()))
            quests.push_back(
                DailyQuestData::createDailyQuestData(QuestOwner(), DailyQuestDifficulty::DEFAULT, *row));
    } else {
        for (int table = 0; table < std::ssize(DailyQuestPerDifficulty); ++table) {
            const int available = QuestTable(table).CountAvailableQuest();
            AddRandomQuests(table, std::min(available, DailyQuestPerDifficulty[table]), quests);
        }
    }
    // The quests with the least gold come first.
    std::ranges::stable_sort(quests, [](const auto& a, const auto& b) { return a.CompareTo(b) < 0; });

    dataVersion = LOGIC_VERSION;
    SettingsStore::SetInt(key_save_data_version, dataVersion);
    ++listNumber;
    TodaysQuests() = std::move(quests);
    QuestOwner().dailyQuestClaimedBigReward() = false;
    QuestOwner().dailyQuestClaimedBigRewardX2() = false;
    DSystem::instance()->CallResetDailyQuest();
}

int DailyQuestManager::SelectedDailyQuest() { return SettingsStore::GetInt(kTodaysTableKey); }
void DailyQuestManager::SetSelectedDailyQuest(int table) { SettingsStore::SetInt(kTodaysTableKey, table); }

// The tables take turns: 0, 1, 2, 0 and so on. A table is left out if it needs something that the player
// hasn't unlocked, or that doesn't exist in the Outbreak.
int DailyQuestManager::UpdateAndGetValidDailyQuestIndex() {
    const bool isInEvent = EventShortTimeController::IsInSpecialSpace();
    const bool hasModes =
        IsModeOpen("RaidBoss") && IsModeOpen("Battle_FarmMode") && IsRaidBossCached() && IsFarmModeCached();
    int table = std::clamp(SelectedDailyQuest(), -1, kTableWithModes) + 1;  // after -1 comes table 0
    if (table == kTableWithCards && (isInEvent || !CardSystemController::IsOpen())) ++table;
    if (table == kTableWithModes && (isInEvent || !hasModes)) ++table;
    if (table > kTableWithModes) table = 0;
    // The Outbreak makes new lists far more often. They don't change whose turn it is in the normal game.
    if (!isInEvent) SetSelectedDailyQuest(table);
    return table;
}

void DailyQuestManager::CheckValidDailyQuest() {
    // In a loaded table, `rate` is the sum of all rates up to the row. If even this sum is 0, the tables no
    // longer offer this type of quest.
    const auto isRetired = [](const DailyQuestData& quest) {
        const int type = static_cast<int>(quest.questType);
        const DailyQuestRecord* row = QuestTable(engine::Index(quest.difficulty)).GetQuestByType(type);
        if (!row) row = QuestTable(0).GetQuestByType(type);
        return row && row->rate < 1;
    };
    if (std::ranges::any_of(TodaysQuests(), isRetired)) Init(/*force=*/true);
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
        // If a quest pays nothing, there is nothing to claim.
        quest.status = PaysNothing(quest) ? DailyQuestStatus::CLAIMED : DailyQuestStatus::DONE;
        game.CallQuestComplete();  // redraws the quest panel and the icon on the map
        NativeAdsManager::HandleGlobalEvent(NativeAdsEvent::QuestCompleted);
        game.SaveDailyQuestLocal();
        ShowNotifySuccess(quest);
        game.questManager->Counter(QuestType::CompletedDailyQuest);
    }
}

// Only the normal game has the quest to win several battles in a row. A loss in the Outbreak sets it back,
// too, so this function looks at the list of the normal game, wherever the player is.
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
    Announce(QuestText(quest.descriptionId, quest.counterObjective, quest.objectId, /*inCapitals=*/true));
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
        // Paying raises events. This copy stays valid even if one of their handlers sorts or replaces the
        // list.
        const DailyQuestData paid = quest;
        PayQuestGold(paid.rewardGold, paid.questId);
        // `spent` is a callback for negative amounts, so it isn't needed here.
        DSystem::instance()->AddGameMoney(paid.rewardMoney, TradeFeature::DailyQuest, /*isMuteLog=*/false,
                                          /*spent=*/{}, paid.questId);
        DSystem::instance()->CallQuestComplete();  // redraws the quest panel and the icon on the map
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
    return std::min(dataVersion == 2 ? kNeededOfWholeTable : kNeededOfRandom,
                    static_cast<int>(TodaysQuests().size()));
}

int DailyQuestManager::GOLD_FINISH_ALL_QUEST() {
    if (EventShortTimeController::IsInSpecialSpace()) return kBigRewardInEvent;
    // A card adds gold, and some more when it has awakened (its second effect). ActiveCard returns the card's
    // value times the number that it gets, so 1.0 gives the value itself.
    const int fromCard = engine::ToInt(CardSystemController::ActiveCard(CardStat::GoldInQuest, 1.0));
    const int fromAwakening = engine::ToInt(CardSystemController::ActiveCardAwaken(CardStat::GoldInQuest));
    return kBigReward + fromCard + fromAwakening + engine::ToInt(QuestOwner().goldBonusByGunSkin);
}

bool DailyQuestManager::CanClaimBigReward() const {
    return !TodaysQuests().empty() && CountFinishedQuest() >= NUM_QUEST_TO_CLAIM_GOLD() &&
           !QuestOwner().dailyQuestClaimedBigReward();
}

bool DailyQuestManager::ClaimBigReward() { return CanClaimBigReward() && PayBigReward(/*doubled=*/false); }

bool DailyQuestManager::ClaimBigRewardX2() {
    const bool hasEarned = CanClaimBigReward() || QuestOwner().dailyQuestClaimedBigReward();
    return hasEarned && !QuestOwner().dailyQuestClaimedBigRewardX2() && PayBigReward(/*doubled=*/true);
}

bool DailyQuestManager::PayBigReward(bool doubled) {
    return Trade{}.Make([&] {
        const int each = GOLD_FINISH_ALL_QUEST();
        const bool isFirst = !QuestOwner().dailyQuestClaimedBigReward();
        QuestOwner().dailyQuestClaimedBigReward() = true;
        const int times = (isFirst ? 1 : 0) + (doubled ? 1 : 0);
        QuestOwner().dailyQuestClaimedBigRewardX2() = doubled;
        PayQuestGold(each * times, std::to_string(each));
        // PayQuestGold has paid the gold. AddGold only shows it, with `pending` as soon as possible.
        const auto& panel = DailyQuestPanel::Instance;
        if (panel && !EventShortTimeController::IsInSpecialSpace())
            RewardReceivedManager::instance()->AddGold(each * times, panel->icGold->Position(),
                                                       /*pending=*/true);
        if (!isFirst || !IsPassRunning()) return;
        // The last row of the table is the experience for the big reward.
        const auto* bigReward = ConfigManager::instance()->configQuestPassEXP()->GetLastRecord();
        if (bigReward) FeedPass(bigReward->dailyQuest_EXP);
    });
}

// Until the guide has introduced the quest pass (FirstShow), quests give no experience for it.
bool DailyQuestManager::IsPassRunning() {
    return !EventShortTimeController::IsInSpecialSpace() &&
           PassSystem::instance()->RemainTime_DailyPass() > 0 && !QuestPassFlow::FirstShow.Get();
}

// A quest without an id shows the usual experience, but gives none (FeedsPass).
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
