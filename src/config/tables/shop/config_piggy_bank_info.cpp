#include "config/tables/shop/config_piggy_bank_info.h"

#include "config/config_manager.h"
#include "config/edge_rows.h"
#include "config/number_list.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "shop/promotions/promotion_system.h"

namespace Orvale {

DESCRIBE(ConfigPiggyBankRecord, PigLevel, GoldPerStep, GoldMax, strShowingSteps, ShowingStepDistance,
         ExpirationTime, Sku, iconPiggy)
CONFIG_TABLE(ConfigPiggyBankInfo)

namespace {
// Players can buy the bank at any step from the second of `ShowingSteps` to this one, which is also the last
// of `ShowingSteps` in today's table. After it, they can buy only at every `ShowingStepDistance`th step.
constexpr int kLastFixedStep = 9;

// With a distance of 0, only step 0 counts.
bool IsMultiple(std::int64_t step, int distance) { return distance == 0 ? step == 0 : step % distance == 0; }
}  // namespace

// The popup of the piggy bank appears after the first of `ShowingSteps`. From the last one of the player's
// own level on, it appears only at every `ShowingStepDistance`th step.
bool ConfigPiggyBankRecord::CanShowPiggy(int step) const {
    if (!PromotionSystem::instance()->HasPiggyBankPack()) return false;
    const ConfigPiggyBankRecord& ofPlayer = ConfigManager::instance()->configPiggyBankInfo()->OfPlayer();
    if (step >= ofPlayer.ShowingSteps.back()) return IsMultiple(step, ShowingStepDistance);
    return step > ShowingSteps.front();
}

bool ConfigPiggyBankRecord::CanPurchasePiggyBank(int step) const {
    if (!PromotionSystem::instance()->HasPiggyBankPack()) return false;
    if (step > kLastFixedStep) return IsMultiple(step, ShowingStepDistance);
    return step >= ShowingSteps.at(1);
}

void ConfigPiggyBankInfo::OnDataLoaded() {
    RebuildIndexField("PigLevel");
    EachRecord([](auto& level) { level.ShowingSteps = NumberList(level.strShowingSteps, "|"); });
}

ConfigPiggyBankRecord* ConfigPiggyBankInfo::GetPiggyBankInfoByLevel(int pigLevel) const {
    ConfigPiggyBankRecord* level = FindRecordByIndex("PigLevel", pigLevel);
    return level ? level : LastRow(*this);
}

const ConfigPiggyBankRecord& ConfigPiggyBankInfo::OfPlayer() const {
    return *GetPiggyBankInfoByLevel(GameHub::instance()->userData->piggyBank_PigLevel);
}

ConfigPiggyBankRecord* ConfigPiggyBankInfo::GetPiggyBankInfoBySku(std::string_view sku) const {
    return FindFirst([&](const auto& level) { return level.Sku == sku; });
}

}  // namespace Orvale
