#include "ui/screens/map/flows/claim_free_skin_flow.h"

#include <utility>

#include "config/config_manager.h"
#include "config/tables/guns/config_free_skin.h"
#include "engine/core/log.h"
#include "engine/data/settings_store.h"
#include "game/d_system.h"
#include "game/user_data.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "meta/skins/gun_skin_item_ctrl.h"
#include "meta/skins/weapon_skin_view.h"
#include "ui/guide/quick_tutorial.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/guide/qz2_tutorial_node.h"

namespace Orvale {

DESCRIBE(ClaimFreeSkinFlow)

namespace {

constexpr auto kFreeSkinsKey = "dic_tutorial_get_free_skin";
constexpr int kFramesBeforeSelecting = 4;  // between the opening of the list and the choice of the skin in it
constexpr Highlight kOnSkinCell{.maskSize = {30, 30}, .border = {30, 30}, .handPosition = {0, 25}};
constexpr Highlight kOnSkinClaim{.maskSize = {200, 50}, .border = {30, 30}, .handPosition = {0, 30}};

// "Blaster" for the skin "Blaster_8".
std::string GunOfSkin(const ConfigFreeSkinRecord& skin) {
    return skin.PicName.substr(0, skin.PicName.find('_'));
}

engine::Ref<GunSkinItemCtrl> CellOfSkin(const ConfigFreeSkinRecord& skin) {
    auto& cells = WeaponSkinView::Instance->_gunSkinItems;
    for (int index = 0; index < cells.Count(); ++index)
        if (cells[index].Object().Name() == skin.PicName) return cells[index];
    return nullptr;
}

}  // namespace

ClaimFreeSkinFlow::ClaimFreeSkinFlow()
    : IconFlow({.hidesIcon = false, .priority = TutorialPriority::FreeSkin, .track = "FREESKIN"}) {}

engine::Value ClaimFreeSkinFlow::DicTutorialGetFreeSkin() {
    const std::string text = engine::SettingsStore::GetText(kFreeSkinsKey);
    try {
        engine::Value done = engine::Value::ParseJson(text.empty() ? "null" : text);
        if (done.IsObject()) return done;
    } catch (const std::exception& error) {
        engine::log::Warning(std::string("The list of introduced skins can't be read: ") + error.what());
    }
    return {};
}

void ClaimFreeSkinFlow::SetDicTutorialGetFreeSkin(const engine::Value& done) {
    engine::SettingsStore::SetText(kFreeSkinsKey, done.ToJson());
}

void ClaimFreeSkinFlow::CompleteTutorial(const std::string& picName) {
    engine::Value done = DicTutorialGetFreeSkin();
    done[picName] = true;
    SetDicTutorialGetFreeSkin(done);
}

const ConfigFreeSkinRecord* ClaimFreeSkinFlow::FindSkinForTutorial() {
    const DSystem& game = *DSystem::instance();
    const engine::Value done = DicTutorialGetFreeSkin();
    for (const ConfigFreeSkinRecord* skin : *ConfigManager::instance()->ConfigFreeSkin()) {
        const engine::Value* mark = done.Find(skin->PicName);
        const bool isDone = mark && *mark == engine::Value(true);
        if (!isDone && !game.isOwnedGunSkin(skin->PicName) &&
            game.CheckHaveGun(game.GetGunID(GunOfSkin(*skin))))
            return skin;
    }
    return nullptr;
}

// While the player is in the Outbreak, an event with a campaign of its own, the game stops only the first
// flow of each icon. This flow is the second flow of the shop's icon, so it stops itself: missions of the
// Outbreak bring no free skins.
void ClaimFreeSkinFlow::Check() {
    if (EventShortTimeController::IsInSpecialSpace()) return;
    const DSystem& game = *DSystem::instance();
    const int completed = game.userData->BattleCompletedVal().Max();
    if (!hasSearched) {
        constexpr int kFirstMission = 1;  // after it, the main tutorial goes on
        if (QZ2TutorialController::IsRunning() || completed <= kFirstMission) return;
        hasSearched = true;
        nextFreeSkin = FindSkinForTutorial();
    }
    if (!nextFreeSkin || completed < nextFreeSkin->Mission || game.isOwnedGunSkin(nextFreeSkin->PicName))
        return;
    // The mission has just been won, but the result may still be open. If the player ended the game there, a
    // skin that is marked already would never be introduced.
    if (!IsOnItsScreen()) return;
    const ConfigFreeSkinRecord* skin = std::exchange(nextFreeSkin, nullptr);
    QuickTutorial::Push([this, skin] { return RunTutorialGetFreeSkin(skin); }, row.priority, this);
    CompleteTutorial(skin->PicName);
}

// The player can leave the gun shop at any time. Then the screens are gone, so each step checks for them
// first.
engine::Routine<> ClaimFreeSkinFlow::PointAtSkin(const ConfigFreeSkinRecord* skin) {
    const auto skins = WeaponSkinView::Instance;
    const auto cell = CellOfSkin(*skin);
    if (!cell) co_return;
    const QuickTutorial::ScrollLock lock(skins->ScrollRectRef);
    for (int frame = 0; frame < kFramesBeforeSelecting; ++frame) co_await engine::NextFrame();
    if (!cell) co_return;
    skins->SelectSkin(cell->_index);
    const auto onCell = QZ2TutorialNode::On(cell->Object(), kOnSkinCell);
    co_await QuickTutorial::ShowNode(onCell, /*onWorldMap=*/false);
    DSystem::instance()->SaveGameLocal();
    co_await Track(3);  // tells analytics that this step is done
    if (!skins) co_return;
    const auto onClaim = QZ2TutorialNode::On(
        skins->_btnBuyPrimary->Object().GetBelow<engine::Button>(/*withInactive=*/true)->Object(),
        kOnSkinClaim);
    co_await QuickTutorial::ShowNode(onClaim, /*onWorldMap=*/false);
    co_await Track(4);
}

engine::Routine<> ClaimFreeSkinFlow::RunTutorialGetFreeSkin(const ConfigFreeSkinRecord* skin) {
    co_await WaitWorldMap();
    co_await Say(skin->TutorialDesc);
    co_await Track(1);
    const auto icon = IconNode(row.highlight);
    co_await QuickTutorial::ShowNode(icon, /*onWorldMap=*/true);
    co_await Track(2);
    const std::string gun = GunOfSkin(*skin);
    co_await WeaponShopView::DoSelectGun(gun);
    co_await QuickTutorial::Expect(
        engine::Until([] { return WeaponSkinView::Instance && WeaponSkinView::Instance->IsActive(); }));
    co_await PointAtSkin(skin);
    nextFreeSkin = FindSkinForTutorial();
}

}  // namespace Orvale
