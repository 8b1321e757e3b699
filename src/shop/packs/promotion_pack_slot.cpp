#include "shop/packs/promotion_pack_slot.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/helpers/numbers.h"
#include "guns/gun_skin_manager.h"
#include "meta/skins/weapon_skin_stat.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"
#include "ui/parts/tool_tip.h"

namespace Orvale {

DESCRIBE(PromotionPackConverItemGroup, txt_GoldValue, txt_OwnedItem)
DESCRIBE(PromotionPackSlot, imgGun, txtGunName, txtSkinPower, converItemGroup, btnToolTip,
         OnToolTipBtnPointerDown)

namespace {

constexpr int kOwnsGunText = 101764;    // "Owned", for guns only
constexpr int kAddedPowerText = 28402;  // "{0} power"
// The opacity of a picture whose gun or skin the player already owns, and how long the fade takes.
constexpr float kOwnedAlpha = 0.5f, kFadeSeconds = 0.1f;

}  // namespace

void PromotionPackConverItemGroup::Setup(const ConfigPromotionPacksItemsRecord& item) {
    txt_GoldValue->SetText("+{0}", DUtil::FormatNumberWithComma(item.convertGold));
    txt_OwnedItem->SetTextId(item.itemType == ItemType::WEAPON ? kOwnsGunText : SharedText::kYouOwnIt);
}

void PromotionPackSlot::ShowGun(const ConfigPromotionPacksItemsRecord& item, bool isWithoutGun) {
    const DSystem& game = *DSystem::instance();
    // `picName` is the gun's name: "AK47" for the gun itself, and also for its skin "AK47_2".
    const auto [picName, index] = GunSkinManager::GunAndSkinOf(item.gunPic);
    const bool isSkin = item.itemType == ItemType::WEAPON_SKIN;
    gunId = game.GetGunID(picName);
    skinIndex = isSkin ? index : 0;
    Object().SetActive(true);
    txtGunName->SetTextId(GunSkinManager::GetNameID(picName, skinIndex));
    GUIManager::instance()->LoadSpriteGunOrSkin(*imgGun, item.gunPic);

    std::string gunName;  // only for a pack without the gun itself
    if (isWithoutGun) gunName = DUtil::GetString(GunSkinManager::GetNameID(picName, /*skinIndex=*/0)) + " ";
    txtSkinPower->SetActive(isSkin);
    txtSkinPower->SetTextId(kAddedPowerText, gunName + WeaponSkinStat::OwnedDamageText(gunId, skinIndex));
    btnToolTip->SetActive(isSkin);  // the tooltip describes a skin; a plain gun has none

    const bool isOwned = isSkin ? game.isOwnedGunSkin(item.gunPic) : game.CheckHaveGun(gunId);
    imgGun->FadeTo(isOwned ? kOwnedAlpha : 1, kFadeSeconds).Unscaled();  // also while time stands still
    converItemGroup->Object().SetActive(isOwned);
    if (isOwned) converItemGroup->Setup(item);
}

void PromotionPackSlot::ShowThing(const engine::Ref<engine::Picture>& picture, const std::string& name) {
    Object().SetActive(true);
    imgGun->SetPicture(picture);
    txtGunName->SetText(name);
    txtGunName->SetActive(!name.empty());
}

// The tooltip becomes a child of the canvas. Inside the page, a scrolling list around the page would cut it
// off.
void PromotionPackSlot::OnToolTipBtnPointerDown() {
    ToolTip::Instance()->ShowGunSkinToolTip(Object().GetAbove<engine::Canvas>()->Object(), *btnToolTip,
                                            /*cardOffset=*/{0, 0}, gunId, skinIndex);
}

}  // namespace Orvale
