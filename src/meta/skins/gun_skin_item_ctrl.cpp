#include "meta/skins/gun_skin_item_ctrl.h"

#include "config/tables/guns/config_weapon.h"
#include "core/event_manager.h"
#include "effects/sound_manager.h"
#include "engine/core/time.h"
#include "game/d_system.h"
#include "guns/gun_skin_manager.h"
#include "loading/download_manager.h"
#include "meta/guns/gun_notifiers.h"
#include "terms/effect_id.h"
#include "ui/actions/gear_actions.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"             // GUIManager
#include "ui/host/older_gui_manager.h"  // GuiManager, an older class

namespace Orvale {

DESCRIBE(GunSkinItemCtrl, _skinName, _skinPic, _lock, _owned, _equipped, _selected, notiDot, blueNoti,
         OnClick)

bool GunSkinItemCtrl::Init(const ItemConfig& gun, int skinId, int index) {
    _gun = &gun;
    _skinId = skinId;
    _index = index;
    const std::string look = GunSkinManager::LookName(gun.picName, skinId);
    const bool isNewLook = look != _gunSkinPicName;
    _gunSkinPicName = look;
    if (isNewLook) {
        Object().SetName(look);
        _skinPic->SetEnabled(false);
        _isLoadImage = false;
        _timeOnScreen = 0;
        notiDot->SetNotiContext<FreeSkinNotifier>().Init(gun.picName, skinId);
        notiDot->AddNotiContext<GunAcquiredVisitNotifier>().Id = look;
        auto& withoutGun = blueNoti->SetNotiContext<GunAcquiredVisitNotifier>();
        withoutGun.Id = look;
        withoutGun.Secondary = true;  // for new skins whose gun the player lacks
        // Update both dots now, and not only at their next regular check.
        notiDot->SetDotStatus();
        blueNoti->SetDotStatus();
    }
    const bool isShown = skinId == 0 || DSystem::instance()->ShowInGunShop(look);
    Object().SetActive(isShown);
    // A picture that is already on the device doesn't wait until the cell is in sight.
    if (isShown && DownloadManager::Instance()->IsBundleCached(look + ".qzobj")) LoadSkinImg();
    return isShown;
}

void GunSkinItemCtrl::Refresh(int selectedIndex) {
    const DSystem& game = *DSystem::instance();
    const bool isOwned =
        _skinId == 0 ? game.CheckHaveGun(_gun->idItem) : game.isOwnedGunSkin(_gun->picName, _skinId);
    const bool isWorn = isOwned && GunSkinManager::GetCurSkinIndex(_gun->idItem) == _skinId;
    _selected->SetActive(selectedIndex == _index);
    _equipped->SetActive(isWorn);
    _owned->SetActive(isOwned && !(isWorn && _skinId == 0));  // the gun's own look shows one mark at most
    _lock->SetActive(!isOwned);
    _skinName->SetTextId(GunSkinManager::GetNameID(_gun->picName, _skinId));
    if (selectedIndex == _index) LoadSkinImg();
}

void GunSkinItemCtrl::LoadSkinImg() {
    if (std::exchange(_isLoadImage, true)) return;
    GUIManager::instance()->LoadSpriteGunOrSkin(*_skinPic, _gunSkinPicName);
}

bool GunSkinItemCtrl::IsOnScreen() const {
    const auto list = Object().GetAbove<engine::ScrollView>();
    return !list || list->Box().AreaOnScreen().Contains(Position().XY());
}

void GunSkinItemCtrl::OnLateFrame() {
    constexpr float kLongEnough = 0.1f;  // seconds
    if (_isLoadImage || !_gun) return;
    _timeOnScreen = IsOnScreen() ? _timeOnScreen + engine::Time::Delta() : 0;
    if (_timeOnScreen > kLongEnough) LoadSkinImg();
}

void GunSkinItemCtrl::OnClick() {
    if (GuiManager::instance()->IsMessageBoxShowing()) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Select_Skin);
    GameDirector::Events().HandleEvent(
        GunSkinsUIActionEvent(GunSkinsUIAction::SkinClick, {engine::Format("index={0}", _index)}));
}

}  // namespace Orvale
