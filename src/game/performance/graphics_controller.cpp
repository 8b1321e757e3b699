#include "game/performance/graphics_controller.h"

#include "effects/sound_manager.h"
#include "game/helpers/effect_paths.h"
#include "game/performance/optimize_controller.h"

namespace Orvale {

DESCRIBE(GraphicsController, toggles, OnToggleClick)

void GraphicsController::OnCreate() {
    for (int i = 0; i < static_cast<int>(toggles.size()); ++i)
        toggles[i]->changed.Add([this, i](bool) { OnToggleClick(i); });
    ShowStored();
}

void GraphicsController::ShowStored() {
    indexSave = engine::Index(OptimizeController::GetCurPerformance());
    ShowToggles(indexSave);
}

void GraphicsController::OnToggleClick(int index) {
    SoundManager::instance()->PlayAudio2D(DUtil::GetPathEffByID(EffectID::ClickNormal));
    indexSave = index;
    ShowToggles(index);
}

void GraphicsController::ShowToggles(int index) {
    for (int i = 0; i < static_cast<int>(toggles.size()); ++i) {
        toggles[i]->SetOnSilently(i == index);
        toggles[i]->SetInteractable(i != index);
    }
}

}  // namespace Orvale
