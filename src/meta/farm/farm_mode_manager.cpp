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

// In this file, the farm mode is the hijack that players know. A level is one of its cars.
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
// The Outbreak event has a save of its own. `Normal` means that this record isn't part of it.
constexpr StoredJson<UserFarmModeData> kFarmRecord{{{FARMMODE_PREF_KEY, Space::Normal}}};
constexpr TimeSpan kMembership{14 * TimeSpan::kDay};
constexpr int kAdPlaysADay = 1;

TimeSpan Memberships(int count) { return TimeSpan(count * kMembership.ticks); }
// The time until the end of the membership that begins at `start`, which may lie in the future. Below 0 if
// the membership is over.
TimeSpan LeftOf(const DateTime& start) { return kMembership - (DayTries::Now() - start); }

ConfigBattleFarmMode& FarmLevels() { return *ConfigManager::instance()->configBattleFarmMode(); }
// The nearest level that exists.
int ExistingLevel(int level) { return std::max(std::min(level, FarmModeManager::Levels()), 1); }

}  // namespace

// ---- The record

FarmModeManager::FarmModeManager() = default;
FarmModeManager::~FarmModeManager() = default;

UserFarmModeData& FarmModeManager::Record() {
    if (userFarmModeData) return *userFarmModeData;
    Orvale::UserFarmModeData data = kFarmRecord.Get();
    const bool isNewPlayer = kFarmRecord.text.Get().empty();
    if (isNewPlayer) {
        data.current_LimitPlay = FARMMODE_MAX_LIMIT_PERDAYS;
        data.current_LimitPlay_Ads = FARMMODE_MAX_LIMIT_PERDAYS;
    }
    // Older versions stored the damage on another scale. BringToScale also notes the change in `damageScale`.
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
    const engine::SettingsStore::OneFlush oneFlush;  // writes the record and the save to the disk together
    kFarmRecord.Set(Record());
    DSystem::instance()->SaveGameLocal();
}

// ---- The plays of a day

// The result has references to the fields of the record. A play that is spent through the result is therefore
// taken from the record.
DayTries FarmModeManager::Tries() {
    Orvale::UserFarmModeData& data = Record();
    return {data.current_LimitPlay, data.current_LimitPlay_Ads, data.tickTime_RestartLimit,
            DSystem::instance()->userData->hijackTicket, &DSystem::AddHijackTicket};
}

std::optional<TimeSpan> FarmModeManager::UpdateDay() {
    return Tries().StartDueDay(/*save=*/[this] { Save(); }, /*begin=*/[this] { GenerateNewLimit(); });
}

void FarmModeManager::GenerateNewLimit() {
    Record().current_LimitPlay = FreePlaysADay();
    Record().current_LimitPlay_Ads = kAdPlaysADay;
    Record().tickTime_RestartLimit = DayTries::NextMidnight();
    Save();
}

void FarmModeManager::CheatAddLimitPerDay(int limit, bool adLimit) {
    int& playsLeft = adLimit ? Record().current_LimitPlay_Ads : Record().current_LimitPlay;
    playsLeft += limit;
    Save();
}

void FarmModeManager::CheatAddLevel(int level) {
    levelByCheat = ExistingLevel(level);
    Record().currentMission = levelByCheat;
    DSystem& game = *DSystem::instance();
    // A battle that is already running keeps its level.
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

// Makes sure that the player loses no membership if the clock was wrong when he bought it, or is wrong now.
// For that the record can hold two rows of memberships: the current one, and another one that was given up
// because it did not fit the clock. A row fits if it is running and has no more time left than the player has
// bought. There are four cases in which something changes:
// 1. The current row has more time left than the player has bought, and the other row fits the clock. Then
//    the other row goes on, and the current memberships are added to its end.
// 2. The current row has too much time left, and no other row fits. Then the current row begins anew now, and
//    its old start is kept as that of the other row.
// 3. Both rows fit, but the other row ends later. Then the other row goes on, and the memberships that were
//    bought since it was given up are added to its end.
// 4. Less than half of the last membership is left. The clock has been right for a week, so the other row is
//    forgotten.
void FarmModeManager::FollowClock() {
    Orvale::UserFarmModeData& data = Record();
    auto& start = data.timeStartMembership;
    auto& otherStart = data.otherMembership;
    int& inRow = data.membershipsInRow;
    if (!start) return;
    const TimeSpan left = LeftOf(*start);
    const TimeSpan leftOfOther = otherStart ? LeftOf(*otherStart) : TimeSpan();
    const bool otherFits = leftOfOther > TimeSpan() && leftOfOther <= Memberships(data.otherInRow);
    // A save of an older version has no count. Then the count follows from the time that is left.
    if (inRow == 0) inRow = std::max(static_cast<int>(left.ticks / kMembership.ticks) + 1, 1);
    const bool hasTooMuchLeft = left > Memberships(inRow);
    if (hasTooMuchLeft && otherFits) {
        start = *otherStart + Memberships(inRow);
        otherStart.reset();
        inRow += data.otherInRow;
    } else if (hasTooMuchLeft) {
        otherStart = start;
        start = DayTries::Now() + Memberships(inRow - 1);  // when the last membership of the row begins
        data.otherInRow = inRow;
    } else if (otherFits && leftOfOther > left) {
        start = *otherStart + Memberships(inRow - data.otherInRow);
        otherStart.reset();
    } else if (otherStart && left > TimeSpan() && left < TimeSpan(kMembership.ticks / 2)) {
        otherStart.reset();
    } else {
        return;
    }
    Save();
}

void FarmModeManager::EnrollMembership() {
    const bool isMember = MembershipRemainTime().has_value();
    Orvale::UserFarmModeData& data = Record();
    if (!isMember) {
        ++data.current_LimitPlay;  // members have one more free play each day, and the first one today
        // The old membership may only seem to be over because the clock is wrong: see FollowClock.
        data.otherMembership = data.timeStartMembership;
        data.otherInRow = data.membershipsInRow;
        data.membershipsInRow = 0;
    }
    const DateTime start = isMember ? *data.timeStartMembership + kMembership : DayTries::Now();
    data.timeStartMembership = start;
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
    while (level > 1 && PowerRatio(level) < Record().powerNeeded) --level;
    return level;
}

bool FarmModeManager::HasPower() { return PowerRatio(DSystem::instance()->current_FarmModeMission) >= 1; }

// A level asks for as much power as the mission of the campaign from which it takes its values. `level` must
// exist, which is true of every level that the card can show.
double FarmModeManager::PowerRatio(int level) {
    return MissionInfoView::PowerInBattle() / RequiredPower(*BattleOf(level), MissionType::Normal);
}

BattleConfig* FarmModeManager::GetCurBattleConfig() {
    return BattleOf(DSystem::instance()->current_FarmModeMission);
}

// A level takes its values from a mission of the campaign, except for the enemy, the place and the cash.
BattleConfig* FarmModeManager::BattleOf(int level) {
    const ConfigBattleFarmModeRecord* row = FarmLevels().GetRecordById(level);
    const BattleConfig* mission =
        row ? DSystem::instance()->GetMainMissionBattleConfigById(row->battleInfoId) : nullptr;
    if (!mission) return nullptr;
    std::unique_ptr<BattleConfig>& battle = battles[row->id];
    if (battle) return battle.get();
    battle = std::make_unique<BattleConfig>(mission->Clone());
    battle->bossID = row->bossId;
    battle->idPosition = row->idPosition;
    battle->gamemoney = row->gamemoney;
    // The hijack has no waves. This value only names a table in which other code may look for them.
    constexpr int kWavesInConfigMissionV2 = 1;
    battle->SpawnV2 = kWavesInConfigMissionV2;
    battle->type = "";  // the mission's special rules, such as beacons, don't apply to the hijack
    battle->gift = "";  // the same is true of the mission's portals
    // The car's health depends on this gun level, so the gun level has to fit the power that the hijack asks
    // for.
    battle->suggestGunLevel =
        GunLevelFor(RequiredPower(*battle, MissionType::Normal), battle->suggestGunLevel);
    return battle.get();
}

// Rounds first to hundredths and then to a whole number. Both times, a half is rounded to the even neighbour.
int FarmModeManager::Multiplied(int cash, float factor) {
    return engine::RoundToInt(engine::RoundToEven(factor * static_cast<float>(cash) * 100.0) / 100);
}

int FarmModeManager::Reward() {
    const BattleConfig* battle = GetCurBattleConfig();
    return battle ? Multiplied(battle->gamemoney, FARMMODE_REWARD_MULTIPLY()) : 0;
}

// In spite of its name, this function returns the bundles of the car and of the equipped guns, too.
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
    const bool hasStarted = game.playedFarmMode;  // true if the player presses the button twice
    if (!battle || hasStarted) return;
    const bool canPlay = Left(Payment::Free) >= 1 || Left(Payment::Ticket) >= 1;
    if (!canPlay) return;
    game.SetMissiontype(MissionType::FarmMode);
    game.dailyQuestManager->Counter(DailyQuestType::PlayHijack);  // counts the battle for the quest
    game.playedFarmMode = true;  // the hijack's card opens again after the battle, and clears this flag
    // In spite of its name, this call returns nothing. It notes which enemies the battle has to load: only
    // the car, because there are no waves. With `first` false it would do nothing.
    game.GetAllZbTypeInBattle(*battle, /*records=*/{}, /*first=*/true);
    SetTimeFarmMode();
    ControlMapHelper::ShowBattleNotification();  // shows a notice, and then the battle
}

bool FarmModeManager::TakeAdPlay() {
    // If a new day is due, it has to begin first. It would replace the number of free plays, and so take this
    // play away again.
    UpdateDay();
    if (!Tries().TakeAd()) return false;
    Save();
    return true;
}

void FarmModeManager::OnClickStartBattleByAds() {
    if (TakeAdPlay()) OnClickStartBattle_FarmMode();
}

// Books the end of a battle. This also corrects `powerNeeded`, because some guns do little damage to a single
// target: with them a player needs more power than the level asks for.
void FarmModeManager::DoneMission(bool isWin, double damage, double share) {
    Orvale::UserFarmModeData& data = Record();
    const int level = DSystem::instance()->current_FarmModeMission;
    const double powerRatio = PowerRatio(level);
    data.highestDamage = std::max(data.highestDamage, damage);
    if (isWin) {
        Tries().Spend(Left(Payment::Free) >= 1 ? Payment::Free : Payment::Ticket);
        data.currentMission = std::max(data.currentMission, ExistingLevel(level + 1));
        // With this power ratio the player would have won in the last second.
        const double justEnough = powerRatio * (1 - farmMode_CountDownTime / FARMMODE_GAMECOUNTDOWN());
        data.powerNeeded = std::max(std::min(justEnough, data.powerNeeded), 1.0);
    } else {
        // A player who took 80 % of the car's health needs 1 / 0.8 times his power. One defeat never asks for
        // more than twice his power.
        constexpr double kLeastShare = 0.5;
        data.powerNeeded = std::max(powerRatio / std::max(share, kLeastShare), data.powerNeeded);
    }
    Save();
}

std::optional<int> FarmModeManager::Sweep(Payment payment) {
    DSystem& game = *DSystem::instance();
    const int reward = Reward();
    const float boost = BoosterManager::ActiveValue(BoosterType::Cash);
    const int cash = reward + engine::ToInt(boost * static_cast<float>(reward));
    const auto isPossible = [&] {
        return reward > 0 && HasPower() && MembershipRemainTime() && Left(payment) >= 1;
    };
    const bool isPaid = Trade{.allowed = isPossible}.Make([&] {
        Tries().Spend(payment);
        kFarmRecord.Set(Record());  // the trade writes the record to the disk
        if (boost > 0) BoosterManager::Consume(BoosterType::Cash);
        game.AddGameMoneyInvi(cash, TradeFeature::EndBattle);  // shows no number that floats up
        game.dailyQuestManager->Counter(DailyQuestType::PlayHijack);
    });
    return isPaid ? std::optional(cash) : std::nullopt;
}

}  // namespace Orvale
