#include "meta/guns/gun_notifiers.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_battle_controller.h"
#include "meta/guns/gun_deals.h"
#include "meta/skins/skin_collection_controller.h"

namespace Orvale {

namespace {

// After the Outbreak's last battle nothing in its armoury is of use.
bool IsArmouryOver() { return EventShortTimeBattleController::IsAllWon(); }

bool HasSkinToClaim(std::string_view gun) {
    return std::ranges::any_of(ConfigManager::instance()->configSkinForSale()->GetRecordsByPicName(gun),
                               FreeSkinNotifier::IsWaitingForClaim);
}

}  // namespace

bool WeaponShopNotifier::IsHaveNoti() {
    if (IsArmouryOver()) return false;
    auto& user = *DSystem::instance()->userData;
    for (const auto& [gun, level] : user.Inventory())
        if (HasSkinToClaim(ConfigManager::instance()->configItem()->GetPicNameFromID(gun))) return true;
    for (const auto& [look, isSeen] : user.GunAcquiredVisitStatus())
        if (!isSeen) return true;
    return false;
}

bool FreeGunNotifier::IsHaveNoti() { return HasSkinToClaim(PicName); }

bool FreeSkinNotifier::IsWaitingForClaim(SkinForSaleRecord* sale) {
    DSystem& game = *DSystem::instance();
    return sale && !IsArmouryOver() && game.CheckHaveGun(game.GetGunID(sale->picName)) &&
           GunDeals::IsForEarning(*sale) && sale->SellStatus() == GunSkinSaleStatus::Available &&
           GunDeals::MissingFor(*sale) <= 0;
}

bool FreeSkinNotifier::IsHaveNoti() {
    return IsWaitingForClaim(
        ConfigManager::instance()->configSkinForSale()->GetRecordByPicName(PicName, SkinIndex));
}

bool GunAcquiredVisitNotifier::IsHaveNoti() {
    if (IsArmouryOver()) return false;
    auto& user = *DSystem::instance()->userData;
    for (const auto& [look, isSeen] :
         Secondary ? user.GunAcquiredSecondaryVisitStatus() : user.GunAcquiredVisitStatus())
        if (!isSeen && (AllGun || look == Id || (AllSkin && look.starts_with(Id + "_")))) return true;
    return false;
}

void GunAcquiredVisitNotifier::MarkSeen(const std::string& look) {
    DSystem& game = *DSystem::instance();
    for (auto* visits :
         {&game.userData->GunAcquiredVisitStatus(), &game.userData->GunAcquiredSecondaryVisitStatus()})
        if (int* isSeen = visits->Find(look); isSeen && !std::exchange(*isSeen, 1))
            game.isGameResourceChanged = true;
}

bool SkinCollectionNotifier::IsHaveNoti() {
    return SkinCollectionController::Instance &&
           SkinCollectionController::Instance->HaveCompletedSkinCollection();
}

}  // namespace Orvale
