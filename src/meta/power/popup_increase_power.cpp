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
#include "ui/host/older_gui_manager.h"  // GuiManager; don't confuse it with GUIManager
#include "ui/screens/mission/lost_mission.h"
#include "ui/screens/mission/mission_info_view.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(PopupIncreasePower, txtRequire, txtPowerPlayer, txtPowerRequire, btnNext, btnGun, btnSkin, others,
         OnButtonExit, OnButtonForceStart, OnButtonBuyGun, OnButtonBuySkin, OnButtonUpgrade,
         OnButtonUpgrade_2)

namespace {

constexpr float kUntilShopShows = 0.1f;  // seconds

// Calls an operation of the shop's skin view, such as HandTargetBuyGun, when the shop has had time to open.
void PointInShop(void (WeaponSkinView::*target)()) {
    engine::Timer::AfterReal(
        kUntilShopShows,
        [target] {
            if (const auto& skins = WeaponSkinView::Instance; skins && skins->IsActive()) (*skins.*target)();
        },
        /*owner=*/GUIManager::instance().Get());
}

// Up to this power, the hand in the shop points at upgrades. If the player has lost the mission, the
// suggested power was not enough. Then there is no limit, and he is led to upgrade for as long as he can pay.
double PowerToReach() {
    const GameHub& game = *GameHub::instance();
    // A floor of the tower can have the same number as the lost mission, so the type has to be checked, too.
    const bool hasLost = game.missiontype() == MissionType::Normal && LostMission::Is(game.curBattleIDSelect);
    return hasLost ? engine::kInfinity : GunSystem::instance()->LastPowerMissionNeeded;
}

void ShowCheapestGun(bool withHand) {
    WeaponShopView::SelectGun(PopupIncreasePower::GetCheapestGun()->picName);
    if (!withHand) return;
    WeaponShopView::SetHandGoal(PowerToReach());
    PointInShop(&WeaponSkinView::HandTargetBuyGun);
}

// The player's guns for which a skin is sold. If he can pay for some of these skins, only their guns.
std::vector<int> GunsWithSkin() {
    std::vector<int> guns, affordable;
    for (const auto& [id, level] : GameHub::instance()->userData->Inventory()) {
        const std::string gun = ConfigManager::instance()->configItem()->GetPicNameFromID(id);
        const SkinForSaleRecord* sale = ConfigManager::instance()->configSkinForSale()->GetRecordByPicName(
            gun, WeaponSkinView::GetIndexCheapestSkin(gun));
        if (!sale) continue;
        guns.push_back(id);
        if (GunDeals::SkinPrice(*sale).IsAffordable()) affordable.push_back(id);
    }
    return affordable.empty() ? guns : affordable;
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

// The best way to more power:
// 1. an upgrade, if the player can pay for it;
// 2. a new gun, if he can pay for it, or if he needs another gun for further levels;
// 3. a skin, if he has all guns;
// 4. otherwise an upgrade, for which he has to save money.
WayUp NextWay() {
    const bool canRise = GunSystem::instance()->CanUpgradeGun();  // whether the guns allow a further level
    const bool canUpgrade = canRise || GunDeals::CanUpgradeRank();
    if (canUpgrade && GunDeals::CanPayUpgrade()) return WayUp::Upgrade;
    if (!LacksGun()) return GunsWithSkin().empty() ? WayUp::Upgrade : WayUp::Skin;
    const std::int64_t price = PopupIncreasePower::GetCheapestGun()->price;
    const bool canPayGun = GameHub::instance()->userData->GameMoney() >= price;
    return canRise && !canPayGun ? WayUp::Upgrade : WayUp::Gun;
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
    constexpr int kTexts[] = {28509, 28507, 28508};  // in the order of WayUp
    return kTexts[static_cast<int>(NextWay())];
}

// Shows a large button for the best way, and smaller ones for a gun and a skin if the player can buy any.
void PopupIncreasePower::ShowWays() {
    constexpr const char* kIcons[] = {"Icons/Up", "Icons/Rifle", "Icons/Star"};  // in the order of WayUp
    const WayUp next = NextWay();
    const bool hasGun = next != WayUp::Gun && LacksGun();
    const bool hasSkin = next != WayUp::Skin && !GunsWithSkin().empty();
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
    ButtonUpgrade_2(/*withHand=*/true);
}

void PopupIncreasePower::ButtonUpgrade_2(bool withHand) {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Select_UpgradeBTN);
    const WayUp next = NextWay();
    if (next == WayUp::Skin) return ShowSkinToBuy();
    if (next == WayUp::Gun) return ShowCheapestGun(withHand);
    const int* firstGun =
        GameHub::instance()->userData->EquipedItems().Find(DataPlayerDefault::Default_SlotEqui1);
    if (firstGun)  // ShowWeaponShop ignores its second argument
        GuiManager::instance()->ShowWeaponShop(*firstGun, /*showChallengTutor=*/false);
    else
        GuiManager::instance()->ShowWeaponShop();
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
    ShowCheapestGun(/*withHand=*/true);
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
