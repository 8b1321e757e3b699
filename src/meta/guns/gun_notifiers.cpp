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

// After the last battle of the Outbreak, nothing in its gun shop is of use any more. Always false in the
// normal game.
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
           GunDeals::MissingFor(*sale) <= 0;  // the player has enough kills, for example
}

bool FreeSkinNotifier::IsHaveNoti() {
    return IsWaitingForClaim(
        ConfigManager::instance()->configSkinForSale()->GetRecordByPicName(PicName, SkinIndex));
}

bool GunAcquiredVisitNotifier::IsHaveNoti() {
    if (IsArmouryOver()) return false;
    auto& user = *DSystem::instance()->userData;
    const auto& visits = Secondary ? user.GunAcquiredSecondaryVisitStatus() : user.GunAcquiredVisitStatus();
    for (const auto& [look, isSeen] : visits) {
        const bool isSkinOfGun = AllSkin && look.starts_with(Id + "_");
        if (!isSeen && (AllGun || look == Id || isSkinOfGun)) return true;
    }
    return false;
}

void GunAcquiredVisitNotifier::MarkSeen(const std::string& look) {
    DSystem& game = *DSystem::instance();
    for (auto* visits :
         {&game.userData->GunAcquiredVisitStatus(), &game.userData->GunAcquiredSecondaryVisitStatus()}) {
        int* isSeen = visits->Find(look);  // null for a gun or skin that isn't new
        if (!isSeen) continue;
        const bool wasSeen = std::exchange(*isSeen, 1);
        if (!wasSeen) game.isGameResourceChanged = true;  // lets the next SaveGame save
    }
}

bool SkinCollectionNotifier::IsHaveNoti() {
    return SkinCollectionController::Instance &&
           SkinCollectionController::Instance->HaveCompletedSkinCollection();
}

}  // namespace Orvale
