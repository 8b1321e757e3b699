// Changing guns, and the howl of some skins: for a while the gun does more damage.
//
// The howl goes through these steps:
// 1. Its cooldown counts, and the ring of the button fills (StartHowlCooldown).
// 2. The button glows and can be pressed (ActiveHowlState).
// 3. After the press the gun howls for `HowlTimeDuration` seconds, and the player can't change guns.
// 4. StopHowlSkill ends the howl, and the cooldown begins again.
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
constexpr engine::Vec3 kVanished{0.0001f, 0.0001f, 0.0001f};  // a scale at which nothing is seen

Tween ShrinkParticles(engine::CanvasParticles& effect) {
    return Tween::Run(effect, kShrinkSeconds, [&effect](float t) { effect.scale = 1 - t; });
}

bool IsShooting(const GunController& gun) {
    using enum TwoHandStatus;
    return gun.isUltimateShooting || IsOneOf(gun.handStatus, {ShootStart, ShootIdle, ShootEnd});
}

// The player has pressed the button in the middle of a shot. His hands are busy until the clip of the shot
// has ended. So this routine stops the fire, waits for the end of the clip, and then presses the button
// again.
engine::Routine<> ChangeGunAfterShot(engine::Ref<MainUIEvent> hud) {
    const engine::Ref<PlayerController> player = hud->playerCtrl;
    const auto isTooLate = [&] { return GameHub::instance()->IsGameEnd() || player->AlreadyDead(); };
    player->gun->DisableShoting();
    co_await engine::Until([&] {
        const bool isFree = !IsShooting(*player->gun) && !ViewFlight::IsAway();  // `IsAway`: in a film
        return isTooLate() || (isFree && TimeScaleManager::TimeScale() > 0);
    });
    player->gun->EnableShoting();
    if (!isTooLate()) hud->BtnChangeGunOnClick();
}

}  // namespace

// ---- Changing

void MainUIEvent::BtnChangeGunOnClick() {
    GunController& gun = *playerCtrl->gun;
    if (playerCtrl->IsActiveSkillExplosiveTouch()) return;  // the skill keeps the gun in the player's hands
    // ChangeGun begins the change, and returns false if the player can't change now. `isUltimateShooting`:
    // the two revolvers fire their last volley.
    if (gun.isUltimateShooting || !gun.ChangeGun()) {
        const bool hasOther = GameHub::instance()->userData->EquipedItems().size() > 1;
        // `IsStopShoting`: the player is kept from firing, for example while ChangeGunAfterShot waits.
        if (hasOther && IsShooting(gun) && !gun.IsStopShoting) StartRoutine(ChangeGunAfterShot(this));
        return;
    }
    howlGlowShrink.Complete();
    StopHowlSkill();
    howlGroup->SetActive(false);
    _changeGunDone = false;
    reloadPanel->SetActive(false);
    playerCtrl->ResetGunHolder();  // ends aiming down the sights
    gun.isLoading = true;          // the gun is being put away
}

void MainUIEvent::GunUp(PlayerController& player) {
    _changeGunDone = true;
    hasHowlDamage = player.gun->howlDamageRate > 0;
    howlGroup->SetActive(hasHowlDamage && !blockHowl);
    if (hasHowlDamage) {
        // This gun's cooldown can be shorter than that of the last gun. The share that is over stays the
        // same.
        const float charged = _howlStartCooldown ? _howlCooldown / _affectedCooldown : 0;
        StartHowlCooldown();
        _howlCooldown = charged * _affectedCooldown;
    } else {
        _howlStartCooldown = false;
        _howlActiveStartCooldown = false;
    }
    if (player.gun->IsBlasterGun()) player.gun->BlasterPlaySoundIdle(/*play=*/true);
    player.cameraAnim->Stop(/*smooth=*/false);
    OnFireBtnPressEvent(pressed, player);  // if the player still holds the button, the new gun fires at once
}

void MainUIEvent::StopGunAnimation() { playerCtrl->gun->StopShotting(); }

// ---- The howl

void MainUIEvent::StartHowlCooldown() {
    _howlStartCooldown = true;
    _howlCooldown = 0;
    // `howlReduceRate` is the share, from 0 to 1, by which the skin shortens the cooldown.
    _affectedCooldown = HowlTimeCoolDown - playerCtrl->gun->howlReduceRate * HowlTimeCoolDown;
}

void MainUIEvent::UpdateHowlBar() {
    if (!hasHowlDamage) return HowlProgressBar->SetAmount(0);
    if (!_howlCooldownStart) StartHowlCooldown();
    _howlCooldownStart = true;
    if (!playerCtrl->gun->IsHowl()) _howlStart = false;  // the howl is over, and the next can begin
}

// The cooldown also goes on while the gun howls. Its ring is hidden then, and StopHowlSkill begins it anew.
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
    // The button glows, except in a pause (GAME_STATE_IGM).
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
    gunPicIngame->SetAlpha(0.5f);  // the player can't change guns now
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
    _howlActiveStartCooldown = false;
    _howlCooldownStart = false;
    _activeHowlState = false;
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

// ---- The flames around the fire button. Nothing lights them yet.

void MainUIEvent::BeginDisableFireEffect() {
    fireEffectFade.Complete();
    fireEffectFade = ShrinkParticles(*powFireEffect).OnEnd([this] { DisableFireEffect(); });
}

void MainUIEvent::DisableFireEffect() {
    powFireEffect->SetActive(false);
    powFireEffect->scale = 1;
}

}  // namespace Orvale
