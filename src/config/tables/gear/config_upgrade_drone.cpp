#include "config/tables/gear/config_upgrade_drone.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/grown_amount.h"
#include "engine/math/numbers.h"
#include "engine/text/format.h"
#include "game/helpers/c_debug.h"

namespace Orvale {

DESCRIBE(UpgradeDroneRecord, (idItem, "0"), (level, "0"), (damage, "0"), (dameTaken, "0"), idleTime, moveTime,
         bulletsPerMove, clipSize, deplayPerShot, moveSpeed, RadaRange, AttackRange, progressShow,
         (price, "0"), (normalPart, "0"), (specialType, "0"), (specialPart, "0"), delayTime, deployTime)
DESCRIBE(UpgradeDroneLoopInfiRecord, idItem, price, normalPart, specialType, specialPart, damage, delayTime,
         deployTime, param3, param4, SoLuongDanTangOH100)
CONFIG_TABLE(ConfigUpgradeDrone)
CONFIG_TABLE(ConfigUpgradeDroneLoopInfi)

namespace {
constexpr float kHighestDamage = 2147483648.0f;  // one above the highest int
}

void ConfigUpgradeDrone::OnDataLoaded() {
    dicIDItemLevelConfig.clear();
    maxLevelById.clear();
    CDebug::Log(engine::Format("UpgradeDroneRecord record count = {0}", count()));
}

int ConfigUpgradeDrone::GetMaxLevelByIdConfig(int idItem) {
    const auto [known, isNew] = maxLevelById.try_emplace(idItem, 0);
    if (isNew)
        for (const UpgradeDroneRecord* drone : records)
            if (drone->idItem == idItem) known->second = std::max(known->second, drone->level);
    return known->second;
}

UpgradeDroneRecord* ConfigUpgradeDrone::GetConfigByIdLevel(int idItem, int level) {
    if (idItem <= 0) return nullptr;
    const auto [known, isNew] = dicIDItemLevelConfig.try_emplace(idItem);
    auto& levels = known->second;
    if (isNew)
        for (UpgradeDroneRecord* drone : records)
            if (drone->idItem == idItem) levels[drone->level] = drone;
    if (const auto found = levels.find(level); found != levels.end()) return found->second;
    if (levels.empty()) return nullptr;

    UpgradeDroneRecord* made = MakeLevel(idItem, level);
    if (made) levels[level] = made;
    return made;
}

UpgradeDroneRecord* ConfigUpgradeDrone::MakeLevel(int idItem, int level) {
    const auto* step = ConfigManager::instance()->configUpgradeDroneLoopInfi()->GetConfigByID(
        static_cast<std::uint8_t>(idItem));
    if (!step) return nullptr;

    const int top = GetMaxLevelByIdConfig(idItem);
    const std::int64_t more = std::int64_t{level} - top;  // below 0 for a level that the table leaves out
    const auto grown = [more](int last, int each) {
        return engine::ToInt(last + double(each) * double(more));
    };
    UpgradeDroneRecord next = GetConfigByIdLevel(idItem, top)->Clone();
    next.level = level;
    next.price = GrownAmount(next.price, step->price, more);
    next.normalPart = grown(next.normalPart, step->normalPart);
    next.specialPart = grown(next.specialPart, step->specialPart);
    next.damage += step->damage * static_cast<float>(more);
    if (next.damage < 0) next.damage = kHighestDamage;
    next.delayTime = std::max(5.0f, next.delayTime + static_cast<float>(step->delayTime * more));
    next.deployTime += static_cast<float>(step->deployTime * more);
    return &computed.emplace_back(next);
}

}  // namespace Orvale
