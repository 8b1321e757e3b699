// Changing guns, and the howl of some skins: it charges, waits for its button, lasts a while, and charges
// again.
#include "battle/film/view_flight.h"
#include "core/is_one_of.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_particles.h"
#include "engine/ui/image.h"
#include "game/game_hub.h"
#include "game/helpers/float_extensions.h"
#include "game/time_scale_manager.h"
#include "game/user_data.h"
#include "guns/gun_controller.h"
#include "player/camera_anim.h"
#include "player/player_controller.h"
#include "ui/screens/hud/main_ui_event.h"

namespace Orvale {

using engine::Tween;

namespace {

constexpr float kShrinkSeconds = 0.5f;
constexpr engine::Vec3 kVanished{0.0001f, 0.0001f, 0.0001f};

Tween ShrinkParticles(engine::CanvasParticles& effect) {
    return Tween::Run(effect, kShrinkSeconds, [&effect](float t) { effect.scale = 1 - t; });
}

bool IsShooting(const GunController& gun) {
    using enum TwoHandStatus;
    return gun.isUltimateShooting || IsOneOf(gun.handStatus, {ShootStart, ShootIdle, ShootEnd});
}

// The hands are busy until the clip of a shot has ended, so a held trigger rests meanwhile.
engine::Routine<> ChangeGunAfterShot(engine::Ref<MainUIEvent> hud) {
    const engine::Ref<PlayerController> player = hud->playerCtrl;
    const auto isTooLate = [&] { return GameHub::instance()->IsGameEnd() || player->AlreadyDead(); };
    player->gun->DisableShoting();
    co_await engine::Until([&] {
        const bool isFree = !IsShooting(*player->gun) && !ViewFlight::IsAway();
        return isTooLate() || (isFree && TimeScaleManager::TimeScale() > 0);
    });
    player->gun->EnableShoting();
    if (!isTooLate()) hud->BtnChangeGunOnClick();
}

}  // namespace

// ---- Changing

void MainUIEvent::BtnChangeGunOnClick() {
    GunController& gun = *playerCtrl->gun;
    if (playerCtrl->IsActiveSkillExplosiveTouch()) return;
    if (gun.isUltimateShooting || !gun.ChangeGun()) {
        const bool hasOther = GameHub::instance()->userData->EquipedItems().size() > 1;
        if (hasOther && IsShooting(gun) && !gun.IsStopShoting) StartRoutine(ChangeGunAfterShot(this));
        return;
    }
    howlGlowShrink.Complete();
    StopHowlSkill();
    howlGroup->SetActive(false);
    _changeGunDone = false;
    reloadPanel->SetActive(false);
    playerCtrl->ResetGunHolder();
    gun.isLoading = true;
}

void MainUIEvent::GunUp(PlayerController& player) {
    _changeGunDone = true;
    hasHowlDamage = player.gun->howlDamageRate > 0;
    howlGroup->SetActive(hasHowlDamage && !blockHowl);
    if (hasHowlDamage) {
        const float charged = _howlStartCooldown ? _howlCooldown / _affectedCooldown : 0;
        StartHowlCooldown();
        _howlCooldown = charged * _affectedCooldown;
    } else {
        _howlStartCooldown = _howlActiveStartCooldown = false;
    }
    if (player.gun->IsBlasterGun()) player.gun->BlasterPlaySoundIdle(true);
    player.cameraAnim->Stop(false);
    OnFireBtnPressEvent(pressed, player);
}

void MainUIEvent::StopGunAnimation() { playerCtrl->gun->StopShotting(); }

// ---- The howl

void MainUIEvent::StartHowlCooldown() {
    _howlStartCooldown = true;
    _howlCooldown = 0;
    _affectedCooldown = HowlTimeCoolDown - playerCtrl->gun->howlReduceRate * HowlTimeCoolDown;
}

void MainUIEvent::UpdateHowlBar() {
    if (!hasHowlDamage) return HowlProgressBar->SetAmount(0);
    if (!std::exchange(_howlCooldownStart, true)) StartHowlCooldown();
    if (!playerCtrl->gun->IsHowl()) _howlStart = false;
}

void MainUIEvent::UpdateCooldownHowlSkill() {
    if (!_howlStartCooldown) return;
    _howlCooldown += TimeScaleManager::ScaleDeltaTime();
    HowlProgressBar->SetAmount(_howlCooldown / _affectedCooldown);
    if (_howlCooldown >= _affectedCooldown) ActiveHowlState();
}

void MainUIEvent::ActiveHowlState() {
    if (std::exchange(_activeHowlState, true)) return;
    HowlButton->SetActive(true);
    HowlButton->SetInteractable(true);
    if (GameHub::instance()->gameCurState != GameState::GAME_STATE_IGM) HowlEffect->SetActive(true);
}

void MainUIEvent::BtnHowlOnClick() {
    if (_howlStart || !_changeGunDone || playerCtrl->gun->IsStopShoting) return;
    if (hasHowlDamage) {
        _howlActiveStartCooldown = true;
        _howlActiveCurrentTime = 0;
        btnChangeGun->SetInteractable(false);
        txt_HowlTime->SetActive(true);
        txt_HowlTime->SetText(FloatExtensions::ConvertSecAndMiliSec(HowlTimeDuration));
    }
    playerCtrl->gun->GunHowl();
    _howlStart = true;
    HowlProgressBar->SetAmount(0);
    howlGlowShrink.Complete();
    howlGlowShrink = ShrinkParticles(*HowlEffect);
    howlFillShrink.Complete();
    howlFillShrink = Tween::Scale(HowlProgressBar->Object(), kVanished, kShrinkSeconds);
    HowlButton->SetActive(false);
    gunPicIngame->SetAlpha(0.5f);
    playerCtrl->gun->PlayGunHowlEffect();
}

void MainUIEvent::UpdateCooldownHowlActiveSkill() {
    if (!_howlActiveStartCooldown) return;
    _howlActiveCurrentTime += TimeScaleManager::ScaleDeltaTime();
    txt_HowlTime->SetText(FloatExtensions::ConvertSecAndMiliSec(HowlTimeDuration - _howlActiveCurrentTime));
    if (_howlActiveCurrentTime >= HowlTimeDuration) StopHowlSkill();
}

void MainUIEvent::StopHowlSkill() {
    playerCtrl->gun->GunUnHowl();
    _howlActiveStartCooldown = _howlCooldownStart = _activeHowlState = false;
    _howlActiveCurrentTime = 0;
    HowlEffect->SetActive(false);
    HowlEffect->scale = 1;
    HowlButton->SetActive(true);
    HowlButton->SetInteractable(false);
    txt_HowlTime->SetActive(false);
    howlFillShrink.Kill();
    HowlProgressBar->SetAmount(0);
    HowlProgressBar->Object().SetLocalScale(Vec3::One());
    gunPicIngame->SetAlpha(1);
    btnChangeGun->SetInteractable(true);
}

// ---- The flames around the fire button, in a rage

void MainUIEvent::BeginDisableFireEffect() {
    fireEffectFade.Complete();
    fireEffectFade = ShrinkParticles(*powFireEffect).OnEnd([this] { DisableFireEffect(); });
}

void MainUIEvent::DisableFireEffect() {
    powFireEffect->SetActive(false);
    powFireEffect->scale = 1;
}

}  // namespace Orvale
