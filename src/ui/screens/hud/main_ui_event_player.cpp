// The read-outs for health, shield and ammunition, and the splashes that hits by some enemies leave on the
// screen.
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

constexpr float lowHP1 = 0.5f;  // the player is warned when this share of his life is left, or less
// In the special mission OVER_NURTURED too much health kills the player. He is warned when his health bar is
// filled to this share.
constexpr float kTooMuchHealth = 0.8f;
constexpr int kShieldPerMark = 100;  // points of the shield between two marks on its bar
constexpr int kLowHealthText = 61002, kDangerText = 61003;
constexpr float kSplashOffset = 100;  // pixels above or below the crosshair

// The number for health or shield. It is rounded up, so that 0 only shows when nothing is left.
int Points(double amount) { return engine::ToInt<int>(std::ceil(std::max(amount, 0.0))); }

bool IsOverNurtured() {
    return Gameplay::instance()->specialMissionType == SpecialMissionType::OVER_NURTURED;
}

// How much of the player's life is left, from 0 to 1. In the mission OVER_NURTURED this is `lowHP1` at
// `kTooMuchHealth`, and 0 when the health bar is full.
float LifeLeft(const PlayerController& player) {
    const float share = static_cast<float>(player.curHP()) / static_cast<float>(player.maxHP());
    return IsOverNurtured() ? lowHP1 * (1 - share) / (1 - kTooMuchHealth) : share;
}

}  // namespace

void MainUIEvent::UpdateUserInterface() {
    PlayerController& player = *playerCtrl;
    // The player sets `isChangeHP` when his health changes, and the gun `isChangeBulletNum` when its
    // ammunition does. So the read-outs are only updated when this is needed.
    if (std::exchange(player.isChangeHP, false)) {
        UpdatePlayerHpBar();
        UpdatePlayerShieldBar();
        UpdateLowHealthWarning();
    }
    if (std::exchange(player.bulletController->isChangeBulletNum, false)) UpdateAmmunition();
    // The lightning gun has no clip. Its ring shows how far the gun is from overheating.
    if (player.gun->IsBrokenThorActive()) clipRing->SetAmount(1 - player.gun->brokenThor->Heat());
    player.isTriggerAdsBtn = false;  // nothing reads this

    // `isAds`: the player aims down the sights. The gun AC12 aims by itself and has a crosshair of its own.
    // `activeCrosshair` is 1 for guns that keep a crosshair behind the sights.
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
    const double maxShield = playerCtrl->MaxShield, shield = playerCtrl->CurShield();
    // The row also stays when the shield is used up. If it vanished, the read-outs below it would jump.
    if (shield > 0) shieldRow->SetActive(true);
    NewShieldBar->SetAmount(maxShield > 0 ? static_cast<float>(shield / maxShield) : 0);
    shieldNumber->SetText(Points(shield));

    // A mark for every 100 points. The full bar needs none at its end.
    while (static_cast<double>(ListSymbol.size() + 1) * kShieldPerMark < maxShield)
        ListSymbol.push_back(engine::SceneObject::Clone(ListSymbol.front()->Object(), &NewShieldBar->Object())
                                 ->Get<engine::Box>());
    double points = 0;
    for (const Ref<engine::Box>& mark : ListSymbol) {
        points += kShieldPerMark;
        const bool isShown = points < maxShield && points < shield;
        mark->Object().SetActive(isShown);
        if (!isShown) continue;
        const engine::Vec2 placeOnBar{static_cast<float>(points / maxShield), 0.5f};
        mark->SetAnchor({placeOnBar, placeOnBar});
    }
}

void MainUIEvent::UpdateLowHealthWarning() {
    const float lifeLeft = LifeLeft(*playerCtrl);
    const bool isLow = lifeLeft <= lowHP1 || forceShowDangerWarning;
    const bool wasLow = Gameplay::instance()->isPlayerLowHP;
    Gameplay::instance()->isPlayerLowHP = isLow;
    LowHPPanel->Object().SetActive(isLow);
    tweenLowHPTip->Object().SetActive(isLow);
    if (!isLow) return;
    SoundManager::instance()->UpdateSoundHPPlayer(lifeLeft);  // the heartbeat
    LowHPPanel->SetColor(lifeLeft);
    // In OVER_NURTURED the danger is too much health, so the text must not say "Low health".
    const bool isHealthLow = lifeLeft <= lowHP1 && !IsOverNurtured();
    tweenLowHPTip->Get<engine::Label>()->SetTextId(isHealthLow ? kLowHealthText : kDangerText);
    if (!wasLow) tweenLowHPTip->ResetToBeginning();  // a warning that blinks already goes on without a jump
    for (const Ref<MyTweenColor>& blinker : tweenColorList) {
        blinker->Object().SetActive(true);
        blinker->ResetToBeginning();
    }
}

void MainUIEvent::PlayHealthEffect() { HealthEffect->Play(); }

// ---- The gun

// Also shows which of the player's cards act on the gun now. This can change with each reload, and a reload
// always changes the ammunition, too.
void MainUIEvent::UpdateAmmunition() {
    const BulletController& bullets = *playerCtrl->bulletController;
    const CardEquipmentBehavior& cards = *playerCtrl->cardEquipment;
    bulletNum->SetColour(cards.IsAddClipSize() ? ColorDoubleClipSize : engine::Palette::Text);
    if (cards.IsAddClipSize())
        DoubleClipSizeEffect->Play();
    else
        DoubleClipSizeEffect->Stop();
    DoubleDamageEffect->SetActive(cards.IsAddDamage());
    DoubleCritChangeEffect->SetActive(cards.IsAddCritChange());
    AddCritDamageEffect->SetActive(cards.IsAddCritDamage());

    // The two revolvers have a clip each. `curBulletLeft` is the clip of the left one.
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
    const bool hasBullets = GUNID{gun->idItem} != GUNID::BrokenThor;  // the lightning gun has heat instead
    bulletNum->SetActive(hasBullets);
    clipSize->SetActive(hasBullets);
    clipRing->Object().Parent()->Find("heatSign")->SetActive(!hasBullets);
    GUIManager::instance()->LoadSpriteGunOrSkin(*gunPicIngame, gun->picName);
}

void MainUIEvent::ToggleReloadBtn(bool on) { BtnReload->Object().SetActive(on); }

// ---- The splashes that enemies leave on the screen

void MainUIEvent::ShowOnScreen(const std::string& effect, float height, float seconds) {
    if (!effect.empty()) ShowOnScreen(EffectPoolManager::instance()->SpawnEff(effect), height, seconds);
}

void MainUIEvent::ShowOnScreen(const ObjectRef& splash, float height, float seconds) {
    if (!splash) return;
    constexpr float kSecondsToFade = 0.4f;
    // The last splash, which fades when the next one comes.
    static engine::PerRun<engine::Ref<engine::CanvasGroup>> last;
    const auto next = splash->Get<engine::CanvasGroup>();
    const auto previous = std::exchange(*last, next);
    if (previous && previous != next) previous->FadeTo(0, kSecondsToFade);
    next->SetAlpha(1);
    splash->SetParent(&shown->Object(), engine::SceneObject::Keep::Local);
    splash->SetPlaceAmongSiblings(0);  // behind the rest of the HUD
    splash->Get<engine::Box>()->SetOffset({0, height});
    EffectPoolManager::instance()->DeSpawnEffByTime(
        splash, seconds > 0 ? seconds : splash->Get<engine::CanvasParticles>()->life);
}

void MainUIEvent::BehitVenom(float time) { ShowOnScreen(effectBehitVenom, /*height=*/0, time); }
void MainUIEvent::BehitSpitter(float time) { ShowOnScreen("Effects/AcidBlack", kSplashOffset, time); }
void MainUIEvent::BehitToad() { ShowOnScreen(effectBehitToad, -kSplashOffset); }
void MainUIEvent::BehitParasite(float time) { ShowOnScreen("Effects/AcidBlack", -kSplashOffset, time); }
void MainUIEvent::BehitGecko(float time) { ShowOnScreen("Effects/AcidBehitRed", -kSplashOffset, time); }

// The next two functions show nothing if `effectBehitVenom` is empty, although they don't use this effect.
// The HUD's template always sets it, so this makes no difference.
void MainUIEvent::BehitScientist(float time) {
    if (!effectBehitVenom.empty()) ShowOnScreen("Effects/AcidRed", kSplashOffset, time);
}

void MainUIEvent::BehitWorm(float time) {
    if (!effectBehitVenom.empty()) ShowOnScreen("Effects/AcidBrown", kSplashOffset, time);
}

void MainUIEvent::BehitHazmatInferno(const engine::Component* thrown) {
    constexpr float kSeconds = 5;
    ShowOnScreen(thrown ? "Effects/AcidBlack" : "Effects/Acid", /*height=*/0, kSeconds);
}

void MainUIEvent::BehitVenom2() { VenomPoisonController::instance()->Setup(); }

void MainUIEvent::BehitRipper(const ZombieBase* ripper) {
    const auto* attacker = dynamic_cast<const ZombieRipperBase*>(ripper);
    if (attacker && attacker->HurtEffect())
        ShowOnScreen(EffectPoolManager::instance()->SpawnEff(attacker->HurtEffect()), /*height=*/0);
}

}  // namespace Orvale
