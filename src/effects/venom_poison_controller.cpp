#include "effects/venom_poison_controller.h"

#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/scene/scene_object.h"
#include "game/game_hub.h"

namespace Orvale {

DESCRIBE(VenomPoisonController, speed)

void VenomPoisonController::Setup() {
    constexpr float kPerHit = 0.2f, kMost = 0.75f;  // of the whole blur
    if (blurAmount <= 0) blurAmount = targetBlur = 0;
    isUp = true;
    targetBlur = std::min(targetBlur + kPerHit, kMost);
}

void VenomPoisonController::OnFrame() {
    if (GameHub::instance()->IsGameEnd()) return Object().Destroy();
    if (blurAmount <= 0 && !isUp) return;
    blurAmount += engine::Time::Delta() * speed * (isUp ? 1.0f : -1.0f);
    if (isUp && blurAmount >= targetBlur) isUp = false;
    if (!isUp) targetBlur = blurAmount;
    Show(std::max(blurAmount, 0.0f));
}

void VenomPoisonController::Show(float amount) {
    constexpr engine::Vec2 kWhole{3, 4};  // reach and strength
    if (const auto eye = engine::Camera::Main()) eye->SetRadialBlur(kWhole * amount);
}

}  // namespace Orvale
