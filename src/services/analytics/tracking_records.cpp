#include "services/analytics/tracking_records.h"

#include <algorithm>

#include "core/double_extensions.h"
#include "engine/text/format.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "meta/boosters/booster_manager.h"
#include "meta/cards/card_system_controller.h"
#include "meta/skins/skin_collection_controller.h"

namespace Orvale {

DESCRIBE(MissionInfoTracking, af_mission_id, af_mission_type, zombie_kill, headshot_count, headshot_rate,
         accuracy, duration, battleDiff)
DESCRIBE(BossInfoTracking, bossId, af_mission_type, zombie_kill, headshot_count, headshot_rate, accuracy,
         duration, highestDamage, totalDamage, mileStone)
DESCRIBE(UserInfoTracking, current_gun_level, current_power_level, player_hp_total, player_hp_remain,
         af_boost_stat, current_rank_level)
DESCRIBE(PowerInfoTracking, af_base_power, af_rank_bonus, af_gun_bonus, af_skin_bonus, af_collection_bonus,
         af_card_bonus, af_card_power_effect)
DESCRIBE(GunInfoTracking, gun1_id, gun1_total_dmg, gun1_dmg, gun1_skin, gun2_id, gun2_total_dmg, gun2_dmg,
         gun2_skin)
DESCRIBE(FPSInfoTracking, fps_min, fps_max, fps_average, fps_drop_count)
DESCRIBE(SkinCollectionTracking, af_collection_set_name, af_collection_set_skin, af_collection_set_bonus,
         af_collection_total_bonus, af_collection_activated_combo)
DESCRIBE(FeatureUnlockTracking, featureName, isUnlock)
using StuckPoint = ZombieStuckInfoTracking::Point;
DESCRIBE(StuckPoint, x, y, z)
DESCRIBE(ZombieStuckInfoTracking, IdZombie, ZombieSpawnPoint, CurPosition)
DESCRIBE(ZombieInfoTracking, zombie_total, zombie_remain, zombie_hp_total, zombie_hp_remain)

UserInfoTracking UserInfoTracking::Now(double health, double healthLeft) {
    auto& user = *GameHub::instance()->userData;
    return {user.GunLevel(),
            GunSystem::instance()->GetTrackingFirePower(),
            health,
            healthLeft,
            BoosterManager::ToString(),
            std::max(user.RankLevel(), 0)};
}

PowerInfoTracking PowerInfoTracking::Now() {
    const GunSystem& guns = *GunSystem::instance();
    const auto& collections = SkinCollectionController::Instance;
    const auto& cards = CardSystemController::Instance();
    const auto percent = [](double share) { return engine::Format("{0:N2}%", share * 100); };
    // Has only says that the game has such a booster. The player has one if charges remain.
    const bool hasDamageBooster =
        BoosterManager::Has(BoosterType::Damage) && BoosterManager::Of(BoosterType::Damage).RemainItems > 0;
    return {.af_base_power = DoubleExtensions::ConvertNumericOutBattleWithOutDot(guns.GetGunPowerCurrent()),
            .af_rank_bonus = DoubleExtensions::ConvertNumericOutBattleWithOutDot(guns.GetRankPowerCurrent()),
            .af_gun_bonus = percent(guns.GetBonusGunPowerPerOne()),
            .af_skin_bonus = percent(guns.GetBonusSkinPowerPerOne()),
            .af_collection_bonus = percent(collections ? collections->TotalBonus() : 0),
            .af_card_bonus = percent(cards ? cards->CardPowerBonusPercent() : 0),
            .af_card_power_effect =
                hasDamageBooster ? percent(BoosterManager::GetValue(BoosterType::Damage)) : ""};
}

}  // namespace Orvale
