#include "meta/equipment/popup_receive_weapon.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_weapon.h"
#include "effects/sound_manager.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "loading/loading_manager.h"
#include "meta/guns/gun_deals.h"
#include "meta/guns/gun_notifiers.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "meta/power/update_power_view.h"
#include "meta/skins/skin_picture.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"
#include "ui/guide/qz2_tutorial_controller.h"
#include "ui/host/older_gui_manager.h"
#include "ui/parts/block_ray_cast.h"
#include "ui/reward_received_manager.h"
#include "ui/screens/map/control_map_helper.h"
#include "ui/screens/result/control_result.h"
#include "ui/screens/wrappers/screens.h"
#include "ui/screens/wrappers/top_bars.h"
#include "ui/second_click.h"
#include "ui/top_persistent_hud.h"

namespace Orvale {

using engine::Ease, engine::Tween;

DESCRIBE(PopupReceiveWeaponItem, _iconWeapon, _weaponName, _btnEquip, _btnBuyGun, _equippedGO, _groupButton,
         OnBtnEquipClick, BuyGunToUnlockSkin)
DESCRIBE(PopupReceiveWeapon, _panelCanvasGroup, _bigItem, _smallItems, _bigItemGroup, _smallItemGroup, _line,
         Overlay, _title, _txtGunSkinName, _effect, Close)

namespace {

constexpr int kNewGunTitle = 21528, kNewSkinTitle = 21529, kNewThingsTitle = 21530;
constexpr int kTutorialMission = 36, kTutorialBattle = 2;  // the second battle of the main tutorial
constexpr int kNoTriggerId = -1;
constexpr float kLandingSeconds = 0.8f;
constexpr float kTitleSlide = 96;  // how far the title slides down, in units of the canvas

const ItemConfig& GunNamed(std::string_view picName) {
    return *ConfigManager::instance()->configItem()->GetConfigByName(picName);
}

}  // namespace

// ---- One gun or skin

void PopupReceiveWeaponItem::Init(const std::string& picName, int skinIndex, bool showParticle,
                                  std::function<void()> onEquip) {
    _picName = picName;
    _skinIndex = skinIndex;
    _onEquip = std::move(onEquip);
    if (_weaponName) _weaponName->SetTextId(GunSkinManager::GetNameID(picName, skinIndex));
    _iconWeapon->Show(picName, skinIndex, showParticle);
    RefreshStatus();
}

void PopupReceiveWeaponItem::RefreshStatus() {
    const DSystem& game = *DSystem::instance();
    const int gun = game.GetGunID(_picName);
    const bool isSkin = _skinIndex != 0;
    const bool lacksGun = isSkin && !game.CheckHaveGun(gun);
    const bool isInUse = isSkin ? GunSkinManager::GetCurSkinIndex(gun) == _skinIndex : game.HaveEquipGun(gun);
    _btnBuyGun->SetActive(lacksGun);
    _btnEquip->SetActive(!lacksGun);
    _equippedGO->SetActive(isInUse && !lacksGun);
}

void PopupReceiveWeaponItem::OnBtnEquipClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    GunAcquiredVisitNotifier::MarkSeen(GunSkinManager::LookName(_picName, _skinIndex));
    const bool isSkin = _skinIndex != 0;
    if (isSkin)
        GunDeals::WearSkin(GunNamed(_picName), _skinIndex);
    else
        GunDeals::Equip(GunNamed(_picName).idItem);
    if (_onEquip) _onEquip();
}

void PopupReceiveWeaponItem::BuyGunToUnlockSkin() {
    const ItemConfig& gun = GunNamed(_picName);
    // The gun is bought for its skin. So the armoury marks the skin as new, and not the gun. The secondary
    // list belongs to another notice, which marks neither of them.
    const auto makeSkinNew = [&gun, skin = GunSkinManager::LookName(_picName, _skinIndex)] {
        auto& user = *DSystem::instance()->userData;
        user.GunAcquiredSecondaryVisitStatus().erase(skin);
        user.GunAcquiredSecondaryVisitStatus().erase(gun.picName);
        user.GunAcquiredVisitStatus()[skin] = 0;  // 0: the player has not looked at the skin yet
    };
    // The card that the gun unlocks has to be found before the player owns the gun.
    const ConfigCardRecord* card = WeaponShopView::CheckUnlockCardMastery(gun.idItem);
    GunDeals::OfferGun(gun, DUtil::GetString(SharedText::kWarning), TradeFeature::BuyGun, makeSkinNew,
                       [card] { WeaponShopView::ShowCardAfterNotice(card); });
}

void PopupReceiveWeaponItem::ShowIcon(float seconds) {
    engine::Box& icon = *_iconWeapon->Get<engine::Box>();
    constexpr float kAboveScreen = 500;
    icon.SetOffset({0, kAboveScreen});
    icon.SlideTo({}, seconds).Ease(Ease::InQuint);
}

void PopupReceiveWeaponItem::HideButtons() {
    _groupButton->SetAlpha(0);
    _groupButton->SetBlocksTouches(false);
}

void PopupReceiveWeaponItem::ShowButtons(float seconds) {
    engine::Sequence steps(*this);
    // IsApplyEffect is false in the Outbreak event, where no screen shows how the power rises.
    const bool showsPower = !QZ2TutorialController::IsRunning() && Static_UpdatePowerView::IsApplyEffect();
    if (showsPower) steps.AppendWait(0.5f).AppendCall([] { Static_UpdatePowerView::ShowRise(); });
    _groupButton->Object().SetLocalScale({});
    steps.Append(_groupButton->FadeTo(1, seconds).Ease(Ease::Linear))
        .AppendCall([this] { _groupButton->SetBlocksTouches(true); })
        .Append(Tween::Scale(_groupButton->Object(), {1, 1, 1}, seconds))
        .Play(/*unscaled=*/true);
}

// ---- The screen

void PopupReceiveWeapon::OnCreate() {
    View::OnCreate();
    Instance = this;
}

void PopupReceiveWeapon::Show() {
    QZ2TutorialController::SetTrigger(TutorialTriggerType::PopupReceiveWeapon, kNoTriggerId, /*isOn=*/true);
    RewardReceivedManager::instance()->IsShowing = true;  // other rewards wait until this popup hides
    if (const auto& bar = TopPersistentHUD::Instance(); bar && bar->IsActive()) {
        isHUBShowing = true;
        GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), false);
    }
    auto& data = GetState()->PopupReceiveWeaponData;
    weaponInfos = data.WeaponInfos;
    // GetGunID is -1 for names that belong to no gun.
    std::erase_if(weaponInfos,
                  [](const auto& info) { return DSystem::instance()->GetGunID(info.first) < 0; });
    _bigItemGroup->SetActive(false);
    _smallItems.Clear();
    View::Show();
    if (weaponInfos.empty()) {
        StartRoutine(CloseSoon());
        return;
    }

    const bool isSingle = weaponInfos.size() == 1;
    const auto& [gun, skin] = weaponInfos.front();
    const int titleOfSingle = skin ? kNewSkinTitle : kNewGunTitle;
    _bigItemGroup->SetActive(isSingle);
    _smallItemGroup->SetActive(!isSingle);
    _title->SetTextId(isSingle ? titleOfSingle : kNewThingsTitle);
    _txtGunSkinName->SetText(isSingle ? DUtil::GetString(GunSkinManager::GetNameID(gun, skin)) : "");
    if (isSingle)
        _bigItem->Init(gun, skin, /*showParticle=*/true, [this] { HandleEquipBigItem(); });
    else
        _smallItems.Show(weaponInfos, [](PopupReceiveWeaponItem& card, const auto& info) {
            card.Object().SetName(GunSkinManager::LookName(info.first, info.second));
            card.Init(info.first, info.second, /*showParticle=*/false, /*onEquip=*/{});
        });
    const bool isNew = std::exchange(data.ShowAnim, false);  // not on the way back from another screen
    if (isNew) DoAnimShow();
}

void PopupReceiveWeapon::Hide() {
    View::Hide();
    QZ2TutorialController::SetTrigger(TutorialTriggerType::PopupReceiveWeapon, kNoTriggerId, /*isOn=*/false);
    RewardReceivedManager::instance()->IsShowing = false;
    if (std::exchange(isHUBShowing, false))
        GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), true);
}

void PopupReceiveWeapon::RefreshActiveItemStatus() {
    if (_bigItemGroup->IsActiveSelf()) _bigItem->RefreshStatus();
    for (int i = 0; i < _smallItems.Count(); ++i) _smallItems[i].RefreshStatus();
}

void PopupReceiveWeapon::DoAnimShow() {
    engine::CanvasGroup& group = *_panelCanvasGroup;
    Tween::KillAllOf(group.Object());
    Tween::CompleteAllOf(_title->Object());  // puts the title in its place if it still slides
    group.SetAlpha(0);
    group.SetBlocksTouches(false);
    group.Object().SetLocalScale({3, 3, 3});
    _line->SetLocalScale({0, 1, 1});
    const engine::Vec2 titlePlace = _title->Box().Offset();
    _title->Box().SetOffset(titlePlace + engine::Vec2{0, kTitleSlide});
    _title->Box().SlideTo(titlePlace, kLandingSeconds).Ease(Ease::InQuint);
    _effect->Clear();
    _bigItem->HideButtons();
    _bigItem->ShowIcon(kLandingSeconds);
    group.FadeTo(1, kLandingSeconds).Ease(Ease::InQuint);
    Tween::Scale(group.Object(), {1, 1, 1}, kLandingSeconds).Ease(Ease::InQuint).OnEnd([this] {
        _panelCanvasGroup->SetBlocksTouches(true);
        SoundManager::instance()->PlayAudio2D(EffectID::UpgradeSuccess);
        _effect->Play();
        _bigItem->ShowButtons(0.4f);
        Tween::Scale(*_line, {1, 1, 1}, 0.5f).Ease(Ease::Linear);
    });
}

// After the player has put on a skin, the popup closes. After a gun it stays open, because Equip may still
// ask for a slot (see CloseWithSlotChoice). In the main tutorial, the player goes straight into the second
// battle instead.
void PopupReceiveWeapon::HandleEquipBigItem() {
    if (!QZ2TutorialController::IsRunning()) {
        if (weaponInfos.front().second > 0) Close();
        return;
    }
    DSystem& game = *DSystem::instance();
    GuiManager::instance()->BlockRaycast->Block(1);  // ignores taps for a second
    LoadingManager::instance()->OnTouchToPlay();     // has no effect: the load that begins below resets it
    game.SetMissiontype(MissionType::Normal);
    game.curMissionSelect = kTutorialMission;
    game.curBattleIDSelect = kTutorialBattle;
    ControlMapHelper::ShowBattleNotification();  // starts to load the battle
}

std::string PopupReceiveWeapon::GetBackWarning() const {
    return std::string(QZ2TutorialController::IsRunning() ? GUIManager::CAN_NOT_BACK : "");
}

void PopupReceiveWeapon::Close() {
    if (QZ2TutorialController::IsRunning() || !IsActive()) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    IgnoreSecondClick();
    // If the popup covers the result of a battle, the result must stay open.
    if (ControlResult::Instance && ControlResult::Instance->IsContentShowing())
        GUIManager::instance()->RemoveHistory(Screen_ReceiveWeaponView::DescribedType());
    else
        GUIManager::instance()->BackHandle(ViewLayerType::Main);  // this popup is on the layer of screens
}

void PopupReceiveWeapon::CloseWithSlotChoice() {
    if (Object().IsActive() && _bigItemGroup->IsActiveSelf()) StartRoutine(CloseSoon());
}

// The callers run while the screen manager opens or closes a screen. It can't close another one at the same
// time, so this waits for two frames.
engine::Routine<> PopupReceiveWeapon::CloseSoon() {
    Overlay->SetActive(true);  // is invisible, and keeps the player from tapping anything
    co_await engine::NextFrame();
    co_await engine::NextFrame();
    Overlay->SetActive(false);
    GUIManager::instance()->BackHandle(ViewLayerType::Main);
}

}  // namespace Orvale
