#include "shop/packs/promotion_pack_slot.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "engine/text/text.h"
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

constexpr int kOwnsGunText = 101764, kAddedPowerText = 28402;
constexpr float kOwnedAlpha = 0.5f, kFadeSeconds = 0.1f;

}  // namespace

void PromotionPackConverItemGroup::Setup(const ConfigPromotionPacksItemsRecord& item) {
    txt_GoldValue->SetText("+{0}", DUtil::FormatNumberWithComma(item.convertGold));
    txt_OwnedItem->SetTextId(item.itemType == ItemType::WEAPON ? kOwnsGunText : SharedText::kYouOwnIt);
}

void PromotionPackSlot::ShowGun(const ConfigPromotionPacksItemsRecord& item, bool isWithoutGun) {
    const DSystem& game = *DSystem::instance();
    const auto name = engine::Split(item.gunPic, "_");
    const bool isSkin = item.itemType == ItemType::WEAPON_SKIN;
    gunId = game.GetGunID(name.at(0));
    skinIndex = isSkin ? engine::ParseInt(name.at(1)).value() : 0;
    Object().SetActive(true);
    txtGunName->SetTextId(GunSkinManager::GetNameID(name.at(0), skinIndex));
    GUIManager::instance()->LoadSpriteGunOrSkin(*imgGun, item.gunPic);

    const std::string gun =
        isWithoutGun ? DUtil::GetString(GunSkinManager::GetNameID(name.at(0), 0)) + " " : "";
    txtSkinPower->SetActive(isSkin);
    txtSkinPower->SetTextId(kAddedPowerText, gun + WeaponSkinStat::OwnedDamageText(gunId, skinIndex));
    btnToolTip->SetActive(isSkin);  // of a plain gun there is no more to tell

    const bool isOwned = isSkin ? game.isOwnedGunSkin(item.gunPic) : game.CheckHaveGun(gunId);
    imgGun->FadeTo(isOwned ? kOwnedAlpha : 1, kFadeSeconds).Unscaled();
    converItemGroup->Object().SetActive(isOwned);
    if (isOwned) converItemGroup->Setup(item);
}

void PromotionPackSlot::ShowThing(const engine::Ref<engine::Picture>& picture, const std::string& name) {
    Object().SetActive(true);
    imgGun->SetPicture(picture);
    txtGunName->SetText(name);
    txtGunName->SetActive(!name.empty());
}

// The card hangs from the canvas, as lists around the page would cut it off.
void PromotionPackSlot::OnToolTipBtnPointerDown() {
    ToolTip::Instance()->ShowGunSkinToolTip(Object().GetAbove<engine::Canvas>()->Object(), *btnToolTip,
                                            {0, 0}, gunId, skinIndex);
}

}  // namespace Orvale
