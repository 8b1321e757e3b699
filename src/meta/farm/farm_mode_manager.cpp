#include "meta/farm/farm_mode_manager.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/battles/config_battle_farm_mode.h"
#include "config/tables/enemies/config_zombie.h"
#include "engine/data/settings_store.h"
#include "engine/math/numbers.h"
#include "game/d_system.h"
#include "game/save/stored_value.h"
#include "game/trade.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "meta/boosters/booster_manager.h"
#include "meta/power/best_damage.h"
#include "meta/quests/daily_quest_manager.h"
#include "terms/quest_type.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/mission/mission_info_view.h"

namespace Orvale {

using engine::DateTime, engine::TimeSpan;

DESCRIBE(UserFarmModeData, tickTime_RestartLimit, current_LimitPlay, current_LimitPlay_Ads, currentMission,
         highestDamage, damageScale, timeStartMembership, membershipsInRow, otherMembership, otherInRow,
         powerNeeded)
DESCRIBE(FarmModeManager, FARMMODE_REWARD_MULTIPLY_BASE, FARMMODE_REWARD_MULTIPLY_BONUS,
         FARMMODE_GAMECOUNTDOWN_BASE, FARMMODE_GAMECOUNTDOWN_BONUS, FARMMODE_MAX_LIMIT_PERDAYS,
         FARMMODE_ZOMBIEHP_SCALE, farmMode_CountDownTime, EnrollMembership, CheatAddLimitPerDay,
         CheatAddLevel)

namespace {

constexpr const char* FARMMODE_PREF_KEY = "farmmode_data";
constexpr StoredJson<UserFarmModeData> kFarmRecord{{{FARMMODE_PREF_KEY, Space::Normal}}};
constexpr TimeSpan kMembership{14 * TimeSpan::kDay};

TimeSpan Memberships(int count) { return TimeSpan(count * kMembership.ticks); }
TimeSpan LeftOf(const DateTime& membership) { return kMembership - (DayTries::Now() - membership); }

ConfigBattleFarmMode& FarmLevels() { return *ConfigManager::instance()->configBattleFarmMode(); }
int ExistingLevel(int level) { return std::max(std::min(level, FarmModeManager::Levels()), 1); }

}  // namespace

// ---- The record

FarmModeManager::FarmModeManager() = default;
FarmModeManager::~FarmModeManager() = default;

UserFarmModeData& FarmModeManager::Record() {
    if (userFarmModeData) return *userFarmModeData;
    Orvale::UserFarmModeData data = kFarmRecord.Get();
    if (kFarmRecord.text.Get().empty())
        data.current_LimitPlay = data.current_LimitPlay_Ads = FARMMODE_MAX_LIMIT_PERDAYS;
    data.highestDamage *= BringToScale(data.damageScale, DSystem::instance()->userData->gunLevel);
    SetUserFarmModeData(data);
    return *userFarmModeData;
}

void FarmModeManager::SetUserFarmModeData(const Orvale::UserFarmModeData& data) {
    userFarmModeData = data;
    userFarmModeData->currentMission = ExistingLevel(data.currentMission);
    kFarmRecord.Set(*userFarmModeData);
}

void FarmModeManager::Save() {
    const engine::SettingsStore::OneFlush oneFlush;
    kFarmRecord.Set(Record());
    DSystem::instance()->SaveGameLocal();
}

// ---- The day

DayTries FarmModeManager::Tries() {
    Orvale::UserFarmModeData& data = Record();
    return {data.current_LimitPlay, data.current_LimitPlay_Ads, data.tickTime_RestartLimit,
            DSystem::instance()->userData->hijackTicket, &DSystem::AddHijackTicket};
}

std::optional<TimeSpan> FarmModeManager::UpdateDay() {
    return Tries().StartDueDay([this] { Save(); }, [this] { GenerateNewLimit(); });
}

void FarmModeManager::GenerateNewLimit() {
    Record().current_LimitPlay = FreePlaysADay();
    Record().current_LimitPlay_Ads = 1;
    Record().tickTime_RestartLimit = DayTries::NextMidnight();
    Save();
}

void FarmModeManager::CheatAddLimitPerDay(int limit, bool adLimit) {
    (adLimit ? Record().current_LimitPlay_Ads : Record().current_LimitPlay) += limit;
    Save();
}

void FarmModeManager::CheatAddLevel(int level) {
    levelByCheat = Record().currentMission = ExistingLevel(level);
    DSystem& game = *DSystem::instance();
    if (game.gameCurState == GameState::GAME_STATE_MAP) game.current_FarmModeMission = levelByCheat;
    Save();
}

// ---- The membership

std::optional<TimeSpan> FarmModeManager::MembershipRemainTime() {
    FollowClock();
    const auto& start = Record().timeStartMembership;
    const TimeSpan left = start ? LeftOf(*start) : TimeSpan();
    return left > TimeSpan() ? std::optional(left) : std::nullopt;
}

// A clock that was wrong has begun a membership at another time, or is wrong now.
void FarmModeManager::FollowClock() {
    Orvale::UserFarmModeData& data = Record();
    auto& start = data.timeStartMembership;
    auto& other = data.otherMembership;
    int& inRow = data.membershipsInRow;
    if (!start) return;
    const TimeSpan left = LeftOf(*start), leftOfOther = other ? LeftOf(*other) : TimeSpan();
    const bool otherRuns = leftOfOther > TimeSpan() && leftOfOther <= Memberships(data.otherInRow);
    if (inRow == 0) inRow = std::max(static_cast<int>(left.ticks / kMembership.ticks) + 1, 1);
    const bool beginsInFuture = left > Memberships(inRow);
    if (beginsInFuture && otherRuns) {
        start = *std::exchange(other, std::nullopt) + Memberships(inRow);
        inRow += data.otherInRow;
    } else if (beginsInFuture) {
        other = std::exchange(start, DayTries::Now() + Memberships(inRow - 1));
        data.otherInRow = inRow;
    } else if (otherRuns && leftOfOther > left) {
        // The earlier one goes on, and those bought since are added.
        start = *std::exchange(other, std::nullopt) + Memberships(inRow - data.otherInRow);
    } else if (other && left > TimeSpan() && left < TimeSpan(kMembership.ticks / 2)) {
        other.reset();  // half of it has run down, as with a clock that is right
    } else {
        return;
    }
    Save();
}

void FarmModeManager::EnrollMembership() {
    const bool isMember = MembershipRemainTime().has_value();
    Orvale::UserFarmModeData& data = Record();
    if (!isMember) {
        ++data.current_LimitPlay;
        data.otherMembership = data.timeStartMembership;
        data.otherInRow = std::exchange(data.membershipsInRow, 0);
    }
    data.timeStartMembership = {isMember ? *data.timeStartMembership + kMembership : DayTries::Now()};
    ++data.membershipsInRow;
    Save();
}

float FarmModeManager::FARMMODE_REWARD_MULTIPLY() {
    return FARMMODE_REWARD_MULTIPLY_BASE + (MembershipRemainTime() ? FARMMODE_REWARD_MULTIPLY_BONUS : 0);
}

float FarmModeManager::FARMMODE_GAMECOUNTDOWN() {
    return FARMMODE_GAMECOUNTDOWN_BASE + (MembershipRemainTime() ? FARMMODE_GAMECOUNTDOWN_BONUS : 0);
}

// ---- The chosen level

int FarmModeManager::Levels() { return FarmLevels().count(); }

int FarmModeManager::LevelToOpen() {
    if (levelByCheat > 0) return levelByCheat;
    int level = Levels();
    while (level > 1 && PowerFor(level) < Record().powerNeeded) --level;
    return level;
}

bool FarmModeManager::HasPower() { return PowerFor(DSystem::instance()->current_FarmModeMission) >= 1; }

double FarmModeManager::PowerFor(int level) {
    return MissionInfoView::PowerInBattle() / RequiredPower(*BattleOf(level), MissionType::Normal);
}

BattleConfig* FarmModeManager::GetCurBattleConfig() {
    return BattleOf(DSystem::instance()->current_FarmModeMission);
}

BattleConfig* FarmModeManager::BattleOf(int number) {
    const ConfigBattleFarmModeRecord* level = FarmLevels().GetRecordById(number);
    const BattleConfig* mission =
        level ? DSystem::instance()->GetMainMissionBattleConfigById(level->battleInfoId) : nullptr;
    if (!mission) return nullptr;
    std::unique_ptr<BattleConfig>& battle = battles[level->id];
    if (battle) return battle.get();
    battle = std::make_unique<BattleConfig>(mission->Clone());
    battle->bossID = level->bossId;
    battle->idPosition = level->idPosition;
    battle->gamemoney = level->gamemoney;
    battle->SpawnV2 = 1;
    battle->type = battle->gift = "";  // special rules and portals are only for the mission itself
    // The car bears as much as the power that the level's card asks for.
    battle->suggestGunLevel =
        GunLevelFor(RequiredPower(*battle, MissionType::Normal), battle->suggestGunLevel);
    return battle.get();
}

int FarmModeManager::Multiplied(int cash, float factor) {
    return engine::RoundToInt(engine::RoundToEven(factor * static_cast<float>(cash) * 100.0) / 100);
}

int FarmModeManager::Reward() {
    const BattleConfig* battle = GetCurBattleConfig();
    return battle ? Multiplied(battle->gamemoney, FARMMODE_REWARD_MULTIPLY()) : 0;
}

MissingBundles FarmModeManager::GetSceneToDownload() {
    MissingBundles missing{
        .zombies = {ConfigManager::instance()->configZombie()->GetBundleName(ZombieModel::Humvee_1)}};
    for (const ConfigBattleFarmModeRecord* level : FarmLevels()) missing.AddSceneAt(level->idPosition);
    missing.AddEquippedGuns();
    return missing;
}

// ---- Fighting and sweeping

void FarmModeManager::OnClickStartBattle_FarmMode() {
    DSystem& game = *DSystem::instance();
    const BattleConfig* battle = GetCurBattleConfig();
    if (!battle || game.playedFarmMode || (Left(Payment::Free) < 1 && Left(Payment::Ticket) < 1)) return;
    game.SetMissiontype(MissionType::FarmMode);
    game.dailyQuestManager->Counter(DailyQuestType::PlayHijack);
    game.playedFarmMode = true;
    game.GetAllZbTypeInBattle(*battle, {}, true);
    SetTimeFarmMode();
    ControlMapHelper::ShowBattleNotification();
}

bool FarmModeManager::TakeAdPlay() {
    UpdateDay();  // one that is due would take the play back
    if (!Tries().TakeAd()) return false;
    Save();
    return true;
}

void FarmModeManager::OnClickStartBattleByAds() {
    if (TakeAdPlay()) OnClickStartBattle_FarmMode();
}

// It also learns what would have been just enough: some guns do little to a single target.
void FarmModeManager::DoneMission(bool isWin, double damage, double share) {
    Orvale::UserFarmModeData& data = Record();
    const int level = DSystem::instance()->current_FarmModeMission;
    const double power = PowerFor(level);
    data.highestDamage = std::max(data.highestDamage, damage);
    if (isWin) {
        Tries().Spend(Left(Payment::Free) >= 1 ? Payment::Free : Payment::Ticket);
        data.currentMission = std::max(data.currentMission, ExistingLevel(level + 1));
        const double inTime = power * (1 - farmMode_CountDownTime / FARMMODE_GAMECOUNTDOWN());
        data.powerNeeded = std::max(std::min(inTime, data.powerNeeded), 1.0);
    } else {
        data.powerNeeded = std::max(power / std::max(share, 0.5), data.powerNeeded);
    }
    Save();
}

std::optional<int> FarmModeManager::Sweep(Payment payment) {
    DSystem& game = *DSystem::instance();
    const int reward = Reward();
    const float boost = BoosterManager::ActiveValue(BoosterType::Cash);
    const int cash = reward + engine::ToInt(boost * static_cast<float>(reward));
    const bool isPaid = Trade{.allowed = [&] {
                            return reward > 0 && HasPower() && MembershipRemainTime() && Left(payment) >= 1;
                        }}.Make([&] {
        Tries().Spend(payment);
        kFarmRecord.Set(Record());
        if (boost > 0) BoosterManager::Consume(BoosterType::Cash);
        game.AddGameMoneyInvi(cash, TradeFeature::EndBattle);
        game.dailyQuestManager->Counter(DailyQuestType::PlayHijack);
    });
    return isPaid ? std::optional(cash) : std::nullopt;
}

}  // namespace Orvale
