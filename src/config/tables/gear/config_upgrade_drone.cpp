#include "config/tables/gear/config_upgrade_drone.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/grown_amount.h"
#include "engine/math/numbers.h"
#include "engine/text/format.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

// A text beside a field is the value of an empty cell. Of all other fields, only texts may be empty.
DESCRIBE(UpgradeDroneRecord, (idItem, "0"), (level, "0"), (damage, "0"), (dameTaken, "0"), idleTime, moveTime,
         bulletsPerMove, clipSize, deplayPerShot, moveSpeed, RadaRange, AttackRange, progressShow,
         (price, "0"), (normalPart, "0"), (specialType, "0"), (specialPart, "0"), delayTime, deployTime)
DESCRIBE(UpgradeDroneLoopInfiRecord, idItem, price, normalPart, specialType, specialPart, damage, delayTime,
         deployTime, param3, param4, SoLuongDanTangOH100)
CONFIG_TABLE(ConfigUpgradeDrone)
CONFIG_TABLE(ConfigUpgradeDroneLoopInfi)

namespace {
// MakeLevel treats a sum below 0 as an overflow, and writes this damage instead: the highest int as a float.
constexpr float kHighestDamage = 2147483648.0f;
constexpr float kShortestDelay = 5;  // seconds until the player can call a drone again
}  // namespace

void ConfigUpgradeDrone::OnDataLoaded() {
    dicIDItemLevelConfig.clear();
    maxLevelById.clear();
    CDebug::Log(engine::Format("UpgradeDroneRecord record count = {0}", count()));
}

int ConfigUpgradeDrone::GetMaxLevelByIdConfig(int idItem) {
    const auto [entry, isNew] = maxLevelById.try_emplace(idItem, 0);
    int& highest = entry->second;
    if (isNew)
        for (const UpgradeDroneRecord* drone : records)
            if (drone->idItem == idItem) highest = std::max(highest, drone->level);
    return highest;
}

UpgradeDroneRecord* ConfigUpgradeDrone::GetConfigByIdLevel(int idItem, int level) {
    if (idItem <= 0) return nullptr;
    const auto [entry, isNew] = dicIDItemLevelConfig.try_emplace(idItem);
    auto& levels = entry->second;
    if (isNew)
        for (UpgradeDroneRecord* drone : records)
            if (drone->idItem == idItem) levels[drone->level] = drone;
    if (const auto found = levels.find(level); found != levels.end()) return found->second;
    if (levels.empty()) return nullptr;

    UpgradeDroneRecord* made = MakeLevel(idItem, level);
    if (made) levels[level] = made;
    return made;
}

// Makes a row for a level that is not in the table, from the row of the drone's highest level there.
UpgradeDroneRecord* ConfigUpgradeDrone::MakeLevel(int idItem, int level) {
    const auto* step = ConfigManager::instance()->configUpgradeDroneLoopInfi()->GetConfigByID(
        static_cast<std::uint8_t>(idItem));
    if (!step) return nullptr;

    const int top = GetMaxLevelByIdConfig(idItem);
    // Below 0 if the level is missing in the middle of the table.
    const std::int64_t levelsAbove = std::int64_t{level} - top;
    const auto grown = [levelsAbove](int atTop, int eachLevel) {
        return engine::ToInt(atTop + double(eachLevel) * double(levelsAbove));
    };
    // This row exists, because GetConfigByIdLevel only calls MakeLevel for drones with rows.
    UpgradeDroneRecord next = GetConfigByIdLevel(idItem, top)->Clone();
    next.level = level;
    next.price = GrownAmount(next.price, step->price, levelsAbove);
    next.normalPart = grown(next.normalPart, step->normalPart);
    next.specialPart = grown(next.specialPart, step->specialPart);
    // A value below 0 can be intended: -50 means half the damage of the player's gun. It is no overflow then.
    const bool isMeantToBeWeak = next.damage < 0;
    next.damage += step->damage * static_cast<float>(levelsAbove);
    if (next.damage < 0 && !isMeantToBeWeak) next.damage = kHighestDamage;
    next.delayTime =
        std::max(kShortestDelay, next.delayTime + static_cast<float>(step->delayTime * levelsAbove));
    next.deployTime += static_cast<float>(step->deployTime * levelsAbove);
    return &computed.emplace_back(next);
}

}  // namespace Orvale
