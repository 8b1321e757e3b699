/*
 * Answers lookups in four tables: the challenges of a gun, what a mission pays, grace periods and
 * rewards by id. Each table rebuilds its index once its data is loaded, and the lookups by id
 * depend on that; the other searches go through the rows. Stepping to a neighbouring challenge
 * uses the gun's list of ids. The pay for a battle is found by first choosing the gun, then its
 * row, then the column for a boss or the difficulty.
 */
#include "unused/config/tables/battles/config_challenge_mode.h"

#include <algorithm>

#include "config/tables/battles/config_battle.h"
#include "config/tables/guns/config_upgrade_weapon.h"
#include "engine/core/log.h"
#include "engine/core/random.h"
#include "engine/text/format.h"
#include "game/d_system.h"
#include "game/helpers/c_debug.h"
#include "terms/battle_difficulty.h"

namespace Orvale {

DESCRIBE(ConfigChallengeModeRecord, ID, gunid, battleid, challengeid, star_easy, star_normal, star_hard,
         star_nightmare, reward_easy, reward_normal, reward_hard, reward_nightmare, healthbias_easy,
         healthbias_normal, healthbias_hard, healthbias_nightmare)
DESCRIBE(ConfigCashRewardV2Record, ID, PicName, (EzReward, "0"), (MediumReward, "0"), (HardReward, "0"),
         (HellReward, "0"), (RipReward, "0"), (BossReward, "0"), (GracePeriod, "0"))
DESCRIBE(ConfigChallengeModeV2GracePeriodRecord, ID, PeriodName, PeriodOrder, ReducePercentage)
DESCRIBE(ChallengeRewardRecord, id, numMissionRequest, cash, redDiamond, gold, grenade, aidkit, noReload,
         infiBullet, damageBoost, firerateBoost, critBoost)

// ---- Challenges

void ConfigChallengeMode::OnDataLoaded() { RebuildIndexField("ID"); }

ConfigChallengeModeRecord* ConfigChallengeMode::GetConfigByID(int ID) const {
    return FindRecordByIndex("ID", ID);
}

// The ids come in the order of the rows, and that order decides what next and previous mean in
// Neighbour.
std::vector<int> ConfigChallengeMode::GetListChallengeByGunId(int gunid) const {
    std::vector<int> ids;
    for (const ConfigChallengeModeRecord* row : records)
        if (row->gunid == gunid) ids.push_back(row->ID);
    return ids;
}

ConfigChallengeModeRecord* ConfigChallengeMode::RandomChallengeMission(int gunid, int notuse) const {
    // Since notuse is left out, a gun that has only this challenge ends in the log line and a null
    // result.
    const auto rows = FindAll([&](const auto& row) { return row.gunid == gunid && row.ID != notuse; });
    if (!rows.empty()) return rows[engine::Random::Range(0, static_cast<int>(rows.size()))];
    CDebug::LogR(engine::Format("Get challenge failed, no challenge for gunid = {0}", gunid));
    return nullptr;
}

int ConfigChallengeMode::GetNextChallengeMission(int gunid, int challengeid) const {
    return Neighbour(gunid, challengeid, 1);
}

int ConfigChallengeMode::GetPreChallengeMission(int gunid, int challengeid) const {
    return Neighbour(gunid, challengeid, -1);
}

int ConfigChallengeMode::Neighbour(int gunid, int challengeid, int step) const {
    const std::vector<int> ids = GetListChallengeByGunId(gunid);
    // This also keeps count from being 0 in the remainder below.
    if (ids.size() < 2) return ids.empty() ? -1 : 0;
    const int count = static_cast<int>(ids.size());
    int place = 0;  // of the last one with this id, or the first of all for an unknown one
    for (int i = 0; i < count; ++i)
        if (ids[i] == challengeid) place = i;
    // Adding count keeps the sum from going negative: with 3 ids, place 0 and step -1 give (0 - 1
    // + 3) % 3 = 2, the last id.
    return ids[(place + step + count) % count];
}

// ---- What they pay

void ConfigChallengeModeV2::OnDataLoaded() { RebuildIndexField("ID"); }

ConfigCashRewardV2Record* ConfigChallengeModeV2::GetConfigCashRewardV2ByID(int id) const {
    return FindRecordByIndex("ID", id);
}

std::int64_t ConfigChallengeModeV2::GetRewardByGun(const BattleConfig* battleConfig) const {
    // Both a null battle and a missing gun leave this null, which pays 0.
    const UpgradeWeaponRecord* gun = battleConfig ? DSystem::instance()->GetStrongerGunCMv2() : nullptr;
    return gun ? GetRewardByGun(*battleConfig, gun->idItem, battleConfig->difficultInfo) : 0;
}

std::int64_t ConfigChallengeModeV2::GetRewardByGun(const BattleConfig& battleConfig, int id, int dif) const {
    const ConfigCashRewardV2Record* reward = GetConfigCashRewardV2ByID(id);
    if (!reward) return 0;
    // Comes before the switch, so a battle with a boss pays this column whatever its difficulty.
    if (battleConfig.bossID != 0) return reward->BossReward;
    switch (static_cast<BattleDifficulty>(dif)) {
        case BattleDifficulty::Easy:
            return reward->EzReward;
        case BattleDifficulty::Normal:
            return reward->MediumReward;
        case BattleDifficulty::Hard:
            return reward->HardReward;
        case BattleDifficulty::Hell:
            return reward->HellReward;
        case BattleDifficulty::RIP:
            return reward->RipReward;
        // The number is cast unchecked, so one without a column of its own ends here and pays
        // nothing.
        default:
            return 0;
    }
}

void ConfigChallengeModeV2GracePeriod::OnDataLoaded() {
    RebuildIndexField("ID");
    engine::log::Info(engine::Format("count ConfigChallengeModeV2GracePeriod:{0}", count()));
}

ConfigChallengeModeV2GracePeriodRecord*
ConfigChallengeModeV2GracePeriod::GetConfigChallengeModeV2GracePeriodByID(int periodName, int order) const {
    // The ID column isn't compared, whatever the method's name says: the row must match in both
    // period name and order.
    return FindFirst(
        [&](const auto& row) { return row.PeriodName == periodName && row.PeriodOrder == order; });
}

void ConfigChallengeReward::OnDataLoaded() { RebuildIndexField("id"); }

ChallengeRewardRecord* ConfigChallengeReward::GetRewardId(int id) const {
    // With 10 rows an id of 50 becomes 9. This finds the last row only if the ids run from 0
    // without gaps.
    return FindRecordByIndex("id", std::min(id, count() - 1));
}

}  // namespace Orvale
