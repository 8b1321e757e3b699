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

DESCRIBE(BattleConfig, battleInfoID, (difficultInfo, "0"), (suggestGun, "0"), (suggestGunLevel, "3"),
         (idPosition, "0"), (gamemoney, "0"), (paymoney, "0"), type, (suggestGunPower, "0"), (bossID, "0"),
         strSetWeather, (missionID, "0"), bossStr, gift, (biasHealthZombie, "0"), (IDZombiePreview, "0"),
         (PlayerPos, "0"), (SpawnV2, "0"))
CONFIG_TABLE(ConfigBattle)

namespace {

// Computed rewards are base * battle^exponent.
struct MoneyCurve {
    float base, exponent;
};
constexpr MoneyCurve kMainMoney{2108.8f, 0.45f};
constexpr MoneyCurve kTowerMoney{20696, 0.35f};

ConfigLoopMission& LoopsOf(MissionType type) {
    ConfigManager& configs = *ConfigManager::instance();
    return type == MissionType::Extreme ? *configs.ConfigLoopTowerMode() : *configs.ConfigLoopMission();
}

bool IsComputed(int battle, MissionType type) {
    const ConfigLoopMission& loops = LoopsOf(type);
    return !loops.isEmpty() && battle >= loops.records.front()->CheckpointMission;
}

const ConfigLoopMissionRecord& SegmentOf(int battle, const ConfigLoopMission& loops) {
    for (int k = 0; k + 1 < loops.count(); ++k)
        if (battle >= loops.records[k]->CheckpointMission && battle < loops.records[k + 1]->CheckpointMission)
            return *loops.records[k];
    return *loops.records.back();
}

// The written battle that a computed one repeats.
int TemplateOf(int battle, const ConfigLoopMissionRecord& segment) {
    const int offset = battle - segment.CheckpointMission;
    return segment.LoopStart + offset % (segment.LoopEnd - segment.LoopStart + 1);
}

struct Factors {
    float health, cash;
};
// None for battles that keep the health and reward of their template.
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

// Like ToInt, but infinity becomes the smallest integer.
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
    for (BattleConfig* battle : records)
        if (const auto* level =
                levels.FindFirst([&](auto& row) { return row.Mission == battle->missionID; })) {
            battle->SpawnV2 = 2;
            battle->idPosition = level->SceneId;
        }
}

// ---- Battles by their id

BattleConfig* ConfigBattle::GetConfigByID(int battleInfoID, bool forceGetFormConfig,
                                          MissionType missionType) {
    if (forceGetFormConfig) return FindRecordByIndex("battleInfoID", battleInfoID);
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
        battle.gamemoney = Whole(FloatExtensions::RoundTo00(money.base * growth * factors->cash));
    }
    battle.SuggestPower = battle.biasHealthZombie / segment.PowerRequirement;

    // Screens ask in every frame: the last one serves again for as long as nobody has changed it.
    std::list<BattleConfig>& given = computed[{missionType, battleInfoID}];
    if (given.empty() || given.back() != battle) given.push_back(std::move(battle));
    return &given.back();
}

double ConfigBattle::CalcularBiasHP(int battleInfoID, MissionType missionType) {
    const auto* pool = ConfigManager::instance()->ConfigPowerCalculate()->GetConfigById("Mission");
    missionLoopPoolValPerOne = pool ? pool->ValPerOne : 0;
    const ConfigLoopMission& loops = LoopsOf(missionType);
    if (loops.isEmpty()) throw engine::Error("no missions are computed: the loop table has no rows");
    return BiasHP(battleInfoID, loops, loops.count() - 1);
}

// Each segment goes on from the health that the one before it ended with.
double ConfigBattle::BiasHP(int battleInfoID, const ConfigLoopMission& loops, int segment) const {
    while (segment > 0 && battleInfoID < loops.records[segment]->CheckpointMission) --segment;
    const ConfigLoopMissionRecord& loop = *loops.records[segment];
    double start = 0;
    int steps = battleInfoID - loop.CheckpointMission;
    if (segment > 0) {
        start = BiasHP(loop.CheckpointMission - 1, loops, segment - 1);
        ++steps;
    } else {
        const BattleConfig* first = FindRecordByIndex("battleInfoID", loop.CheckpointMission);
        if (!first) throw engine::Error(engine::Format("battle {0} has no row", loop.CheckpointMission));
        start = first->biasHealthZombie;
    }

    const float pool = missionLoopPoolValPerOne;
    if (!(pool > 0)) return start * std::pow(static_cast<double>(1 + loop.IncreaseRate), steps);
    const float growth = loop.IncreaseRate * static_cast<float>(steps);
    const float part = std::fmod(growth, pool) + 1;
    return start * std::pow(static_cast<double>(1 + pool), Whole(growth / pool)) * part;
}

// ---- Others

BattleConfig* ConfigBattle::GetAutoInitBattle(int total_battle, int battle_id) {
    if (negativeIds.empty()) {
        negativeIds = FindAll([](const BattleConfig& battle) { return battle.battleInfoID < 0; });
        CDebug::LogR(engine::Format("Return xxxxxxxxxxxxxxxxxx <> {0}", negativeIds.size()));
    }
    if (negativeIds.empty()) {
        CDebug::LogR("Return nullllllllllllllllllllllllllllllllllll");
        return nullptr;
    }
    const int place = (battle_id - total_battle) % static_cast<int>(negativeIds.size());
    return place < 1 ? negativeIds.back() : negativeIds[place - 1];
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
