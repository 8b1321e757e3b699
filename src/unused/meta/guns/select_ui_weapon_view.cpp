/*
 * Runs the small screens around gear: a menu, two popups, shop cells and two hints. Clicks are
 * mostly passed on, as events to GameDirector or as calls to the managers. Both popups read their
 * data from UIState when they render, then fade in, and both close through CloseQueuedPopup. The
 * menu's weapon notice is refreshed on each render and also whenever one of three game signals
 * fires.
 */
#include "unused/meta/guns/select_ui_weapon_view.h"

#include <algorithm>

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "core/event_manager.h"
#include "core/util/markup.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "terms/price_type.h"
#include "ui/actions/gear_actions.h"
#include "ui/actions/gui_action_event.h"
#include "ui/game_director.h"
#include "ui/gui_manager.h"
#include "ui/host/older_gui_manager.h"
#include "ui/popup_controller.h"
#include "ui/screens/map/control_map_helper.h"

namespace Orvale {

DESCRIBE(SelectUIWeaponView, weaponNoticeLb, weaponTitleLbl, gloveTitleLbl, droneTitleLbl, OnGunClick,
         OnHandClick, OnDroneClick)
DESCRIBE(PopupInfo, _title, _infoHolder, _Infos, OnCloseClick)
DESCRIBE(PopupUnlockGun, _lbTitle, _lbMissionDes, _question, _gunPic, GoMission, GoShop, OnCloseClick)
DESCRIBE(PopupBuyMore)
DESCRIBE(DroneItemCtrl, _selected, _index, OnClick)
DESCRIBE(GloveItemCtrl, _gloveName, _glovePic, _left, _right, _picName, _index, _nameId, OnClick)
DESCRIBE(EndlessRewardItemCtrl)
DESCRIBE(WeaponToolTip, _content, _content2, _contentValue, _contentValue2, Hide)
DESCRIBE(ChallengeModeIntroInShopCtrl, _lbTutor, _tutorialNode, _arrow, descString, Hide)

namespace {

constexpr float kPopupFade = 0.5f;

// Alpha goes to 0 first, since a popup shown before may still be fully opaque and would then have
// nothing to fade.
void FadePopupIn(View& popup) {
    popup.CanvasGroup().SetAlpha(0);
    popup.CanvasGroup().FadeTo(1, kPopupFade);
}

// Closing takes two steps: GUIManager steps back on the topmost layer, then PopupController pops
// its own entry. Leaving out either would put the two out of step.
void CloseQueuedPopup() {
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    PopupController::Instance()->Pop(kPopupFade);
}

}  // namespace

// ---- The choice of gear

void SelectUIWeaponView::OnCreate() {
    View::OnCreate();
    DSystem& game = *DSystem::instance();
    // Three signals share one handler. They are added at creation, because PreRender can run many
    // times and would add them again.
    for (DSystem::Change* change :
         {&game.idGunSaleChange, &game.DoneToLoadGameData, &game.CheckPromoNotification})
        change->Add(this, &SelectUIWeaponView::DetectWeaponNotice);
}

void SelectUIWeaponView::PreRender() {
    DetectWeaponNotice();
    // Works on the label's own text. Rendering again is harmless, as upper case text stays the
    // same.
    for (const auto& title : {weaponTitleLbl, gloveTitleLbl, droneTitleLbl})
        title->SetText(engine::ToUpper(title->Text()));
    DSystem::instance()->CallCheckWorldMapEquipmentNotification();
}

void SelectUIWeaponView::DetectWeaponNotice() {
    weaponNoticeLb->SetText(DSystem::instance()->userData->GetWeaponNoticeText());
}

void SelectUIWeaponView::OnGunClick() {
    PlayBtnSound();
    const int sale = DSystem::instance()->idGunSale();
    // An id of 0 means no gun is on sale, and the shop then opens without a chosen gun.
    sale ? GuiManager::instance()->ShowWeaponShop(sale, false) : GuiManager::instance()->ShowWeaponShop();
}

void SelectUIWeaponView::OnHandClick() {
    PlayBtnSound();
    // The index is reset before the view is asked to open, so the gloves do not start from an
    // earlier choice.
    GameDirector::Events().HandleEvent(GlovesUIActionEvent(GlovesUIAction::ResetGloveIndex));
    GameDirector::Events().HandleEvent(GUIActionEvent(UIAction::OpenGloveView));
}

void SelectUIWeaponView::OnDroneClick() {
    PlayBtnSound();
    DSystem::instance()->CallCheckWorldMapEquipmentNotification();
}

// ---- Popups

void PopupInfo::Render(UIState* state) {
    const EPopupInfo type = state->PopupInfoData.popupType;
    okAction = state->PopupInfoData.okAction;
    // This also raises HintArrow::waits, which is the same flag. OnCloseClick lowers it, so each
    // way out has to pass through there.
    IsShowing = true;
    _title->SetText(state->PopupInfoData.title);
    // The first showing of a type clones its prepared panel; later ones reuse the clone. A type
    // with no panel closes the popup at once, and the ok action still runs.
    if (!_infosCached.contains(type)) {
        const auto info = std::ranges::find(_Infos, type, &InfoAssetRef::infoType);
        if (info == _Infos.end() || !info->AssetRef) return OnCloseClick();
        _infosCached[type] = info->AssetRef->Clone(_infoHolder.Get());
    }
    // Clones of other types stay in the holder, so they have to be switched off here.
    for (const auto& [cached, info] : _infosCached) info->SetActive(cached == type);
    FadePopupIn(*this);
}

void PopupInfo::OnCloseClick() {
    // The action is taken out before anything else, so a second close cannot run it again. It runs
    // last, once the popup is closed, and may store a new okAction without this method wiping it.
    const auto action = std::exchange(okAction, nullptr);
    IsShowing = false;
    CloseQueuedPopup();
    if (action) action();
}

void PopupUnlockGun::Render(UIState* state) {
    _lbTitle->SetText(state->PopupUnlockGunData.title);
    const ItemConfig* gun =
        ConfigManager::instance()->configItem()->GetConfigByID(state->PopupUnlockGunData.gunid);
    if (!gun) return;
    // A gun unlocked by real money is kept a secret: a black shape with the question mark on.
    const bool isSecret = PriceType{gun->priceTypeUnlock} == PriceType::PriceIAP;
    _gunPic->Load(GunSkinManager::GetSpriteName(gun->idItem, -1));
    // White has to be set as well, because the icon keeps the tint of the gun shown before.
    _gunPic->icon->SetColour(isSecret ? engine::Colour::Black() : engine::Colour::White());
    _question->SetActive(isSecret);
    _lbMissionDes->SetText("Play main mission (Unlock at mission {0})", gun->unlockByMission);
    FadePopupIn(*this);
}

void PopupUnlockGun::OnCloseClick() { CloseQueuedPopup(); }

void PopupUnlockGun::GoMission() {
    // Closes first, so the popup is not left on top of what comes next.
    OnCloseClick();
    ControlMapHelper::QuickPlay();
}

void PopupUnlockGun::GoShop() {
    OnCloseClick();
    ControlMapHelper::OpenSale();
}

// ---- Cells

void DroneItemCtrl::OnClick() {
    // The index travels as text: cell 3 sends "index=3".
    GameDirector::Events().HandleEvent(
        DroneShopUIActionEvent(DroneShopUIAction::DroneClick, {engine::Format("index={0}", _index)}));
}

void GloveItemCtrl::OnClick() {
    GameDirector::Events().HandleEvent(
        GlovesUIActionEvent(GlovesUIAction::GloveClick, {engine::Format("index={0}", _index)}));
}

void WeaponToolTip::SetContent(const std::vector<std::string>& content,
                               const std::vector<std::string>& values) {
    // Both lists need a first entry, and two names need two values; at() throws otherwise. Entries
    // after the second are ignored.
    _content->SetText(content.at(0));
    _contentValue->SetText(values.at(0));
    if (content.size() < 2) return;
    _content2->SetText(content[1]);
    _contentValue2->SetText(values.at(1));
}

void WeaponToolTip::Show(const std::vector<std::string>& content, const std::vector<std::string>& values) {
    // Texts are set before the object is turned on, so old ones do not flash up.
    SetContent(content, values);
    Object().SetActive(true);
}

void ChallengeModeIntroInShopCtrl::Show(engine::SceneObject& target) {
    const auto marked = [](int text) { return DUtil::GetColorText(DUtil::GetString(text), "dcb43a"); };
    Object().SetActive(true);
    _target = &target;
    // Called by hand to place the node at once, not only at the next late frame.
    OnLateFrame();
    if (descString.empty()) _lbTutor->SetTextId(5851, marked(5853), marked(5730));
    // The slide never ends by itself, so a second Show must not start another on top. The arrow
    // keeps its x and swings between its present y and 40.
    if (!_tween.IsRunning())
        _tween = _arrow->SlideTo({_arrow->Offset().x, 40}, 0.5f).Loops(-1, engine::Tween::Loop::BackAndForth);
}

void ChallengeModeIntroInShopCtrl::OnLateFrame() {
    // Follows a target that moves. Before the first Show there is none and the node stays put.
    if (_target) _tutorialNode->SetPosition(_target->Position());
}

}  // namespace Orvale
