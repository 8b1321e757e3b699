#pragma once

#include <functional>
#include <vector>

#include "core/manual_singleton_mono.h"
#include "engine/core/event.h"
#include "terms/zombie_part.h"

namespace engine {
class Solids;
}

namespace Orvale {

class PlayerController;
class ZombieBase;

// The kill-cam. No scene has one yet.
class CameraSlowMotion : public ManualSingletonMono<CameraSlowMotion> {
    DESCRIBED(engine::Component)
public:
    static bool IsRunning() { return instance() && instance()->isRunning; }
    void Reset() { isRunning = false; }

    // ---- For the enemy that is killed. Without cameras of its own it is never offered, and over at once.
    bool CanTriggerToUseSlowMotion(Orvale::ZombieBase&, int /*destroyed*/, int /*total*/) { return false; }
    void BeginFor(Orvale::ZombieBase& zombie);
    void Cancel() { isRunning = false; }
    void StartSlowMotion(PlayerController& player, Orvale::ZombieBase& zombie, engine::SceneObject& target, const std::vector<engine::Ref<engine::Solids>>& skins, ZombiePart part, engine::Vec3 pointHit, engine::Vec3 pointPartHit, std::function<void()> onComplete);

    engine::Ref<Orvale::ZombieBase> ZombieBase;
    engine::Event<> OnCompleteCommand;
    engine::Event<> HitCommand;
    engine::Vec3 HitPoint;

private:
    bool isRunning = false;
};

}  // namespace Orvale
