#include "zombies/body/zombie_weakness_indicator.h"

#include "engine/render/camera.h"
#include "engine/render/material.h"
#include "game/game_hub.h"
#include "player/player_controller.h"

namespace Orvale {

DESCRIBE(ZombieWeaknessIndicator, outerRing, innerRing, clearance)

void ZombieWeaknessIndicator::Init(engine::Ref<engine::SceneObject> root) {
    this->root = std::move(root);
    Reset();
}

void ZombieWeaknessIndicator::UpdateProgress(float innerValue, float outterValue) {
    innerRing->OwnMaterial().Set("_Fill", innerValue);
    outerRing->OwnMaterial().Set("_Fill", outterValue);
}

// Stays between the part and the player's eye.
void ZombieWeaknessIndicator::OnLateFrame() {
    if (!root) return;
    const engine::Vec3 part = root->Position(), eye = GameHub::instance()->player->mainCamera->Position();
    SetPosition(part + (eye - part).Normalized() * clearance);
}

}  // namespace Orvale
