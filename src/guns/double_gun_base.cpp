#include "guns/double_gun_base.h"

#include "guns/bullet_controller.h"
#include "guns/gun_controller.h"

namespace Orvale {

void DoubleGunBase::HandleShotting() {
    const BulletController& clips = *gunController.bulletController;
    gunController.isRightGunShooting = clips.curBullet() >= clips.curBulletLeft();
}

}  // namespace Orvale
