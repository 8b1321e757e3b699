#include "config/tables/battles/config_battle.h"

#include <cmath>
#include <limits>

#include "config/config_manager.h"
#include "config/record_text.h"
#include "config/tables/battles/config_level_info.h"
#include "config/tables/battles/config_loop_mission.h"
#include "config/tables/progress/config_power_calculate.h"
#include "engine/core/error.h"
#include "engine/core/random.h"
#include "engine/math/numbers.h"
#include "engine/text/format.h"
#include "game/helpers/c_debug.h"
#include "game/helpers/float_extensions.h"
#include "terms/battle_difficulty.h"

namespace Orvale {

// An empty cell counts as the text beside its field.
DESCRIBE(BattleConfig, battleInfoID, (difficultInfo, "0"), (suggestGun, "0"), (suggestGunLevel, "3"),
         (idPosition, "0"), (gamemoney, "0"), (paymoney, "0"), type, (suggestGunPower, "0"), (bossID, "0"),
         strSetWeather, (missionID, "0"), bossStr, gift, (biasHealthZombie, "0"), (IDZombiePreview, "0"),
         (PlayerPos, "0"), (SpawnV2, "0"))
CONFIG_TABLE(ConfigBattle)

namespace {

// The cash for winning a computed battle is base * battle^exponent, before the factors for the difficulty.
// With a higher exponent, the cash grows faster from battle to battle.
struct MoneyCurve {
    float base, exponent;
};
constexpr MoneyCurve kMainMoney{2108.8f, 0.45f};
constexpr MoneyCurve kTowerMoney{20696, 0.35f};

// Extreme is the tower. All other types use the rows of the campaign.
ConfigLoopMission& LoopsOf(MissionType type) {
    ConfigManager& configs = *ConfigManager::instance();
    return type == MissionType::Extreme ? *configs.ConfigLoopTowerMode() : *configs.ConfigLoopMission();
}

// Whether the battle is computed, and not a row of the file.
bool IsComputed(int battle, MissionType type) {
    const ConfigLoopMission& loops = LoopsOf(type);
    return !loops.isEmpty() && battle >= loops.records.front()->CheckpointMission;
}

// The row of `loops` for a battle. Each row is a segment: it is for the battles from its own
// CheckpointMission up to the next row's CheckpointMission, which already belongs to the next row.
const ConfigLoopMissionRecord& SegmentOf(int battle, const ConfigLoopMission& loops) {
    for (int k = 0; k + 1 < loops.count(); ++k)
        if (battle >= loops.records[k]->CheckpointMission && battle < loops.records[k + 1]->CheckpointMission)
            return *loops.records[k];
    return *loops.records.back();
}

// The number of the written battle of which this computed battle is a copy. The battles of a segment repeat
// those from LoopStart to LoopEnd, over and over.
int TemplateOf(int battle, const ConfigLoopMissionRecord& segment) {
    const int offset = battle - segment.CheckpointMission;
    return segment.LoopStart + offset % (segment.LoopEnd - segment.LoopStart + 1);
}

struct Factors {
    float health, cash;
};
// Returns nothing for the difficulties Bonus and Boss: such a battle keeps the health and the reward of the
// written battle.
std::optional<Factors> FactorsOf(int difficulty, const ConfigLoopMissionRecord& segment) {
    switch (static_cast<BattleDifficulty>(difficulty)) {
        case BattleDifficulty::Easy:
            return Factors{segment.Easy, segment.CashEasy};
        case BattleDifficulty::Normal:
            return Factors{segment.Normal, segment.CashNormal};
        case BattleDifficulty::Hard:
            return Factors{segment.Hard, segment.CashHard};
        case BattleDifficulty::Hell:
            return Factors{segment.Hell, segment.CashHell};
        case BattleDifficulty::RIP:
            return Factors{segment.RIP, segment.CashRIP};
        default:
            return std::nullopt;
    }
}

// Cuts off the decimals. Infinity can't be converted, and a fixed result is better than an undefined one: it
// becomes the lowest int.
int Whole(float value) { return std::isinf(value) ? std::numeric_limits<int>::min() : engine::ToInt(value); }

}  // namespace

void BattleConfig::PrintDebug() const {
    CDebug::Log(RecordText("BattleConfigRecord", *this,
                           {"battleInfoID", "difficultInfo", "suggestGun", "suggestGunLevel", "idPosition",
                            "gamemoney", "paymoney", "IDZombiePreview"}));
}

void ConfigBattle::OnDataLoaded() {
    RebuildIndexField();
    negativeIds.clear();
}

void ConfigBattle::TakeLevelInfo(const ConfigLevelInfo& levels) {
    constexpr int kMissionHasOwnFiles = 2;
    for (BattleConfig* battle : records) {
        const auto* level = levels.FindFirst([&](auto& row) { return row.Mission == battle->missionID; });
        if (!level) continue;
        battle->SpawnV2 = kMissionHasOwnFiles;
        battle->idPosition = level->SceneId;
    }
}

// ---- Battles by their id

BattleConfig* ConfigBattle::GetConfigByID(int battleInfoID, bool forceGetFormConfig,
                                          MissionType missionType) {
    if (forceGetFormConfig) return FindRecordByIndex("battleInfoID", battleInfoID);
    // All types except the tower count as Normal, so that they share the computed battles.
    const bool isTower = missionType == MissionType::Extreme;
    return GetConfigByID(battleInfoID, isTower ? MissionType::Extreme : MissionType::Normal);
}

BattleConfig* ConfigBattle::GetConfigByID(int battleInfoID, MissionType missionType) {
    if (IsComputed(battleInfoID, missionType)) return CalcularBattleConfig(battleInfoID, missionType);
    return FindRecordByIndex("battleInfoID", battleInfoID);
}

BattleConfig* ConfigBattle::CalcularBattleConfig(int battleInfoID, MissionType missionType) {
    const ConfigLoopMission& loops = LoopsOf(missionType);
    if (loops.isEmpty()) return nullptr;
    const ConfigLoopMissionRecord& segment = SegmentOf(battleInfoID, loops);
    const BattleConfig* written = FindRecordByIndex("battleInfoID", TemplateOf(battleInfoID, segment));
    if (!written) return nullptr;

    BattleConfig battle = written->Clone();
    battle.battleInfoID = battleInfoID;
    if (const auto factors = FactorsOf(battle.difficultInfo, segment)) {
        const MoneyCurve money = missionType == MissionType::Extreme ? kTowerMoney : kMainMoney;
        const float growth = std::pow(static_cast<float>(battleInfoID), money.exponent);
        battle.biasHealthZombie = CalcularBiasHP(battleInfoID, missionType) * factors->health;
        // RoundTo00 rounds the reward to hundreds.
        battle.gamemoney = Whole(FloatExtensions::RoundTo00(money.base * growth * factors->cash));
    }
    // In spite of its name, PowerRequirement is the health factor for which a power of 1 is enough.
    battle.SuggestPower = battle.biasHealthZombie / segment.PowerRequirement;

    // Screens ask for a battle in every frame. So a new record is only kept if it differs from the last one.
    std::list<BattleConfig>& versions = computed[{missionType, battleInfoID}];
    if (versions.empty() || versions.back() != battle) versions.push_back(std::move(battle));
    return &versions.back();
}

double ConfigBattle::CalcularBiasHP(int battleInfoID, MissionType missionType) {
    const auto* row = ConfigManager::instance()->ConfigPowerCalculate()->GetConfigById("Mission");
    missionLoopPoolValPerOne = row ? row->ValPerOne : 0;
    const ConfigLoopMission& loops = LoopsOf(missionType);
    if (loops.isEmpty()) throw engine::Error("no missions are computed: the loop table has no rows");
    return BiasHP(battleInfoID, loops, loops.count() - 1);
}

// The factor for the health of a computed battle's enemies. The function looks for the battle's row in
// `loops` from the row `segment` backwards.
//
// A segment begins with the factor `start`. For the first segment, this is the factor of the written battle
// at the checkpoint. For a later segment, it is the factor of the last battle before the segment.
//
// From there the factor grows with each battle of the segment. Each battle adds IncreaseRate to a sum,
// `growth`. missionLoopPoolValPerOne is the length of a step:
// - 1, as in the game's table: the factor doubles whenever the sum has grown by 1.
// - S: the factor is multiplied by 1 + S whenever the sum has grown by S.
// - 0: there are no steps. Each battle multiplies the factor by 1 + IncreaseRate.
double ConfigBattle::BiasHP(int battleInfoID, const ConfigLoopMission& loops, int segment) const {
    while (segment > 0 && battleInfoID < loops.records[segment]->CheckpointMission) --segment;
    const ConfigLoopMissionRecord& loop = *loops.records[segment];
    double start = 0;
    int battles = battleInfoID - loop.CheckpointMission;  // how many battles have added to the factor
    if (segment > 0) {
        start = BiasHP(loop.CheckpointMission - 1, loops, segment - 1);
        ++battles;  // `start` belongs to the battle before the checkpoint, so the checkpoint adds, too
    } else {
        const BattleConfig* first = FindRecordByIndex("battleInfoID", loop.CheckpointMission);
        if (!first) throw engine::Error(engine::Format("battle {0} has no row", loop.CheckpointMission));
        start = first->biasHealthZombie;
    }

    const float fullStep = missionLoopPoolValPerOne;
    if (!(fullStep > 0)) return start * std::pow(static_cast<double>(1 + loop.IncreaseRate), battles);
    const float growth = loop.IncreaseRate * static_cast<float>(battles);
    const float sinceFullStep = std::fmod(growth, fullStep) + 1;  // the factor since the last full step
    return start * std::pow(static_cast<double>(1 + fullStep), Whole(growth / fullStep)) * sinceFullStep;
}

// ---- Other look-ups

BattleConfig* ConfigBattle::GetAutoInitBattle(int total_battle, int battle_id) {
    if (negativeIds.empty()) {
        negativeIds = FindAll([](const BattleConfig& battle) { return battle.battleInfoID < 0; });
        // CDebug::LogR does nothing, so players and developers never see this text.
        CDebug::LogR(engine::Format("Return xxxxxxxxxxxxxxxxxx <> {0}", negativeIds.size()));
    }
    if (negativeIds.empty()) {
        CDebug::LogR("Return nullllllllllllllllllllllllllllllllllll");
        return nullptr;
    }
    // The turns count from 1, but the remainder of the last turn is 0.
    const int turn = (battle_id - total_battle) % static_cast<int>(negativeIds.size());
    return turn < 1 ? negativeIds.back() : negativeIds[turn - 1];
}

std::vector<BattleConfig*> ConfigBattle::GetBattleConfigsBySpecialMissionType(
    std::string_view specialmission) const {
    return FindAll([&](const BattleConfig& battle) { return battle.type == specialmission; });
}

int ConfigBattle::GetRandBattle() const {
    return records.empty() ? 0 : records[engine::Random::Range(0, count())]->battleInfoID;
}

std::vector<BattleConfig*> ConfigBattle::GetConfigByDiff(int diff, bool greaterThanZero) const {
    return FindAll([&](const BattleConfig& battle) {
        return battle.difficultInfo == diff && (!greaterThanZero || battle.battleInfoID >= 1);
    });
}

}  // namespace Orvale
