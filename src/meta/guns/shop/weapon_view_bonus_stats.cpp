#include "meta/guns/shop/weapon_view_bonus_stats.h"

#include "core/double_extensions.h"
#include "guns/gun_system.h"
#include "meta/boosters/booster_manager.h"
#include "meta/cards/card_system_controller.h"
#include "meta/power/power_calculate.h"
#include "meta/skins/skin_collection_controller.h"

namespace Orvale {

DESCRIBE(WeaponViewBonusStats, go_InfoPanel, txt_BasePower_Value, txt_RankBonus_Value, txt_GunBonus_Value,
         txt_SkinBonus_Value, txt_SkinCollectionBonus_Value, txt_CardBonus_Value, txt_BoostBonus_Value,
         txt_CardAffectBonus_Value, OnClickShowBonusStats)

void WeaponViewBonusStats::Show() {
    go_InfoPanel->SetActive(true);
    SetupInfo();
}

void WeaponViewBonusStats::SetupInfo() {
    const auto compact = DoubleExtensions::ConvertNumericOutBattleWithOutDot;  // such as "1,235K"
    constexpr bool kOnlyAboveZero = true;  // hides the line of a bonus that the player doesn't have
    const auto showShare = [](engine::Label& value, double share, bool onlyAboveZero = false) {
        value.SetText("+{0:N2}%", share * 100);
        value.Object().Parent()->SetActive(!onlyAboveZero || share > 0);
    };
    GunSystem& guns = *GunSystem::instance();
    const auto& cards = CardSystemController::Instance();
    txt_BasePower_Value->SetText(compact(guns.GetGunPowerCurrent()));
    txt_RankBonus_Value->SetText("+" + compact(guns.GetRankPowerCurrent()));
    txt_RankBonus_Value->Object().Parent()->SetActive(guns.GetRankPowerCurrent() > 0);
    showShare(*txt_GunBonus_Value, guns.GetBonusGunPowerPerOne());
    showShare(*txt_SkinBonus_Value, guns.GetBonusSkinPowerPerOne());
    showShare(*txt_SkinCollectionBonus_Value, SkinCollectionController::Instance->TotalBonus());
    showShare(*txt_CardBonus_Value, cards ? cards->CardPowerBonusPercent() : 0);
    showShare(*txt_BoostBonus_Value, BoosterManager::ActiveValue(BoosterType::Damage), kOnlyAboveZero);
    showShare(*txt_CardAffectBonus_Value, guns.powerCalculate().GetAllCardsPowerPerOne(), kOnlyAboveZero);
}

}  // namespace Orvale
