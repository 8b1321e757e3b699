#include "battle/camera_slow_motion.h"

#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(CameraSlowMotion)

void CameraSlowMotion::BeginFor(Orvale::ZombieBase& zombie) {
    isRunning = true;
    ZombieBase = zombie;
}

void CameraSlowMotion::StartSlowMotion(PlayerController&, Orvale::ZombieBase&, engine::SceneObject&, const std::vector<engine::Ref<engine::Solids>>&, ZombiePart, engine::Vec3, engine::Vec3, std::function<void()> onComplete) {
    isRunning = false;
    onComplete();
    OnCompleteCommand();
}

}  // namespace Orvale
