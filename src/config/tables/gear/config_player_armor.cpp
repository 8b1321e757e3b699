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
    configLoop = TakeLoopRow(records, &ConfigUpgradeArmorRecord::level);  // removes this row from `records`
    RebuildIndexField("level");
    dicConfigLoop.clear();
    // Without gaps, the last level is as high as the number of rows.
    const bool hasGap = !isEmpty() && !FindRecordByIndex("level", count());
    if (hasGap) throw engine::Error("levels are missing");
}

ConfigUpgradeArmorRecord* ConfigUpgradeArmor::GetConfig(int level) {
    level = std::max(level, 1);  // a save has level 0 for new armour
    if (ConfigUpgradeArmorRecord* written = FindRecordByIndex("level", level)) return written;
    const ConfigUpgradeArmorRecord* last = FindRecordByIndex("level", count());
    // The lambda turns `next`, a copy of the last row, into the row of this level.
    return RowBeyond(dicConfigLoop, last, level, [&](ConfigUpgradeArmorRecord& next) {
        next.level = level;
        if (!configLoop) return;
        constexpr float kHighest = std::numeric_limits<float>::max();
        const std::int64_t levelsBeyond = std::int64_t{level} - count();
        const float armor = next.valueArmor + static_cast<float>(levelsBeyond) * configLoop->valueArmor;
        next.valueArmor = armor < 0 ? kHighest : std::min(armor, kHighest);  // as in GrownAmount
        next.price = GrownAmount(next.price, configLoop->price, levelsBeyond);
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
    return total == 0 ? 1 : currentDurability / total;  // armour without durability counts as undamaged
}

int ConfigPlayerArmorRecord::GoldRepair(double currentDurability, int level) const {
    return engine::ToInt((GetTotalArmor(level) - currentDurability) * DataPlayerDefault::GOLD_REPAIR_ARMOR);
}

bool ConfigPlayerArmorRecord::CanUpgrade(int level) const {
    if (level == GetMaxLevelUpgrade()) return false;
    constexpr int kForCash = 0, kForGold = 1;  // values of `priceType`; nobody can pay for any other
    const ConfigUpgradeArmorRecord& upgrade = *GetConfig(level);
    if (upgrade.priceType == kForCash) return Price::Cash(upgrade.price).CheckOrOpenBank();
    return upgrade.priceType == kForGold && Price::Gold(upgrade.price).CheckOrOpenBank();
}

}  // namespace Orvale
