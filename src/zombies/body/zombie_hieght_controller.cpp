#include "zombies/body/zombie_hieght_controller.h"

namespace Orvale {

DESCRIBE(ZombieHieghtController)

void ZombieHieghtController::ObjStay(float heightPlus) {
    if (std::abs(Position().y - heightPlus) > 1e-5f && !tweener.IsRunning()) MoveTo(heightPlus);
}

void ZombieHieghtController::MoveTo(float height) {
    tweener.Kill();
    tweener =
        engine::Tween::Move(Object(), {Position().x, height, Position().z}, 0.3f).Ease(engine::Ease::Linear);
}

}  // namespace Orvale
