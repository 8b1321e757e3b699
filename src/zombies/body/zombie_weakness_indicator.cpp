#include "zombies/body/zombie_weakness_indicator.h"

#include "engine/render/material.h"
#include "ui/host/gui_manager.h"

namespace Orvale {

DESCRIBE(ZombieWeaknessIndicator, outerRing, innerRing)

void ZombieWeaknessIndicator::Init(engine::Ref<engine::SceneObject> root) {
    this->root = std::move(root);
    Reset();
}

void ZombieWeaknessIndicator::UpdateProgress(float innerValue, float outterValue) {
    innerRing->OwnMaterial().Set("_Fill", innerValue);
    outerRing->OwnMaterial().Set("_Fill", outterValue);
}

void ZombieWeaknessIndicator::OnFrame() {
    if (root) SetPosition(GuiManager::instance()->GetHPUIPosition(root->Position()));
}

}  // namespace Orvale
