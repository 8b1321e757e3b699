#include "effects/venom_poison_controller.h"

#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/scene/scene_object.h"
#include "game/game_hub.h"

namespace Orvale {

DESCRIBE(VenomPoisonController, speed)

void VenomPoisonController::Setup() {
    constexpr float kBlurOfHit = 0.2f, kStrongestBlur = 0.75f;
    if (blurAmount <= 0) {
        blurAmount = 0;
        targetBlur = 0;
    }
    isUp = true;
    targetBlur = std::min(targetBlur + kBlurOfHit, kStrongestBlur);
}

void VenomPoisonController::OnFrame() {
    if (GameHub::instance()->IsGameEnd()) return Object().Destroy();
    if (blurAmount <= 0 && !isUp) return;
    blurAmount += engine::Time::Delta() * speed * (isUp ? 1.0f : -1.0f);
    if (isUp && blurAmount >= targetBlur) isUp = false;
    if (!isUp) targetBlur = blurAmount;  // the next hit adds to the blur that is left
    Show(std::max(blurAmount, 0.0f));
}

void VenomPoisonController::Show(float amount) {
    constexpr engine::Vec2 kFullBlur{3, 4};  // reach and strength, see Camera::SetRadialBlur
    if (const auto eye = engine::Camera::Main()) eye->SetRadialBlur(kFullBlur * amount);
}

}  // namespace Orvale
