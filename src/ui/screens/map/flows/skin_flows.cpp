/*
 * Guides the player to the skin collections and to free skins in the gun shop. SkinCollectionFlow
 * supplies a screen test, gates and steps to IconFlow. ClaimFreeSkinFlow replaces Check: it
 * searches the free-skin table, keeps the find in nextFreeSkin until its mission is reached,
 * queues LeadToSkin and records the skin in the settings. searchedAt ties the search to the count
 * of completed missions, and LeadToSkin resets it at its end. Both flows wait for IsGunShopOpen
 * before they touch the shop's views.
 */
#include "ui/screens/map/flows/skin_flows.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_free_skin.h"
#include "config/tables/shop/config_skin_for_sale.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "guns/gun_system.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "meta/skins/gun_skin_item_ctrl.h"
#include "meta/skins/skin_collection_controller.h"
#include "meta/skins/weapon_skin_view.h"
#include "shop/shop_button_ctrl.h"
#include "tutorial/quick_tutorial.h"
#include "tutorial/qz2_tutorial_node.h"
#include "ui/gui_manager.h"
#include "ui/host/gui_manager.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

using engine::Routine;

DESCRIBE(SkinCollectionFlow)
DESCRIBE(ClaimFreeSkinFlow)

namespace {

constexpr auto kFreeSkinsKey = "dic_tutorial_get_free_skin";
constexpr auto kOlderFreeGun = "Blaster", kOlderFreeSkin = "Blaster_8";
constexpr int kOlderFreeSkinIndex = 8, kOlderFreeSkinText = 102359;

// The current view alone is not enough: callers go on to use WeaponSkinView::Instance, so both
// instances must exist.
bool IsGunShopOpen() {
    return GUIManager::instance()->IsCurrentView<Screen_WeaponShopView>() && WeaponShopView::Instance && WeaponSkinView::Instance;
}

// Blaster_8 gives Blaster. Without an underscore find returns npos, and the whole name comes back.
std::string GunOfSkin(const std::string& picName) { return picName.substr(0, picName.find('_')); }

engine::Ref<GunSkinItemCtrl> CellOfSkin(const std::string& picName) {
    const auto& cells = WeaponSkinView::Instance->_gunSkinItems;
    for (int i = 0; i < cells.Count(); ++i)
        if (cells[i].Name() == picName) return &cells[i];
    return nullptr;
}

}  // namespace

// ---- The collections

SkinCollectionFlow::SkinCollectionFlow()
    : IconFlow({.hidesIcon = false, .firstShow = &FirstShowSkinCollection, .priority = TutorialPriority::SkinCollection, .text = 102226,
                .track = "SKINCOLLECTION"}) {}

bool SkinCollectionFlow::IsOnItsScreen() const { return IsGunShopOpen(); }

bool SkinCollectionFlow::GatesHold() {
    return !GuiManager::instance()->IsMessageBoxShowing() && SkinCollectionController::Instance->IsUnlocked();
}

Routine<> SkinCollectionFlow::Steps() {
    *QuickTutorial::Log = "SkinCollectionFlow wait receive skin complete";
    co_await engine::EndOfFrame();
    co_await engine::Until([] { return !GUIManager::instance()->IsCurrentView<Screen_ReceiveWeaponView>(); });
    co_await Say(row.text);
    co_await Track(1);
    *QuickTutorial::Log = "SkinCollectionFlow wait weapon shop";
    co_await QuickTutorial::Expect(engine::Until([] { return IsGunShopOpen(); }));
    const auto node = QZ2TutorialNode::On(*WeaponSkinView::Instance->btnSkinCollection);
    co_await QuickTutorial::ShowNode(node, false);
    co_await Track(2);
}

bool SkinCollectionFlow::CheckStartTutorialGetFreeSkin() {
    const DSystem& game = *DSystem::instance();
    const auto* sale = ConfigManager::instance()->configSkinForSale()->GetRecordByPicName(kOlderFreeGun, kOlderFreeSkinIndex);
    return FirstTimeGetFreeSkin.Get() && game.CheckHaveGun(game.GetGunID(kOlderFreeGun)) && !game.isOwnedGunSkin(kOlderFreeSkin) && sale &&
           GunSystem::instance()->GetKilledZbGun(kOlderFreeGun) >= sale->price && GuiManager::instance()->CheckOnWorldMap() &&
           !EventShortTimeController::IsInSpecialSpace() && game.userData->HighestMissionWonId() > 3;
}

void SkinCollectionFlow::RunTutorialGetFreeSkin() {
    // ClaimFreeSkinFlow is looked up when the queue starts the steps, not now. They run at this
    // flow's priority.
    QuickTutorial::Push([this] { return Get<ClaimFreeSkinFlow>()->LeadToSkin(kOlderFreeSkin, kOlderFreeSkinText); }, row.priority, this);
    FirstTimeGetFreeSkin.Set(false);
}

// ---- Free skins

ClaimFreeSkinFlow::Done ClaimFreeSkinFlow::DicTutorialGetFreeSkin() {
    Done done;
    const std::string text = engine::SettingsStore::GetText(kFreeSkinsKey);
    // With nothing stored, or the JSON word null, the map stays empty, which means that no skin
    // has been introduced.
    if (!text.empty() && text != "null") engine::Contain(nullptr, [&] {
        const engine::Value stored = engine::Value::ParseJson(text);
        for (const auto& [skin, isDone] : stored.AsObject()) done[skin] = isDone.AsBool();
    });
    return done;
}

void ClaimFreeSkinFlow::SetDicTutorialGetFreeSkin(const Done& done) {
    engine::Value stored = engine::Value::ParseJson("{}");
    for (const auto& [skin, isDone] : done) stored[skin] = isDone;
    engine::SettingsStore::SetText(kFreeSkinsKey, stored.ToJson());
    engine::SettingsStore::Flush();
}

const ConfigFreeSkinRecord* ClaimFreeSkinFlow::FindSkinForTutorial() {
    const DSystem& game = *DSystem::instance();
    Done done = DicTutorialGetFreeSkin();
    // The table's order decides, not the mission: a first match that needs mission 20 holds back a
    // later one that needs 10, because Check waits for the record found here. Lookups in done can
    // add entries, but only to this local copy.
    return ConfigManager::instance()->ConfigFreeSkin()->FindFirst([&](const ConfigFreeSkinRecord& skin) {
        return !done[skin.PicName] && !game.isOwnedGunSkin(skin.PicName) && game.CheckHaveGun(game.GetGunID(GunOfSkin(skin.PicName)));
    });
}

// It looks for the next skin after each mission won, and after each introduction.
void ClaimFreeSkinFlow::Check() {
    const int completed = DSystem::instance()->userData->BattleCompletedVal().Max();
    if (completed < 2 || QZ2TutorialController::IsRunning() || !IsOnItsScreen()) return;
    // At 5 completed missions the first call stores 5 and searches; later calls find 5 and keep
    // the result. When the count becomes 6, the search runs again.
    if (std::exchange(searchedAt, completed) != completed) nextFreeSkin = FindSkinForTutorial();
    if (!nextFreeSkin || completed < nextFreeSkin->Mission) return;
    // Emptied as it is taken, so that the next call does not queue the same skin.
    const ConfigFreeSkinRecord* skin = std::exchange(nextFreeSkin, nullptr);
    if (DSystem::instance()->isOwnedGunSkin(skin->PicName)) return;
    QuickTutorial::Push([this, skin] { return LeadToSkin(skin->PicName, skin->TutorialDesc); }, TutorialPriority::FreeSkin, this);
    // Marked when queued, not when finished, so a guide that is broken off does not come back. The
    // stored map is read anew so that the marks of other skins are kept.
    Done done = DicTutorialGetFreeSkin();
    done[skin->PicName] = true;
    SetDicTutorialGetFreeSkin(done);
}

// picName is taken by value because the coroutine then keeps its own copy across the waits; a
// reference could outlive the caller's string.
Routine<> ClaimFreeSkinFlow::LeadToSkin(std::string picName, int text) {
    co_await WaitWorldMap();
    co_await Say(text);
    co_await Track(1);
    co_await QuickTutorial::ShowNode(IconNode(row.highlight), true);
    co_await Track(2);
    co_await QuickTutorial::Expect(engine::Until([] { return IsGunShopOpen(); }));
    const std::string gun = GunOfSkin(picName);
    co_await WeaponShopView::DoSelectGun(gun);

    const auto cell = CellOfSkin(picName);
    // The list may have no cell of this name; the guide then ends here, with nothing to point at.
    if (!cell) co_return;
    {
        const QuickTutorial::ScrollLock lock(WeaponSkinView::Instance->ScrollRectRef);
        WeaponSkinView::Instance->SelectSkin(cell->_index);
        const auto node = QZ2TutorialNode::On(cell->Object(), {.maskSize = {200, 50}, .border = {30, 30}, .handPosition = {0, 25}});
        co_await QuickTutorial::ShowNode(node, false);
        DSystem::instance()->SaveGameLocal();
        co_await Track(3);
    }
    co_await QuickTutorial::Expect(engine::Until([] { return IsGunShopOpen(); }));
    const auto claim = QZ2TutorialNode::On(WeaponSkinView::Instance->_btnBuyPrimary->Object(), {.maskSize = {200, 50}, .border = {30, 30}, .handPosition = {0, 30}});
    co_await QuickTutorial::ShowNode(claim, false);
    co_await Track(4);
    // Check goes on only with counts of 2 or more, so 0 differs from each of them, and the next
    // search needs no new mission.
    searchedAt = 0;
}

}  // namespace Orvale
