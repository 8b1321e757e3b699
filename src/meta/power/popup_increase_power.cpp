#include "meta/power/popup_increase_power.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "config/tables/guns/config_weapon_skin.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "core/double_extensions.h"
#include "effects/sound_manager.h"
#include "engine/core/random.h"
#include "engine/core/timer.h"
#include "game/d_system.h"
#include "game/data_player_default.h"
#include "game/game_hub.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "meta/guns/gun_deals.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "meta/skins/skin_sources.h"
#include "meta/skins/weapon_skin_view.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/mission/lost_mission.h"
#include "ui/screens/mission/mission_info_view.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(PopupIncreasePower, txtRequire, txtPowerPlayer, txtPowerRequire, OnButtonExit, OnButtonForceStart,
         OnButtonBuyGun, OnButtonBuySkin, OnButtonUpgrade, OnButtonUpgrade_2)

namespace {

constexpr float kUntilShopShows = 0.1f;

void PointInShop(void (WeaponSkinView::*target)()) {
    engine::Timer::AfterReal(
        kUntilShopShows,
        [target] {
            if (const auto& skins = WeaponSkinView::Instance; skins && skins->IsActive()) (*skins.*target)();
        },
        GUIManager::instance().Get());
}

// Who has lost there needs more than the card asks: all that he can pay, as his card says.
double PowerToReach() {
    const GameHub& game = *GameHub::instance();  // a floor of the tower may have the same number
    const bool hasLost = game.missiontype() == MissionType::Normal && LostMission::Is(game.curBattleIDSelect);
    return hasLost ? engine::kInfinity : GunSystem::instance()->LastPowerMissionNeeded;
}

void ShowCheapestGun(bool withHand) {
    WeaponShopView::SelectGun(PopupIncreasePower::GetCheapestGun()->picName);
    if (!withHand) return;
    WeaponShopView::LeadToGun(PowerToReach());
    PointInShop(&WeaponSkinView::HandTargetBuyGun);
}

struct GunSkin {
    std::string gun;
    int look = 0;

    bool CanBePaid() const {
        const SkinForSaleRecord* sale =
            ConfigManager::instance()->configSkinForSale()->GetRecordByPicName(gun, look);
        return sale && !DSystem::instance()->HaveSkin(gun, look) && !SkinSources::WayTo(*sale) &&
               !GunDeals::IsForEarning(*sale) && GunDeals::SkinPrice(*sale).IsAffordable();
    }
    void Show() const { WeaponSkinView::InitListGunSkins(gun, look); }
};

GunSkin CheapestSkinOfAnyGun() {
    GunSkin found{
        ConfigManager::instance()->configItem()->GetPicNameFromID(PopupIncreasePower::GetRandomOwnedGunID())};
    const int cheapest = WeaponSkinView::GetIndexCheapestSkin(found.gun);
    for (const auto& [index, skin] : ConfigManager::instance()->configItemSkin()->GetSkinRecords(found.gun))
        if (skin->indexInShop == cheapest) found.look = index;
    return found;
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
}

const ItemConfig* PopupIncreasePower::GetCheapestGun() { return WeaponSkinView::GetCheapestGun(); }

int PopupIncreasePower::GetRandomOwnedGunID() {
    const auto& guns = GameHub::instance()->userData->Inventory();
    return std::next(guns.begin(), engine::Random::Range(0, static_cast<int>(guns.size())))->first;
}

void PopupIncreasePower::ButtonUpgrade() {
    const int battle = GameHub::instance()->curBattleIDSelect;
    AppsflyerEventTracking::TrackEventLobbyInteract("Battle", battle == 1 ? -1 : battle, "UPGRADE");
    ButtonUpgrade_2(true);  // the hand knows for whom it is
}

void PopupIncreasePower::ButtonUpgrade_2(bool withHand) {
    auto& user = *GameHub::instance()->userData;
    GunSystem& guns = *GunSystem::instance();
    SoundManager::instance()->PlayAudio2D(EffectID::N_Select_UpgradeBTN);
    const bool canPayLevel = guns.CanUpgradeGun() && guns.HasEnoughMoneyToUpgradeGun();
    if (std::ssize(user.Inventory()) >= ConfigManager::instance()->configItem()->count()) {
        const GunSkin skin = CheapestSkinOfAnyGun();
        if (!canPayLevel || skin.CanBePaid()) return skin.Show();
    } else if (!guns.CanUpgradeGun() || (!canPayLevel && user.GameMoney() >= GetCheapestGun()->price)) {
        return ShowCheapestGun(withHand);
    }
    const int* first = user.EquipedItems().Find(DataPlayerDefault::Default_SlotEqui1);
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
    CheapestSkinOfAnyGun().Show();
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
