#include "meta/guns/shop/weapon_item_ctrl.h"

#include "config/tables/guns/config_weapon.h"
#include "core/is_one_of.h"
#include "effects/sound_manager.h"
#include "game/d_system.h"
#include "game/helpers/d_define.h"
#include "game/user_data.h"
#include "guns/gun_skin_manager.h"
#include "meta/guns/gun_notifiers.h"
#include "meta/guns/shop/weapon_shop_view.h"
#include "terms/effect_id.h"
#include "terms/shared_text.h"
#include "ui/gui_manager.h"
#include "ui/guide/qz2_tutorial_node.h"

namespace Orvale {

DESCRIBE(WeaponItemCtrl, _content, _gunPic, _lock, _owned, _equipped, _new, _selected, notiDot, blueNoti,
         upgradeParticle, _levelUpText, OnClick)

namespace {
constexpr int kLevelRisesText = 102228;
constexpr int kRowOfTutorial = 1;  // the tutorial for new players points at the second gun
}  // namespace

void WeaponItemCtrl::Init(const ItemConfig& gun, int index) {
    _gunrecord = &gun;
    _index = index;
    Object().SetName(gun.picName);
    _levelUpText->SetActive(false);

    // `notiDot` shows for either of two reasons: a skin to claim, or something new.
    notiDot->SetNotiContext<FreeGunNotifier>().Init(gun.picName);
    auto& unseen = notiDot->AddNotiContext<GunAcquiredVisitNotifier>();
    auto& unseenWithoutGun = blueNoti->SetNotiContext<GunAcquiredVisitNotifier>();
    unseen.Id = gun.picName;
    unseen.AllSkin = true;
    unseenWithoutGun.Id = gun.picName;
    unseenWithoutGun.AllSkin = true;
    unseenWithoutGun.Secondary = true;

    if (index != kRowOfTutorial) return;
    // The tutorial highlights this row and points at it with a hand. The offsets fit both to the row.
    QZ2TutorialNode& node = *Object().GetOrAdd<QZ2TutorialNode>();
    node.nodeType = TutorialNodeType::TabGun2;
    node.offsetMaskSize = {200, 55};
    node.offsetRectHandPosition = {30, 0, 0};
    node.offsetBorder = {30, 30};
    node.Init();
}

void WeaponItemCtrl::Refresh(int selectedIndex) {
    const DSystem& game = *DSystem::instance();
    const int gun = _gunrecord->idItem;
    const bool isOwned = game.CheckHaveGun(gun);
    GUIManager::instance()->LoadSpriteGunOrSkin(
        *_gunPic, GunSkinManager::GetSpriteName(gun, GunSkinManager::kWornSkin));
    _selected->SetActive(selectedIndex == _index);
    _equipped->SetActive(game.HaveEquipGun(gun));
    _owned->SetActive(isOwned);
    _lock->SetActive(!isOwned);
    const bool wasLookedAt = IsOneOf(gun, game.userData->showGunInShop);
    const bool isNewInGame = IsOneOf(static_cast<GUNID>(gun), DDefine::NewGunRelease);
    _new->SetActive(!isOwned && isNewInGame && !wasLookedAt);
}

void WeaponItemCtrl::OnClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Select_Gun);
    WeaponShopView::Instance->SelectRow(_index);
}

void WeaponItemCtrl::PlayAppearAnim(float delay) {
    constexpr float kBesideScreen = -500;  // canvas units
    _content->SetOffset({kBesideScreen, 0});
    _content->SlideTo({}, /*seconds=*/0.25f).Delay(delay);
}

void WeaponItemCtrl::PlayParticleUpgrade(WeaponShopUIAction action) {
    using engine::Ease;
    upgradeParticle->Clear();
    upgradeParticle->Play();
    // All guns sparkle, because they share one level. Only the selected gun also shows a text.
    if (!_selected->IsActiveSelf()) return;
    engine::Label& text = *_levelUpText;
    text.SetTextId(action == WeaponShopUIAction::UpgradeRank ? SharedText::kRankUp : kLevelRisesText);
    text.SetActive(true);
    text.SetAlpha(0);
    text.Object().SetLocalScale({});
    _sequenceVFX.Kill();
    _sequenceVFX = engine::Sequence(*this)
                       .Append(engine::Tween::Scale(text.Object(), {1, 1, 1}, 0.35f).Ease(Ease::OutCubic))
                       .Join(text.FadeTo(1, 0.35f).Ease(Ease::OutCubic))
                       .AppendWait(0.45f)
                       .Append(text.FadeTo(0, 0.1f).Ease(Ease::Linear))
                       .AppendCall([&text] { text.SetActive(false); })
                       .Play();
}

}  // namespace Orvale
