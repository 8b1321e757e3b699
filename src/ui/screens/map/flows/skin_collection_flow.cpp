#include "ui/screens/map/flows/skin_collection_flow.h"

#include "config/config_manager.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "meta/skins/gun_skin_item_ctrl.h"
#include "meta/skins/skin_collection_controller.h"
#include "meta/skins/weapon_skin_view.h"
#include "terms/gun_id.h"
#include "ui/gui_manager.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_node.h"
#include "ui/host/older_gui_manager.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

DESCRIBE(SkinCollectionFlow)

namespace {

constexpr int kBlasterId = static_cast<int>(GUNID::Blaster), kBlasterSkinForKills = 8,
              kBlasterSkinAfterMission = 3, kBlasterSkinText = 102359;
constexpr Highlight kOnBlasterCell{.maskSize = {200, 50}, .border = {30, 30}, .handPosition = {0, 25}};
constexpr Highlight kOnBlasterBuy{.maskSize = {200, 50}, .border = {30, 30}, .handPosition = {0, 30}};

bool IsGunShopCurrent() { return GUIManager::instance()->IsCurrentView<Screen_WeaponShopView>(); }

}  // namespace

SkinCollectionFlow::SkinCollectionFlow()
    : IconFlow({.hidesIcon = false,
                .firstShow = &FirstShowSkinCollection,
                .priority = TutorialPriority::SkinCollection,
                .text = 102226,
                .track = "SKINCOLLECTION"}) {}

void SkinCollectionFlow::Check() {
    if (CheckStartTutorialSkinCollection()) RunTutorialSkinCollection();
}

bool SkinCollectionFlow::CheckStartTutorialSkinCollection() {
    const auto& collections = SkinCollectionController::Instance;
    return FirstShowSkinCollection.Get() && !GuiManager::instance()->IsMessageBoxShowing() && collections &&
           collections->IsUnlocked() && IsGunShopCurrent() && !EventShortTimeController::IsInSpecialSpace();
}

engine::Routine<> SkinCollectionFlow::Steps() {
    co_await WaitReceiveSkinComplete();
    if (!IsGunShopCurrent()) co_return;  // he left while another introduction ran
    co_await Say(row.text);
    co_await Track(1);
    co_await WaitWeaponShop();
    co_await QuickTutorial::ShowNode(WeaponSkinView::Instance->QZ2TutorialNode, false);
    co_await Track(2);
}

bool SkinCollectionFlow::CheckStartTutorialGetFreeSkin() {
    const DSystem& game = *DSystem::instance();
    if (!FirstTimeGetFreeSkin.Get() || !game.CheckHaveGun(kBlasterId) || game.isOwnedGunSkin("Blaster_8"))
        return false;
    const auto* sale =
        ConfigManager::instance()->configSkinForSale()->GetRecordByPicName("Blaster", kBlasterSkinForKills);
    return sale && GunSystem::instance()->GetKilledZbGun("Blaster") >= sale->price &&
           GuiManager::instance()->CheckOnWorldMap() && !EventShortTimeController::IsInSpecialSpace() &&
           game.userData->HighestMissionWonId() > kBlasterSkinAfterMission;
}

void SkinCollectionFlow::RunTutorialGetFreeSkin() {
    QuickTutorial::Push([this] { return FreeSkinSteps(); }, row.priority, this);
    FirstTimeGetFreeSkin.Set(false);
}

engine::Routine<> SkinCollectionFlow::FreeSkinSteps() {
    const std::string track = "FREESKIN", gun = "Blaster";
    co_await WaitWorldMap();
    co_await Say(kBlasterSkinText);
    co_await QuickTutorial::TrackData(1, track);
    const auto icon = IconNode(row.highlight);
    co_await QuickTutorial::ShowNode(icon, true);
    co_await QuickTutorial::TrackData(2, track);
    co_await WaitWeaponShop();
    co_await WeaponShopView::DoSelectGun(gun);
    co_await WaitWeaponShop();
    {
        const QuickTutorial::ScrollLock lock(WeaponSkinView::Instance->ScrollRectRef);
        const auto cell =
            QZ2TutorialNode::On(WeaponSkinView::Instance->_gunSkinItems[1].Object(), kOnBlasterCell);
        co_await QuickTutorial::ShowNode(cell, false);
        DSystem::instance()->SaveGameLocal();
        co_await QuickTutorial::TrackData(3, track);
        co_await WaitWeaponShop();
    }
    const auto button = WeaponSkinView::Instance->_btnBuyPrimary->Object().GetBelow<engine::Button>(true);
    const auto buy = QZ2TutorialNode::On(button->Object(), kOnBlasterBuy);
    co_await QuickTutorial::ShowNode(buy, false);
    co_await QuickTutorial::TrackData(4, track);
}

engine::Routine<> SkinCollectionFlow::WaitWeaponShop() {
    *QuickTutorial::Log = "SkinCollectionFlow wait weapon shop";
    co_await QuickTutorial::Expect(
        engine::Until([] { return WeaponShopView::Instance && WeaponSkinView::Instance; }));
}

engine::Routine<> SkinCollectionFlow::WaitReceiveSkinComplete() {
    *QuickTutorial::Log = "SkinCollectionFlow wait receive skin complete";
    do {
        co_await engine::NextFrame();
    } while (GUIManager::instance()->IsCurrentView<Screen_ReceiveWeaponView>());
}

}  // namespace Orvale
