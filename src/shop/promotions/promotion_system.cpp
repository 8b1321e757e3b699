#include "shop/promotions/promotion_system.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/shop/config_piggy_bank_info.h"
#include "config/tables/shop/config_promotion_packs.h"
#include "engine/data/wall_clock.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"

namespace Orvale {

DESCRIBE(PromotionSystem)

engine::OrderedMap<std::string, PromoPacksData>& PromotionSystem::Dic_PromoPacksUnlocked() {
    return EventShortTimeController::IsInSpecialSpace() ? EST_dic_PromoPacksUnlocked : dic_PromoPacksUnlocked;
}

bool PromotionSystem::UnlockPiggyBank() const { return DSystem::instance()->userData->newUserVersion >= 0; }

void PromotionSystem::SetPiggyBankCountDown() {
    auto& user = *DSystem::instance()->userData;
    const auto* pig =
        ConfigManager::instance()->configPiggyBankInfo()->GetPiggyBankInfoByLevel(user.piggyBank_PigLevel);
    user.piggyBank_ExpirationTime =
        engine::WallClock::Now().Ticks() + pig->ExpirationTime * engine::TimeSpan::kSecond;
    DSystem::instance()->SaveGameLocal();
}

bool PromotionSystem::HasPiggyBankPack() {
    return UnlockPiggyBank() && std::ranges::any_of(Dic_PromoPacksUnlocked(), [](const auto& pack) {
               return ConfigManager::instance()->configPromotionPacks()->GetConfigPromoPigguBankBySku(
                   pack.first);
           });
}

}  // namespace Orvale
