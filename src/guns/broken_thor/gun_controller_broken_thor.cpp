// The lightning gun's part of GunController. The gun's rays belong to a BrokenThorController. That object is
// created when the player holds the gun for the first time, and it is hidden while he holds another gun.

#include "battle/cut_scenes/cut_scene_manager.h"
#include "guns/broken_thor/broken_thor_controller.h"
#include "guns/gun_controller.h"
#include "player/player_controller.h"

namespace Orvale {

using namespace engine;

// Called whenever the player takes up a gun. If it is not the lightning gun, the rays are hidden.
void GunController::InitBrokenThor() {
    const bool isInHands = Is(GunType::BrokenThor) && gunModelChild;
    if (!isInHands) return HideBrokenThor();
    if (brokenThor) return CheckShowBrokenThor();
    brokenThor = std::make_unique<BrokenThorController>(*this, *gunModelChild);
}

bool GunController::IsBrokenThorActive() const { return brokenThor && brokenThor->IsActive(); }
bool GunController::IsBrokenThorOverheat() const { return IsBrokenThorActive() && brokenThor->IsOverHeat(); }

bool GunController::IsRecovering() const {
    return IsBrokenThorActive() ? brokenThor->IsOverHeat() : handStatus == TwoHandStatus::Reloading;
}

// The rays are hidden during a cutscene. They are also hidden while the gun is in the hands of the player's
// hologram and the hologram has not appeared yet.
void GunController::CheckShowBrokenThor() {
    if (!brokenThor || !Is(GunType::BrokenThor)) return;
    const bool isAway =
        CutSceneManager::isPlayingCutScene() || (playerController->isHologram && playerController->isPaused);
    if (isAway)
        brokenThor->Hide();
    else
        brokenThor->Show();
}

void GunController::HideBrokenThor() {
    if (brokenThor) brokenThor->Hide();
}

// ---- Where the focused beam ends. While the player fires, the rays go to one point, and start at the muzzle
// (OBFire).

bool GunController::IsBeamOn() const {
    using enum TwoHandStatus;
    const bool isShooting =
        handStatus == ShootStart || handStatus == ShootIdle || handStatus == TwoHandStatus::ShootEnd;
    return isShooting && !IsBrokenThorOverheat();
}

// The third argument, `freezeBySkin`, is ignored: BrokenThorController::FireDone has already told the rays.
void GunController::UpdateBrokenThorStraight(Vec3 destination, ZombiePartDetectOnHit* hitPart, bool,
                                             bool powerFirstBullet) {
    if (IsBeamOn())
        brokenThor->FocusShotStraight(OBFire().Position(), destination, hitPart, powerFirstBullet);
}

void GunController::UpdateBrokenThorReflect(Vec3 destination, Vec3 normal) {
    if (IsBeamOn()) brokenThor->FocusShotReflect(OBFire().Position(), destination, normal);
}

}  // namespace Orvale
