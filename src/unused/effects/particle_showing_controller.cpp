/*
 * Collects effects during a frame and files them under one number at its end, so that a whole
 * group can later be switched or dropped by that number. The public methods just note a request
 * and start a routine if none of that kind is waiting; the routines do the work.
 */
#include "unused/effects/particle_showing_controller.h"

#include <algorithm>

#include "game/game_hub.h"

namespace Orvale {

DESCRIBE(ParticleEffectItem)
DESCRIBE(ParticleShowingController)

const engine::Ref<ParticleShowingController>& ParticleShowingController::Instance() {
    static engine::Ref<ParticleShowingController> _instance;  // ends with its run, as all objects do
    if (!_instance)
        _instance =
            engine::SceneObject::Create("ParticleShowingController")->Add<ParticleShowingController>();
    return _instance;
}

void ParticleShowingController::AddEffect(const engine::Ref<ParticleEffectItem>& item) {
    if (std::ranges::find(listtemp, item) != listtemp.end()) return;
    listtemp.push_back(item);
    // The first effect of a batch starts the routine; later ones join the list before it runs.
    if (listtemp.size() == 1) StartRoutine(File());
}

void ParticleShowingController::RemoveEffect(int key) {
    // kNone means that no routine waits. A second call in the same frame replaces the key: after 2
    // and then 3, 3 is forgotten and 2 stays.
    if (std::exchange(removekey, key) == kNone) StartRoutine(Forget());
}
void ParticleShowingController::EnableEffects(int key) {
    if (std::exchange(enablekey, key) == kNone) StartRoutine(Switch(true));
}
void ParticleShowingController::DisableEfffect(int key) {
    if (std::exchange(disablekey, key) == kNone) StartRoutine(Switch(false));
}

engine::Routine<> ParticleShowingController::File() {
    co_await engine::EndOfFrame();
    // The depth is read here and not in AddEffect, so popups opened later in the same frame still
    // count.
    auto& filed = items[static_cast<int>(GameHub::instance()->listBtnBack.size())];
    filed.insert(filed.end(), listtemp.begin(), listtemp.end());
    listtemp.clear();
}

engine::Routine<> ParticleShowingController::Forget() {
    co_await engine::EndOfFrame();
    items.erase(std::exchange(removekey, kNone));
}

engine::Routine<> ParticleShowingController::Switch(bool on) {
    co_await engine::EndOfFrame();
    // If one depth is enabled and disabled in the same frame, this extra wait lets the disabling
    // come last and win.
    if (!on) co_await engine::EndOfFrame();
    for (const auto& item : items[std::exchange(on ? enablekey : disablekey, kNone)])
        if (item) item->Object().SetActive(on);
}

}  // namespace Orvale
