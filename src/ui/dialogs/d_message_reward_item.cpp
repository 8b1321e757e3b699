#include "ui/dialogs/d_message_reward_item.h"

#include "config/config_manager.h"
#include "config/tables/cards/config_box_detail.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_ids.h"
#include "game/helpers/game_text.h"
#include "guns/gun_skin_manager.h"
#include "meta/cards/card_system_controller.h"
#include "ui/gui_manager.h"
#include "ui/resource_string_controller.h"

namespace Orvale {

DESCRIBE(DMessageRewardItem, txtRewardName, txtAmount, imgIcon, Converter)

namespace {
constexpr int kCashText = 5172, kGoldText = 8431, kCardsText = 102233, kPackText = 102229;
constexpr int kRaidTicketText = 102599, kHijackTicketText = 102597;
}  // namespace

void DMessageRewardItem::SetReward(GiftRewardType rewardType, int amount, int value,
                                   const std::string& strValue) {
    using enum GiftRewardType;
    constexpr float kCellScale = 1.5f;  // the widths are for 720 lines, and the screen has 1080
    const GUIManager& screens = *GUIManager::instance();
    const auto show = [this](const std::string& name, const engine::Ref<engine::Picture>& icon) {
        txtRewardName->SetText(engine::ToUpper(name));
        imgIcon->SetPicture(icon);
    };
    const bool isWide = rewardType == GunSkin || rewardType == Card;
    Object().Get<engine::Box>()->SetWidth(kCellScale * (isWide ? SKIN_CELL_WIDTH : NORMAL_CELL_WIDTH));
    Converter->SetActive(false);
    const bool isSingle = rewardType == GunSkin || rewardType == Sku;  // such a reward shows no amount
    txtAmount->SetText(isSingle ? std::string() : engine::Format("{0:N0}", amount));
    switch (rewardType) {
        case GameMoney:
            return show(DUtil::GetString(kCashText), screens.GetSpriteBase("Icon_Money0"));
        case PayMoney:
            return show(DUtil::GetString(kGoldText), screens.GetSpriteBase("Icon_Gold0"));
        case SpecialSpaceGameMoney: {  // the cash of the Outbreak, an event with money of its own
            const auto ofEvent = screens.GetSpriteRGBAForceSpecialSpace("Icon_Money3");
            return show(DUtil::GetString(kCashText),
                        ofEvent ? ofEvent : screens.GetSpriteBase("Icon_Money3"));
        }
        case GunSkin:
            return ShowGunOrSkin(strValue, value);
        case Card:
            return show(DUtil::GetString(kCardsText),
                        CardSystemController::GetSpriteRGBA(DUtil::GetCardInfoImage(CardRarity{value})));
        case GiftRewardType::Box:
            if (const auto* box = ConfigManager::instance()->configBoxDetail()->GetRecordById(value))
                show(ResourceStringController::GetLocalizedString(box->boxName, ""),
                     CardSystemController::GetSpriteRGBA(box->boxImage));
            return;
        case Sku:
            return show(DUtil::GetString(kPackText), screens.GetSpriteRGBA("bag_cash_gold"));
        case RaidbossTicket:
            return show(DUtil::GetString(kRaidTicketText), screens.GetSpriteBase("ticket_raidBoss"));
        case HijackTicket:
            return show(DUtil::GetString(kHijackTicketText), screens.GetSpriteBase("ticket_hijack"));
        case None:
            return;
    }
}

// `picName` is the name of a gun. If `skin` is 0, the reward is the gun itself.
void DMessageRewardItem::ShowGunOrSkin(const std::string& picName, int skin) {
    const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByName(picName);
    if (!gun) return;
    const int skinName = ConfigManager::instance()->configItemSkin()->GetSkinNameResourceId(picName, skin);
    txtRewardName->SetText(engine::ToUpper(DUtil::GetString(skinName > 0 ? skinName : gun->idName)));
    GUIManager::instance()->LoadSpriteGunOrSkin(*imgIcon, GunSkinManager::LookName(picName, skin));
    const DSystem& game = *DSystem::instance();
    const bool isOwned = skin < 1 ? game.CheckHaveGun(gun->idItem) : game.isOwnedGunSkin(picName, skin);
    Converter->SetActive(isOwned);
}

}  // namespace Orvale
