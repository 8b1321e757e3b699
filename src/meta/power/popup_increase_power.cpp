#include "meta/power/popup_increase_power.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/double_extensions.h"
#include "core/list_extensions.h"
#include "effects/sound_manager.h"
#include "engine/core/timer.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "meta/guns/gun_deals.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "meta/skins/weapon_skin_view.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/mission/lost_mission.h"
#include "ui/screens/mission/mission_info_view.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(PopupIncreasePower, txtRequire, txtPowerPlayer, txtPowerRequire, btnNext, btnGun, btnSkin, others,
         OnButtonExit, OnButtonForceStart, OnButtonBuyGun, OnButtonBuySkin, OnButtonUpgrade,
         OnButtonUpgrade_2)

namespace {

constexpr float kUntilShopShows = 0.1f;  // seconds

void PointInShop(void (WeaponSkinView::*target)()) {
    engine::Timer::AfterReal(
        kUntilShopShows,
        [target] {
            if (const auto& skins = WeaponSkinView::Instance; skins && skins->IsActive()) (*skins.*target)();
        },
        GUIManager::instance().Get());
}

// Who has lost this mission is led to upgrade for as long as he can pay.
double PowerToReach() {
    const GameHub& game = *GameHub::instance();  // a floor of the tower may have the same number
    const bool hasLost = game.missiontype() == MissionType::Normal && LostMission::Is(game.curBattleIDSelect);
    return hasLost ? engine::kInfinity : GunSystem::instance()->LastPowerMissionNeeded;
}

void ShowCheapestGun(bool withHand) {
    WeaponShopView::SelectGun(PopupIncreasePower::GetCheapestGun()->picName);
    if (!withHand) return;
    WeaponShopView::SetHandGoal(PowerToReach());
    PointInShop(&WeaponSkinView::HandTargetBuyGun);
}

// His guns that a skin can be bought for; only those whose cheapest he can pay, if there are any.
std::vector<int> GunsWithSkin() {
    std::vector<int> guns, inReach;
    for (const auto& [id, level] : GameHub::instance()->userData->Inventory()) {
        const std::string gun = ConfigManager::instance()->configItem()->GetPicNameFromID(id);
        const SkinForSaleRecord* sale = ConfigManager::instance()->configSkinForSale()->GetRecordByPicName(
            gun, WeaponSkinView::GetIndexCheapestSkin(gun));
        if (!sale) continue;
        guns.push_back(id);
        if (GunDeals::SkinPrice(*sale).IsAffordable()) inReach.push_back(id);
    }
    return inReach.empty() ? guns : inReach;
}

void ShowSkinToBuy() {
    const int id = PopupIncreasePower::GetRandomOwnedGunIDWithSkin();
    const std::string gun = ConfigManager::instance()->configItem()->GetPicNameFromID(id);
    WeaponSkinView::InitListGunSkins(gun, WeaponSkinView::GetIndexCheapestSkin(gun));
}

bool LacksGun() {
    return std::ssize(GameHub::instance()->userData->Inventory()) <
           ConfigManager::instance()->configItem()->count();
}

enum class WayUp { Upgrade, Gun, Skin };

// What helps next, and can be paid if anything can.
WayUp NextWay() {
    const bool canRise = GunSystem::instance()->CanUpgradeGun();
    if ((canRise || GunDeals::CanUpgradeRank()) && GunDeals::CanPayUpgrade()) return WayUp::Upgrade;
    if (!LacksGun()) return GunsWithSkin().empty() ? WayUp::Upgrade : WayUp::Skin;
    const std::int64_t price = PopupIncreasePower::GetCheapestGun()->price;
    return canRise && GameHub::instance()->userData->GameMoney() < price ? WayUp::Upgrade : WayUp::Gun;
}

}  // namespace

void PopupIncreasePower::PreRender() {
    const auto& data = GetState()->PopupIncreasePowerData;
    Show(data.Message, data.PowerPlayer, data.PowerRequire);
}

void PopupIncreasePower::Show(const std::string& message, double powerPlayer, double powerRequire) {
    WeaponShopView::StopLeading();
    txtPowerPlayer->SetText(DoubleExtensions::ConvertNumericOutBattleWithOutDot(powerPlayer));
    txtPowerRequire->SetText(DoubleExtensions::ConvertNumericOutBattleWithOutDot(powerRequire));
    txtRequire->SetText(engine::Format(message, txtPowerRequire->Text(), "\n"));
    ShowWays();
}

int PopupIncreasePower::TextOfNextWay() {
    constexpr int kTexts[] = {28509, 28507, 28508};
    return kTexts[static_cast<int>(NextWay())];
}

// Beside the next way stand the others that still lead anywhere.
void PopupIncreasePower::ShowWays() {
    constexpr const char* kIcons[] = {"Icons/Up", "Icons/Rifle", "Icons/Star"};
    const WayUp next = NextWay();
    const bool hasGun = next != WayUp::Gun && LacksGun(),
               hasSkin = next != WayUp::Skin && !GunsWithSkin().empty();
    btnNext->SetTextId(TextOfNextWay());
    btnNext->SetIcon(engine::Picture::Named(kIcons[static_cast<int>(next)]));
    btnGun->SetActive(hasGun);
    btnSkin->SetActive(hasSkin);
    others->SetActive(hasGun || hasSkin);
}

const ItemConfig* PopupIncreasePower::GetCheapestGun() { return WeaponSkinView::GetCheapestGun(); }

int PopupIncreasePower::GetRandomOwnedGunIDWithSkin() {
    return ZURExtensions::ListExtensions::RandomElement(GunsWithSkin());
}

void PopupIncreasePower::ButtonUpgrade() {
    AppsflyerEventTracking::TrackEventLobbyInteract("Battle", AppsflyerEventTracking::LobbyMission(),
                                                    "UPGRADE");
    ButtonUpgrade_2(true);
}

void PopupIncreasePower::ButtonUpgrade_2(bool withHand) {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Select_UpgradeBTN);
    const WayUp next = NextWay();
    if (next == WayUp::Skin) return ShowSkinToBuy();
    if (next == WayUp::Gun) return ShowCheapestGun(withHand);
    const int* first =
        GameHub::instance()->userData->EquipedItems().Find(DataPlayerDefault::Default_SlotEqui1);
    first ? GuiManager::instance()->ShowWeaponShop(*first, false) : GuiManager::instance()->ShowWeaponShop();
    if (withHand) WeaponShopView::LeadToPower(PowerToReach());
}

// ---- Buttons

void PopupIncreasePower::OnButtonExit() { GUIManager::instance()->BackHandle(ViewLayerType::Topmost); }

void PopupIncreasePower::OnButtonForceStart() {
    if (MissionInfoView::instance()) MissionInfoView::instance()->OnButtonForceStart();
}

void PopupIncreasePower::OnButtonBuyGun() {
    OnButtonExit();
    SoundManager::instance()->PlayAudio2D(EffectID::N_Select_UpgradeBTN);
    ShowCheapestGun(true);
}

void PopupIncreasePower::OnButtonBuySkin() {
    OnButtonExit();
    ShowSkinToBuy();
    PointInShop(&WeaponSkinView::HandTargetBuySkin);
}

void PopupIncreasePower::OnButtonUpgrade() {
    OnButtonExit();
    ButtonUpgrade();
}

void PopupIncreasePower::OnButtonUpgrade_2(bool withHand) {
    OnButtonExit();
    ButtonUpgrade_2(withHand);
}

}  // namespace Orvale
