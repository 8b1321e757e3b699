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
constexpr int kTutorialMission = 36, kTutorialBattle = 2;
constexpr float kLandingSeconds = 0.8f, kTitleSlide = 96;

const ItemConfig& GunNamed(std::string_view picName) {
    return *ConfigManager::instance()->configItem()->GetConfigByName(picName);
}

}  // namespace

// ---- A card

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
    const bool lacksGun = _skinIndex != 0 && !game.CheckHaveGun(gun);
    const bool isInUse =
        _skinIndex != 0 ? GunSkinManager::GetCurSkinIndex(gun) == _skinIndex : game.HaveEquipGun(gun);
    _btnBuyGun->SetActive(lacksGun);
    _btnEquip->SetActive(!lacksGun);
    _equippedGO->SetActive(isInUse && !lacksGun);
}

void PopupReceiveWeaponItem::OnBtnEquipClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::ClickNormal);
    GunAcquiredVisitNotifier::MarkSeen(GunSkinManager::LookName(_picName, _skinIndex));
    _skinIndex != 0 ? GunDeals::WearSkin(GunNamed(_picName), _skinIndex)
                    : GunDeals::Equip(GunNamed(_picName).idItem);
    if (_onEquip) _onEquip();
}

void PopupReceiveWeaponItem::BuyGunToUnlockSkin() {
    const ItemConfig& gun = GunNamed(_picName);
    const auto makeSkinNew = [&gun, skin = GunSkinManager::LookName(_picName, _skinIndex)] {
        auto& user = *DSystem::instance()->userData;
        user.GunAcquiredSecondaryVisitStatus().erase(skin);
        user.GunAcquiredSecondaryVisitStatus().erase(gun.picName);
        user.GunAcquiredVisitStatus()[skin] = 0;
    };
    const ConfigCardRecord* card = WeaponShopView::CheckUnlockCardMastery(gun.idItem);
    GunDeals::OfferGun(gun, DUtil::GetString(SharedText::kWarning), TradeFeature::BuyGun, makeSkinNew,
                       [card] { WeaponShopView::ShowCardAfterNotice(card); });
}

void PopupReceiveWeaponItem::ShowIcon(float seconds) {
    engine::Box& icon = *_iconWeapon->Get<engine::Box>();
    icon.SetOffset({0, 500});
    icon.SlideTo({}, seconds).Ease(Ease::InQuint);
}

void PopupReceiveWeaponItem::HideButtons() {
    _groupButton->SetAlpha(0);
    _groupButton->SetBlocksTouches(false);
}

void PopupReceiveWeaponItem::ShowButtons(float seconds) {
    engine::Sequence steps(*this);
    if (!QZ2TutorialController::IsRunning() && Static_UpdatePowerView::IsApplyEffect())
        steps.AppendWait(0.5f).AppendCall([] { Static_UpdatePowerView::ShowRise(); });
    _groupButton->Object().SetLocalScale({});
    steps.Append(_groupButton->FadeTo(1, seconds).Ease(Ease::Linear))
        .AppendCall([this] { _groupButton->SetBlocksTouches(true); })
        .Append(Tween::Scale(_groupButton->Object(), {1, 1, 1}, seconds))
        .Play(true);
}

// ---- The screen

void PopupReceiveWeapon::OnCreate() {
    View::OnCreate();
    Instance = this;
}

void PopupReceiveWeapon::Show() {
    QZ2TutorialController::SetTrigger(TutorialTriggerType::PopupReceiveWeapon, -1, true);
    RewardReceivedManager::instance()->IsShowing = true;  // also on the way back from the bank
    if (const auto& bar = TopPersistentHUD::Instance(); bar && bar->IsActive()) {
        isHUBShowing = true;
        GUIManager::instance()->SetActivePersistent(Top_HUDView::DescribedType(), false);
    }
    auto& data = GetState()->PopupReceiveWeaponData;
    weaponInfos = data.WeaponInfos;
    std::erase_if(weaponInfos,
                  [](const auto& info) { return DSystem::instance()->GetGunID(info.first) < 0; });
    _bigItemGroup->SetActive(false);
    _smallItems.Clear();
    View::Show();
    if (weaponInfos.empty()) return void(StartRoutine(CloseSoon()));

    const bool isOne = weaponInfos.size() == 1;
    const auto& [gun, skin] = weaponInfos.front();
    _bigItemGroup->SetActive(isOne);
    _smallItemGroup->SetActive(!isOne);
    _title->SetTextId(!isOne ? kNewThingsTitle : skin ? kNewSkinTitle : kNewGunTitle);
    _txtGunSkinName->SetText(isOne ? DUtil::GetString(GunSkinManager::GetNameID(gun, skin)) : "");
    if (isOne)
        _bigItem->Init(gun, skin, true, [this] { HandleEquipBigItem(); });
    else
        _smallItems.Show(weaponInfos, [](PopupReceiveWeaponItem& card, const auto& info) {
            card.Object().SetName(GunSkinManager::LookName(info.first, info.second));
            card.Init(info.first, info.second, false, {});
        });
    if (std::exchange(data.ShowAnim, false)) DoAnimShow();
}

void PopupReceiveWeapon::Hide() {
    View::Hide();
    QZ2TutorialController::SetTrigger(TutorialTriggerType::PopupReceiveWeapon, -1, false);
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
    Tween::CompleteAllOf(_title->Object());  // from an earlier showing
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

// The main tutorial goes from its first bought gun straight into its second battle.
void PopupReceiveWeapon::HandleEquipBigItem() {
    if (!QZ2TutorialController::IsRunning()) {
        if (weaponInfos.front().second > 0) Close();
        return;
    }
    DSystem& game = *DSystem::instance();
    GuiManager::instance()->BlockRaycast->Block(1);
    LoadingManager::instance()->OnTouchToPlay();
    game.SetMissiontype(MissionType::Normal);
    game.curMissionSelect = kTutorialMission;
    game.curBattleIDSelect = kTutorialBattle;
    ControlMapHelper::ShowBattleNotification();
}

std::string PopupReceiveWeapon::GetBackWarning() const {
    return std::string(QZ2TutorialController::IsRunning() ? GUIManager::CAN_NOT_BACK : "");
}

void PopupReceiveWeapon::Close() {
    if (QZ2TutorialController::IsRunning() || !IsActive()) return;
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    IgnoreSecondClick();
    if (ControlResult::Instance && ControlResult::Instance->IsContentShowing())
        GUIManager::instance()->RemoveHistory(Screen_ReceiveWeaponView::DescribedType());
    else
        GUIManager::instance()->BackHandle(ViewLayerType::Main);
}

void PopupReceiveWeapon::CloseWithSlotChoice() {
    if (Object().IsActive() && _bigItemGroup->IsActiveSelf()) StartRoutine(CloseSoon());
}

// Not from within the screen manager's own opening or closing.
engine::Routine<> PopupReceiveWeapon::CloseSoon() {
    Overlay->SetActive(true);
    co_await engine::NextFrame();
    co_await engine::NextFrame();
    Overlay->SetActive(false);
    GUIManager::instance()->BackHandle(ViewLayerType::Main);
}

}  // namespace Orvale
