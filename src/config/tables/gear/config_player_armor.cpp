#include "config/tables/gear/config_player_armor.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/grown_amount.h"
#include "config/row_beyond.h"
#include "engine/core/error.h"
#include "engine/math/numbers.h"
#include "game/data_player_default.h"
#include "game/trade.h"

namespace Orvale {

DESCRIBE(ConfigPlayerArmorRecord, ID, name, price, iTypePrice, armor, image, treeUpgrade)
DESCRIBE(ConfigUpgradeArmorRecord, level, treeUpgrade, valueArmor, percentReduce, priceType, price)
CONFIG_TABLE(ConfigPlayerArmor)
CONFIG_TABLE(ConfigUpgradeArmor)

// ---- Levels

void ConfigUpgradeArmor::OnDataLoaded() {
    configLoop = TakeLoopRow(records, &ConfigUpgradeArmorRecord::level);
    RebuildIndexField("level");
    dicConfigLoop.clear();
    if (!isEmpty() && !FindRecordByIndex("level", count())) throw engine::Error("levels are missing");
}

ConfigUpgradeArmorRecord* ConfigUpgradeArmor::GetConfig(int level) {
    level = std::max(level, 1);  // new armour is stored as level 0
    if (ConfigUpgradeArmorRecord* written = FindRecordByIndex("level", level)) return written;
    const ConfigUpgradeArmorRecord* last = FindRecordByIndex("level", count());
    return RowBeyond(dicConfigLoop, last, level, [&](ConfigUpgradeArmorRecord& next) {
        next.level = level;
        if (!configLoop) return;
        constexpr float kHighest = std::numeric_limits<float>::max();
        const std::int64_t more = std::int64_t{level} - count();
        const float armor = next.valueArmor + static_cast<float>(more) * configLoop->valueArmor;
        next.valueArmor = armor < 0 ? kHighest : std::min(armor, kHighest);
        next.price = GrownAmount(next.price, configLoop->price, more);
    });
}

// ---- Armour

ConfigUpgradeArmorRecord* ConfigPlayerArmorRecord::GetConfig(int curentlevel) const {
    return ConfigManager::instance()->configUpgradeArmor()->GetConfig(curentlevel);
}

double ConfigPlayerArmorRecord::GetTotalArmor(int level) const {
    return double{GetConfig(level)->valueArmor} + double{armor};
}

double ConfigPlayerArmorRecord::GetRemainDurability(double currentDurability, int level) const {
    const double total = GetTotalArmor(level);
    return total == 0 ? 1 : currentDurability / total;
}

int ConfigPlayerArmorRecord::GoldRepair(double currentDurability, int level) const {
    return engine::ToInt((GetTotalArmor(level) - currentDurability) * DataPlayerDefault::GOLD_REPAIR_ARMOR);
}

bool ConfigPlayerArmorRecord::CanUpgrade(int level) const {
    if (level == GetMaxLevelUpgrade()) return false;
    const ConfigUpgradeArmorRecord& upgrade = *GetConfig(level);
    if (upgrade.priceType == 0) return Price::Cash(upgrade.price).CheckOrOpenBank();
    return upgrade.priceType == 1 && Price::Gold(upgrade.price).CheckOrOpenBank();
}

}  // namespace Orvale
