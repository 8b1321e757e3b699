#include "liveops/raid_boss/raid_boss_manager_qz2.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/liveops/config_raid_boss_scales.h"
#include "config/tables/liveops/config_raid_pass.h"
#include "config/tables/liveops/config_raidboss.h"
#include "core/is_one_of.h"
#include "engine/core/log.h"
#include "engine/math/numbers.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "game/save/stored_value.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "liveops/passes/pass_system.h"
#include "liveops/raid_boss/raid_boss_qz2_view.h"
#include "loading/download_manager.h"
#include "meta/boxes/owed_prizes.h"
#include "meta/farm/pop_up_sweep.h"
#include "meta/power/best_damage.h"
#include "meta/quests/daily_quest_manager.h"
#include "services/ads/ad_video_manager.h"
#include "terms/quest_type.h"
#include "ui/gui_manager.h"
#include "ui/screens/mission/battle_needs.h"
#include "ui/screens/wrappers/screens.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(RaidBossSaveData_QZ2, configId, current_RaidBoss_Id, current_RaidBoss_mileStone,
         raidBoss_Limit_Perday, raidBoss_Limit_Ads_Perday, raidBoss_StartTimeTicks, timeGenerateNewBoss,
         current_Boss_Index, lst_Boss_Id, lst_Highest_Damage, lst_LastBattle_Damage, lst_BossMileStone,
         damageScale)

namespace {

constexpr int kRaidSweptText = 101909;
// Seconds for a "-1" that floats over the tickets. Without effect, because DayTries::Spend hides this number.
constexpr float kTicketAtStart = 0.5f, kTicketAtSweep = 2;
constexpr bool kRefreshView = true;
constexpr bool kBestMilestone = true;  // calculates a reward for the player's best raid, not for this battle
// Space::Normal stands for the values of the normal game. The Outbreak, an event, has values of its own.
constexpr StoredJson<std::vector<ClaimedPair>> kClaimedOfPass{
    {{"raidpass_listclaimed_reward", Space::Normal}}};
// The bundles of all bosses of the daily raid. See "Add a boss to the daily raid" in docs/raids.md.
constexpr const char* kRaidBundles[] = {"Z_Rocky2022",  "Z_Chief", "Z_Chief2023",
                                        "Z_Sailor2022", "Z_Queen", "Z_Queen2024"};

const ConfigRaidboss& Raids() { return *ConfigManager::instance()->configRaidboss(); }

// The entry, or an empty value beyond the end of the list.
template <class T>
T EntryAt(const std::vector<T>& list, std::size_t index) {
    return index < list.size() ? list[index] : T{};
}

}  // namespace

RaidBossManager_QZ2::RaidBossManager_QZ2() {
    RaidBossSaveData_QZ2& data = current_SaveData_RaidBoss_QZ2;
    data.raidBoss_StartTimeTicks = data.timeGenerateNewBoss = DayTries::Now().Ticks();
}
RaidBossManager_QZ2::~RaidBossManager_QZ2() = default;

// ---- The record

void RaidBossManager_QZ2::Keep() const {
    DSystem::instance()->userData->raidBoss_SaveData_QZ2 = engine::ToJson(current_SaveData_RaidBoss_QZ2);
}

void RaidBossManager_QZ2::Save() const {
    Keep();
    DSystem::instance()->SaveGameLocal();
}

bool RaidBossManager_QZ2::Read(const std::string& stored) {
    if (stored.empty()) return false;
    try {
        engine::FromJson(current_SaveData_RaidBoss_QZ2, stored);
        return true;
    } catch (const engine::Error& error) {
        engine::log::Error("the record of the raid is damaged: " + std::string(error.what()));
        current_SaveData_RaidBoss_QZ2 = {};
        return false;
    }
}

void RaidBossManager_QZ2::Init() {
    DSystem& game = *DSystem::instance();
    RaidBossSaveData_QZ2& data = current_SaveData_RaidBoss_QZ2;
    data.damageScale = 0;  // stays 0 if the save is older than this field
    const bool isRead = Read(game.userData->raidBoss_SaveData_QZ2);
    // In older versions guns did more damage. BringToScale gives the factor for damage from that time.
    const double scale = BringToScale(data.damageScale, game.userData->gunLevel);
    for (auto* damages : {&data.lst_Highest_Damage, &data.lst_LastBattle_Damage})
        for (double& damage : *damages) damage *= scale;
    if (!isRead) {
        GenerateNewBoss(kRefreshView);
    } else {
        game.raidbossInfo = Raids().GetRecordById(data.configId);
        // If an update has removed today's boss from the table, the first boss takes his place until
        // midnight.
        if (!game.raidbossInfo) TakeBoss(*Raids().GetBossByIndexConfig(0));
    }
    indexCurrentBoss = IndexOfBoss();
    highestDamage = data.lst_Highest_Damage[indexCurrentBoss];
    lastBattleDamage = data.lst_LastBattle_Damage[indexCurrentBoss];
}

std::size_t RaidBossManager_QZ2::IndexOfBoss() {
    RaidBossSaveData_QZ2& data = current_SaveData_RaidBoss_QZ2;
    const std::int64_t boss = DSystem::instance()->raidbossInfo->bossId;
    const auto found = std::ranges::find(data.lst_Boss_Id, boss);
    const std::size_t index = found - data.lst_Boss_Id.begin();
    if (found == data.lst_Boss_Id.end()) data.lst_Boss_Id.push_back(boss);
    const std::size_t count = data.lst_Boss_Id.size();
    data.lst_Highest_Damage.resize(count);
    data.lst_LastBattle_Damage.resize(count);
    data.lst_BossMileStone.resize(count);  // in older saves this list is empty
    return index;
}

// ---- The boss of the day

// Makes this boss today's boss.
void RaidBossManager_QZ2::TakeBoss(RaidbossRecord& boss) {
    RaidBossSaveData_QZ2& data = current_SaveData_RaidBoss_QZ2;
    DSystem::instance()->raidbossInfo = &boss;
    data.configId = boss.id;
    data.current_RaidBoss_Id = boss.bossId;
    data.current_RaidBoss_mileStone = 0;
    indexCurrentBoss = IndexOfBoss();
    ClearBattle();
}

// Takes the next boss of the table, and gives the player a new day's tries.
void RaidBossManager_QZ2::GenerateNewBoss(bool refreshView) {
    RaidBossSaveData_QZ2& data = current_SaveData_RaidBoss_QZ2;
    const int index = data.current_Boss_Index < Raids().count() ? data.current_Boss_Index : 0;
    data.current_Boss_Index = (index + 1) % Raids().count();
    TakeBoss(*Raids().GetBossByIndexConfig(index));
    data.raidBoss_StartTimeTicks = DayTries::Now().Ticks();
    data.timeGenerateNewBoss = DayTries::NextMidnight();
    data.raidBoss_Limit_Perday = data.raidBoss_Limit_Ads_Perday = DDefine::RAIDBOSS_QZ2_LIMIT_PLAY_PERDAY;
    Save();
    if (refreshView) GUIManager::instance()->RefreshView(Screen_RaidBossView::DescribedType());
}

std::int64_t RaidBossManager_QZ2::GetCurrentRemainTime_RaidBoss() {
    const DayTries tries = Tries();
    const std::int64_t left = tries.nextDay - DayTries::Now().Ticks();
    tries.StartDueDay(/*save=*/[this] { Save(); }, /*begin=*/[this] { GenerateNewBoss(kRefreshView); });
    return left;
}

// The name is misleading: the command chooses the boss of the next day. Today's boss stays, and the player
// gets new tries. An index outside of the table counts as 0, and so does that of the table's last boss.
void RaidBossManager_QZ2::GenerateBossByIndex(int index) {
    RaidBossSaveData_QZ2& data = current_SaveData_RaidBoss_QZ2;
    RaidbossRecord& boss = *DSystem::instance()->raidbossInfo;
    const bool isAllowed = index > 0 && index < Raids().count() - 1;
    data.current_Boss_Index = isAllowed ? index : 0;
    TakeBoss(boss);
    data.raidBoss_StartTimeTicks = DayTries::Now().Ticks();
    data.raidBoss_Limit_Perday = data.raidBoss_Limit_Ads_Perday = boss.limitPerDay;
    Save();
    GUIManager::instance()->RefreshView(Screen_RaidBossView::DescribedType());
}

// The game can owe the player a try for an ad, and pays it on the map, before he has opened the raid's
// screen. So this function reads the record first if necessary. Otherwise the next Keep would overwrite it
// with an empty one.
DayTries RaidBossManager_QZ2::Tries() {
    RaidBossSaveData_QZ2& data = current_SaveData_RaidBoss_QZ2;
    if (data.lst_Boss_Id.empty()) Init();
    return {data.raidBoss_Limit_Perday, data.raidBoss_Limit_Ads_Perday, data.timeGenerateNewBoss,
            DSystem::instance()->userData->raidBossTicket, &DSystem::AddRaidBossTicket};
}

// The result of Tries refers to the fields of the record, so these two commands change the record.
void RaidBossManager_QZ2::CheatAddLimitPerDay(int amount) {
    Tries().free += amount;
    Save();
}

void RaidBossManager_QZ2::CheatAddLimitAdsPerDay(int amount) {
    Tries().ads += amount;
    Save();
}

bool RaidBossManager_QZ2::TakeAdTry() {
    GetCurrentRemainTime_RaidBoss();  // begins a new day if it is due; later that would reset the tries
    // TakeAd already changes the tries, so that Make only has to keep the record.
    return Trade{.allowed = [this] { return Tries().TakeAd(); }}.Make([this] { Keep(); });
}

// ---- Fighting and sweeping

// Pays for the battle with a free try or a ticket. A try for an ad doesn't count here, because TakeAdTry
// makes a free try of it after the ad. `playedRaidBoss` stays true until the raid's screen shows again, so a
// second tap on the button does nothing.
bool RaidBossManager_QZ2::StartRaidBossMission() {
    DSystem& game = *DSystem::instance();
    const auto payment = Tries().Next();
    const auto allowed = [&] { return !game.playedRaidBoss && payment && payment != Payment::Ad; };
    return Trade{.allowed = allowed}.Make([&] {
        game.playedRaidBoss = true;
        Tries().Spend(*payment, kTicketAtStart);
        ClearBattle();
        Keep();
        game.dailyQuestManager->Counter(DailyQuestType::PlayRaidboss);
    });
}

// Sweeps: the player gets the reward of his best raid against this boss without a fight. The popup only shows
// what has already been paid.
bool RaidBossManager_QZ2::OnShowPopUpSweep(Payment payment) {
    const int cash = engine::ToInt(CalculateCashReward(kBestMilestone));
    const Prize box = BoxReward(kBestMilestone);
    const auto allowed = [&] {
        return PassSystem::instance()->HasRunningRaidPass() && Tries().Left(payment) >= 1;
    };
    const bool isPaid = Trade{.allowed = allowed}.Make([&] {
        Tries().Spend(payment, kTicketAtSweep);
        Keep();
        // No number floats up for this cash, because the popup shows the amount.
        DSystem::instance()->AddGameMoneyInvi(cash, TradeFeature::EndBattle_RaidBoss);
        OwedPrizes::Add(box);
        DSystem::instance()->dailyQuestManager->Counter(DailyQuestType::PlayRaidboss);
        IncreaseRaidPassEXP();
    });
    if (!isPaid) return false;
    PopUpSweep::Open(kRaidSweptText, cash, box);
    if (action_SweepComplete) action_SweepComplete();
    return true;
}

void RaidBossManager_QZ2::IncreaseRaidPassEXP() {
    DSystem::instance()->isGameResourceChanged = true;  // otherwise SaveGame would do nothing
    if (RaidBoss_QZ2_View::Instance) RaidBoss_QZ2_View::Instance->WaitingShowEffectEXPIncrease = true;
    UserRaidPassData& pass = PassSystem::instance()->RaidPassData();
    pass.IncreaseEXP();
    pass.SaveDataPass();
    DSystem::instance()->SaveGame();
}

// ---- In battle

void RaidBossManager_QZ2::ClearBattle() {
    totalDamage = damage_PerMilestone = current_Damage_MileStone = 0;
    bossMilestone_inBattle = 0;
    startCountDown = false;
    CurrentRaidBoss = nullptr;
    raidBoss_TimeCountDown = DSystem::instance()->raidbossInfo->battleTime;
}

void RaidBossManager_QZ2::SetUpMileStone(double damageMileStone, ZombieBase* raidBoss) {
    current_Damage_MileStone = damageMileStone;
    if (!CurrentRaidBoss) CurrentRaidBoss = raidBoss;
}

void RaidBossManager_QZ2::CountDamage(double damage) {
    if (DSystem::instance()->endBattle) return;  // the result is booked, but a rocket may still be in the air
    totalDamage += damage;
    damage_PerMilestone += damage;
    if (current_Damage_MileStone <= damage_PerMilestone) IncreaseMilesTone();
}

// The boss's bar is full, so he gets new health, and more than before. Damage beyond the milestone is lost.
void RaidBossManager_QZ2::IncreaseMilesTone() {
    damage_PerMilestone = 0;
    ++bossMilestone_inBattle;
    current_SaveData_RaidBoss_QZ2.current_RaidBoss_mileStone = bossMilestone_inBattle;
    Keep();
    if (CurrentRaidBoss) CurrentRaidBoss->ResetHP();
    if (action_ResetBossHP) action_ResetBossHP();
}

float RaidBossManager_QZ2::RaidbossRatio() const {
    return raidBoss_TimeCountDown / DSystem::instance()->raidbossInfo->battleTime;
}

// ---- Rewards

void RaidBossManager_QZ2::SaveHighestDamage(double damage, int mileStone) {
    RaidBossSaveData_QZ2& data = current_SaveData_RaidBoss_QZ2;
    const std::size_t i = indexCurrentBoss;
    data.lst_Highest_Damage.at(i) = std::max(data.lst_Highest_Damage.at(i), damage);
    data.lst_BossMileStone.at(i) = std::max(data.lst_BossMileStone.at(i), mileStone);
    data.lst_LastBattle_Damage.at(i) = damage;
    Keep();
}

int RaidBossManager_QZ2::GetMileStoneCurrentBoss() const {
    return EntryAt(current_SaveData_RaidBoss_QZ2.lst_BossMileStone, indexCurrentBoss);
}

// The parameter's name is misleading: it asks for the best result against the current boss, not for the
// milestones of the current battle.
int RaidBossManager_QZ2::MileStone(bool getCurrentMileStone) const {
    return getCurrentMileStone ? GetMileStoneCurrentBoss() : bossMilestone_inBattle;
}

ConfigRewardScaleRaidBossRecord RaidBossManager_QZ2::GetRaidBossRewardScale() const {
    // Unlike GetRecordById, this function takes the boss's id, not that of the raid.
    const auto* boss = Raids().GetRaidBossRecordById(current_SaveData_RaidBoss_QZ2.current_RaidBoss_Id);
    const auto& scales = *ConfigManager::instance()->configRewardScaleRaidboss();
    return boss ? scales.GetRaidBossRewardScaleRewardById(boss->rewardScaleId)
                : ConfigRewardScaleRaidBossRecord();
}

// The first milestone pays `cashStart`. Each further one pays more, by `cashRatio` per cent of `cashStart`.
// The beginning of the raid counts as milestone 0 and pays too, so the player gets cash even if he reaches no
// milestone. `cashBase` is added once.
float RaidBossManager_QZ2::CalculateCashReward(bool getCurrentMileStone) const {
    const ConfigRewardScaleRaidBossRecord scale = GetRaidBossRewardScale();
    const float growth = static_cast<float>(scale.cashRatio) / 100;
    float sum = 0;
    for (int i = 0; i <= MileStone(getCurrentMileStone); ++i)
        sum += (growth * static_cast<float>(i - 1) + 1) * static_cast<float>(scale.cashStart);
    return sum + static_cast<float>(scale.cashBase);
}

// When the box is opened, the number of cards is calculated from the milestone and the reward scale. So here
// `amount` is the milestone, and `id` is that of the reward scale.
Prize RaidBossManager_QZ2::BoxReward(bool getCurrentMileStone) const {
    return {.kind = Prize::Kind::Box,
            .id = GetRaidBossRewardScale().id,
            .amount = MileStone(getCurrentMileStone),
            .location = BoxEarnLocation::RAIDBOSS};
}

const ConfigRaidBossBoxGachaRecord* RaidBossManager_QZ2::CalculateBoxGachaReward() const {
    return ConfigManager::instance()->configRaidBossBoxGacha()->GetConfigByMilestone(bossMilestone_inBattle);
}

// ---- Bundles

std::vector<std::string> RaidBossManager_QZ2::GetZombieToDownload() {
    DownloadManager& downloads = *DownloadManager::Instance();
    MissingBundles missing;  // collects the bundles that are not on the device yet
    missing.AddEquippedGuns();
    std::vector<std::string> names;
    // Skips bundles that the game's list of bundles lacks, and those that are already on the device.
    for (const char* bundle : kRaidBundles)
        if (downloads.IsBundleValid(bundle) && !downloads.IsBundleCachedShort(bundle))
            names.push_back(bundle);
    names.insert(names.end(), missing.guns.begin(), missing.guns.end());
    return names;
}

std::vector<std::string> RaidBossManager_QZ2::GetSceneToDownload() {
    MissingBundles missing;
    for (const RaidbossRecord* raid : Raids()) missing.AddScene(raid->scene);
    return missing.scenes;
}

std::vector<std::string> RaidBossManager_QZ2::GetListBundleNames() {
    std::vector<std::string> names = GetZombieToDownload();
    for (const std::string& scene : GetSceneToDownload())
        if (!IsOneOf(scene, names)) names.push_back(scene);
    names.insert(names.end(), {"CardSystem", "CardAwakenSystem"});
    return names;
}

// ---- An older list of the raid pass's claims, which nothing uses now

std::vector<ClaimedPair> RaidBossManager_QZ2::LstClaimed_RewardPass() const {
    const std::vector<ClaimedPair> claimed = kClaimedOfPass.Get();
    const int tiers = ConfigManager::instance()->configRaidPass()->count();
    return claimed.empty() ? std::vector<ClaimedPair>(static_cast<std::size_t>(tiers)) : claimed;
}

void RaidBossManager_QZ2::SetLstClaimed_RewardPass(const std::vector<ClaimedPair>& claimed) const {
    kClaimedOfPass.Set(claimed);
}

}  // namespace Orvale
