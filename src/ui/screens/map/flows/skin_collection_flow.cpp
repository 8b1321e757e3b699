/*
 * Introduces the skin collections inside the gun shop, and holds the steps of an older guide to a
 * free skin. Check tests the start conditions itself and, when they hold, hands over to IconFlow's
 * RunTutorial. Both guides are routines that wait for a screen, point at something on it and
 * report a numbered step. The waits matter because the shop's views are reached through static
 * Instance pointers, which can be null while the shop is closed.
 */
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

// For the older introduction: the skin Blaster_8, which was free after a number of kills with the Blaster.
constexpr int kBlasterId = static_cast<int>(GUNID::Blaster), kBlasterSkinForKills = 8;
constexpr int kBlasterSkinAfterMission = 3, kBlasterSkinText = 102359;
constexpr Highlight kOnBlasterCell{.maskSize = {200, 50}, .border = {30, 30}, .handPosition = {0, 25}};
constexpr Highlight kOnBlasterBuy{.maskSize = {200, 50}, .border = {30, 30}, .handPosition = {0, 30}};

bool IsGunShopCurrent() { return GUIManager::instance()->IsCurrentView<Screen_WeaponShopView>(); }

}  // namespace

SkinCollectionFlow::SkinCollectionFlow()
    : IconFlow({.hidesIcon = false,
                .firstShow = &FirstShowSkinCollection,
                .priority = TutorialPriority::SkinCollection,
                .text = 102226,  // what the guide says
                .track = "SKINCOLLECTION"}) {}

// Does not call IconFlow::Check, so the conditions in CheckStartTutorialSkinCollection are the
// whole test for starting.
void SkinCollectionFlow::Check() {
    if (CheckStartTutorialSkinCollection()) RunTutorialSkinCollection();
}

bool SkinCollectionFlow::CheckStartTutorialSkinCollection() {
    const auto& collections = SkinCollectionController::Instance;
    // The controller's pointer is tested before IsUnlocked is called, since it can be null when
    // this runs.
    return FirstShowSkinCollection.Get() && !GuiManager::instance()->IsMessageBoxShowing() && collections &&
           collections->IsUnlocked() && IsGunShopCurrent() && !EventShortTimeController::IsInSpecialSpace();
}

engine::Routine<> SkinCollectionFlow::Steps() {
    co_await WaitReceiveSkinComplete();
    if (!IsGunShopCurrent()) co_return;  // the player has left the shop during another introduction
    co_await Say(row.text);
    co_await Track(1);  // tells analytics that this step is done
    // The player may have moved on during the talk, so the views are checked again before
    // WeaponSkinView::Instance is used.
    co_await WaitWeaponShop();
    co_await QuickTutorial::ShowNode(WeaponSkinView::Instance->QZ2TutorialNode, /*onWorldMap=*/false);
    co_await Track(2);
}

// ---- The older introduction of free skins, which nothing starts any more

bool SkinCollectionFlow::CheckStartTutorialGetFreeSkin() {
    const DSystem& game = *DSystem::instance();
    if (!FirstTimeGetFreeSkin.Get() || !game.CheckHaveGun(kBlasterId) || game.isOwnedGunSkin("Blaster_8"))
        return false;
    // The price of this skin is a number of kills.
    const auto* sale =
        ConfigManager::instance()->configSkinForSale()->GetRecordByPicName("Blaster", kBlasterSkinForKills);
    // The sale record is tested first because the table may have none for this skin. With a price
    // of 500, exactly 500 kills are enough, whereas mission 3 is not: the highest mission won must
    // be 4 or later.
    return sale && GunSystem::instance()->GetKilledZbGun("Blaster") >= sale->price &&
           GuiManager::instance()->CheckOnWorldMap() && !EventShortTimeController::IsInSpecialSpace() &&
           game.userData->HighestMissionWonId() > kBlasterSkinAfterMission;
}

void SkinCollectionFlow::RunTutorialGetFreeSkin() {
    // The steps run later from the queue, while the flag is cleared at once. So the check above
    // fails from now on and the guide is not queued twice, even if its steps are never finished.
    QuickTutorial::Push([this] { return FreeSkinSteps(); }, row.priority, this);
    FirstTimeGetFreeSkin.Set(false);
}

engine::Routine<> SkinCollectionFlow::FreeSkinSteps() {
    // Steps are reported under a name of their own, since row.track names the other guide.
    const std::string track = "FREESKIN", gun = "Blaster";
    co_await WaitWorldMap();
    co_await Say(kBlasterSkinText);
    co_await QuickTutorial::TrackData(1, track);
    const auto icon = IconNode(row.highlight);
    co_await QuickTutorial::ShowNode(icon, /*onWorldMap=*/true);
    co_await QuickTutorial::TrackData(2, track);
    co_await WaitWeaponShop();
    co_await WeaponShopView::DoSelectGun(gun);
    co_await WaitWeaponShop();
    {
        // The lock is confined to this block: the list stays still while the cell is highlighted,
        // and can scroll again before the buy button is shown.
        const QuickTutorial::ScrollLock lock(WeaponSkinView::Instance->ScrollRectRef);
        constexpr int kCellOfSkin = 1;
        const auto cell = QZ2TutorialNode::On(WeaponSkinView::Instance->_gunSkinItems[kCellOfSkin].Object(),
                                              kOnBlasterCell);
        co_await QuickTutorial::ShowNode(cell, /*onWorldMap=*/false);
        DSystem::instance()->SaveGameLocal();
        co_await QuickTutorial::TrackData(3, track);
        co_await WaitWeaponShop();
    }
    const auto button =
        WeaponSkinView::Instance->_btnBuyPrimary->Object().GetBelow<engine::Button>(/*withInactive=*/true);
    const auto buy = QZ2TutorialNode::On(button->Object(), kOnBlasterBuy);
    co_await QuickTutorial::ShowNode(buy, /*onWorldMap=*/false);
    co_await QuickTutorial::TrackData(4, track);
}

// ---- Waiting for screens

engine::Routine<> SkinCollectionFlow::WaitWeaponShop() {
    *QuickTutorial::Log = "SkinCollectionFlow wait weapon shop";
    co_await QuickTutorial::Expect(
        engine::Until([] { return WeaponShopView::Instance && WeaponSkinView::Instance; }));
}

// Waits until the screen that shows a new skin is closed.
engine::Routine<> SkinCollectionFlow::WaitReceiveSkinComplete() {
    *QuickTutorial::Log = "SkinCollectionFlow wait receive skin complete";
    // Yields a frame before the first look, so that a skin screen which is only just opening is
    // noticed. With no such screen the wait costs one frame.
    do {
        co_await engine::NextFrame();
    } while (GUIManager::instance()->IsCurrentView<Screen_ReceiveWeaponView>());
}

}  // namespace Orvale
