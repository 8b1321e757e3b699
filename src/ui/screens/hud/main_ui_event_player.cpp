// Health, shield and ammunition, and what enemies leave on the screen.
#include <cmath>
#include <utility>

#include "battle/gameplay.h"
#include "config/config_manager.h"
#include "config/tables/guns/config_gun_transform.h"
#include "config/tables/guns/config_weapon.h"
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "effects/venom_poison_controller.h"
#include "engine/core/per_run.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/canvas_particles.h"
#include "engine/ui/palette.h"
#include "engine/ui/text_widget.h"
#include "guns/broken_thor/broken_thor_controller.h"
#include "guns/bullet_controller.h"
#include "guns/card_equipment_behavior.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"
#include "ui/gui_manager.h"
#include "ui/parts/my_tween.h"
#include "ui/screens/hud/main_ui_event.h"
#include "ui/screens/hud/target_panel.h"
#include "ui/screens/hud/widgets/auto_aim_panel.h"
#include "ui/screens/hud/widgets/low_hp_level_detect.h"
#include "zombies/kinds/ripper/zombie_ripper_base.h"

namespace Orvale {

namespace {

constexpr float lowHP1 = 0.5f, kTooMuchHealth = 0.8f;
constexpr int kShieldPerMark = 100;
constexpr int kLowHealthText = 61002, kDangerText = 61003;
constexpr float kSplashOffset = 100;  // above or below the crosshair

// A player who still lives never reads 0.
int Points(double amount) { return engine::ToInt<int>(std::ceil(std::max(amount, 0.0))); }

bool IsOverNurtured() {
    return Gameplay::instance()->specialMissionType == SpecialMissionType::OVER_NURTURED;
}

// How much of the player's life is left, from 0 to 1. In missions where a full bar kills him it falls as his
// health rises.
float LifeLeft(const PlayerController& player) {
    const float share = static_cast<float>(player.curHP()) / static_cast<float>(player.maxHP());
    return IsOverNurtured() ? lowHP1 * (1 - share) / (1 - kTooMuchHealth) : share;
}

}  // namespace

void MainUIEvent::UpdateUserInterface() {
    PlayerController& player = *playerCtrl;
    if (std::exchange(player.isChangeHP, false)) {
        UpdatePlayerHpBar();
        UpdatePlayerShieldBar();
        UpdateLowHealthWarning();
    }
    if (std::exchange(player.bulletController->isChangeBulletNum, false)) UpdateAmmunition();
    if (player.gun->IsBrokenThorActive()) clipRing->SetAmount(1 - player.gun->brokenThor->Heat());
    player.isTriggerAdsBtn = false;

    targetPanel->Object().SetActive(!player.isAds);
    if (player.gun->Is(GUNID::AC12)) TargetAutoAim->Object().SetActive(!player.isAds);
    if (player.gunADS) targetADSPanel->SetActive(player.isAds && player.gunADS->activeCrosshair == 1);
}

// ---- Health and shield

void MainUIEvent::ActivePlayerBar(bool isActive) {
    playerBars->SetActive(isActive);
    if (!isActive) return;
    UpdatePlayerHpBar();
    UpdatePlayerShieldBar();
}

void MainUIEvent::UpdatePlayerHpBar() {
    NewHPBar->SetAmount(static_cast<float>(playerCtrl->CurrentHpRate()));
    healthNumber->SetText(Points(playerCtrl->curHP()));
}

void MainUIEvent::UpdatePlayerShieldBar() {
    const double most = playerCtrl->MaxShield, shield = playerCtrl->CurShield();
    if (shield > 0) shieldRow->SetActive(true);  // and stays, so that the panel does not jump
    NewShieldBar->SetAmount(most > 0 ? static_cast<float>(shield / most) : 0);
    shieldNumber->SetText(Points(shield));

    while (static_cast<double>(ListSymbol.size() + 1) * kShieldPerMark < most)
        ListSymbol.push_back(engine::SceneObject::Clone(ListSymbol.front()->Object(), &NewShieldBar->Object())
                                 ->Get<engine::Box>());
    double points = 0;
    for (const Ref<engine::Box>& mark : ListSymbol) {
        points += kShieldPerMark;
        const bool isShown = points < most && points < shield;
        mark->Object().SetActive(isShown);
        if (isShown)
            mark->SetAnchor(
                {{static_cast<float>(points / most), 0.5f}, {static_cast<float>(points / most), 0.5f}});
    }
}

void MainUIEvent::UpdateLowHealthWarning() {
    const float left = LifeLeft(*playerCtrl);
    const bool isLow = left <= lowHP1 || forceShowDangerWarning;
    const bool wasLow = std::exchange(Gameplay::instance()->isPlayerLowHP, isLow);
    LowHPPanel->Object().SetActive(isLow);
    tweenLowHPTip->Object().SetActive(isLow);
    if (!isLow) return;
    SoundManager::instance()->UpdateSoundHPPlayer(left);
    LowHPPanel->SetColor(left);
    tweenLowHPTip->Get<engine::Label>()->SetTextId(left <= lowHP1 && !IsOverNurtured() ? kLowHealthText
                                                                                       : kDangerText);
    if (!wasLow) tweenLowHPTip->ResetToBeginning();  // else it blinks on
    for (const Ref<MyTweenColor>& blinker : tweenColorList) {
        blinker->Object().SetActive(true);
        blinker->ResetToBeginning();
    }
}

void MainUIEvent::PlayHealthEffect() { HealthEffect->Play(); }

// ---- The gun

void MainUIEvent::UpdateAmmunition() {
    const BulletController& bullets = *playerCtrl->bulletController;
    const CardEquipmentBehavior& cards = *playerCtrl->cardEquipment;
    bulletNum->SetColour(cards.IsAddClipSize() ? ColorDoubleClipSize : engine::Palette::Text);
    cards.IsAddClipSize() ? DoubleClipSizeEffect->Play() : DoubleClipSizeEffect->Stop();
    DoubleDamageEffect->SetActive(cards.IsAddDamage());
    DoubleCritChangeEffect->SetActive(cards.IsAddCritChange());
    AddCritDamageEffect->SetActive(cards.IsAddCritDamage());

    if (playerCtrl->gun->isDoubleGun())
        bulletNum->SetText("{0}  {1}", bullets.curBulletLeft(), bullets.curBullet());
    else
        bulletNum->SetText(bullets.curBullet());
    clipSize->SetText("/ {0}", bullets.clipSize);
    clipRing->SetAmount(static_cast<float>(bullets.curBullet()) /
                        static_cast<float>(std::max(bullets.clipSize, 1)));
}

void MainUIEvent::UpdatePicGun(int idGun) {
    const ItemConfig* gun = ConfigManager::instance()->configItem()->GetConfigByID(idGun);
    if (!gun) return;
    const bool hasBullets = GUNID{gun->idItem} != GUNID::BrokenThor;
    bulletNum->SetActive(hasBullets);
    clipSize->SetActive(hasBullets);
    clipRing->Object().Parent()->Find("heatSign")->SetActive(!hasBullets);
    GUIManager::instance()->LoadSpriteGunOrSkin(*gunPicIngame, gun->picName);
}

void MainUIEvent::ToggleReloadBtn(bool on) { BtnReload->Object().SetActive(on); }

// ---- What enemies leave on the screen

void MainUIEvent::ShowOnScreen(const std::string& effect, float height, float seconds) {
    if (!effect.empty()) ShowOnScreen(EffectPoolManager::instance()->SpawnEff(effect), height, seconds);
}

void MainUIEvent::ShowOnScreen(const ObjectRef& splash, float height, float seconds) {
    if (!splash) return;
    static engine::PerRun<engine::Ref<engine::CanvasGroup>> last;  // fades when the next comes
    const auto own = splash->Get<engine::CanvasGroup>(), before = std::exchange(*last, own);
    if (before && before != own) before->FadeTo(0, 0.4f);
    own->SetAlpha(1);
    splash->SetParent(&shown->Object(), engine::SceneObject::Keep::Local);
    splash->SetPlaceAmongSiblings(0);
    splash->Get<engine::Box>()->SetOffset({0, height});
    EffectPoolManager::instance()->DeSpawnEffByTime(
        splash, seconds > 0 ? seconds : splash->Get<engine::CanvasParticles>()->life);
}

void MainUIEvent::BehitVenom(float time) { ShowOnScreen(effectBehitVenom, 0, time); }
void MainUIEvent::BehitSpitter(float time) { ShowOnScreen("Effects/AcidBlack", kSplashOffset, time); }
void MainUIEvent::BehitToad() { ShowOnScreen(effectBehitToad, -kSplashOffset); }
void MainUIEvent::BehitParasite(float time) { ShowOnScreen("Effects/AcidBlack", -kSplashOffset, time); }
void MainUIEvent::BehitGecko(float time) { ShowOnScreen("Effects/AcidBehitRed", -kSplashOffset, time); }

void MainUIEvent::BehitScientist(float time) {
    if (!effectBehitVenom.empty()) ShowOnScreen("Effects/AcidRed", kSplashOffset, time);
}

void MainUIEvent::BehitWorm(float time) {
    if (!effectBehitVenom.empty()) ShowOnScreen("Effects/AcidBrown", kSplashOffset, time);
}

void MainUIEvent::BehitHazmatInferno(const engine::Component* thrown) {
    ShowOnScreen(thrown ? "Effects/AcidBlack" : "Effects/Acid", 0, 5);
}

void MainUIEvent::BehitVenom2() { VenomPoisonController::instance()->Setup(); }

void MainUIEvent::BehitRipper(const ZombieBase* ripper) {
    const auto* kind = dynamic_cast<const ZombieRipperBase*>(ripper);
    if (kind && kind->HurtEffect())
        ShowOnScreen(EffectPoolManager::instance()->SpawnEff(kind->HurtEffect()), 0);
}

}  // namespace Orvale
