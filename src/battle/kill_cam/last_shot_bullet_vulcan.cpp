#include "battle/kill_cam/last_shot_bullet_vulcan.h"

#include "engine/scene/scene_object.h"
#include "guns/gun_base.h"
#include "guns/gun_controller.h"

namespace Orvale {

DESCRIBE(LastShotBulletVulcan, numberBullet, ListBullets)

void LastShotBulletVulcan::OnCreate() {
    while (std::ssize(ListBullets) < numberBullet) {
        engine::SceneObject& first = *ListBullets.at(0);
        ListBullets.push_back(engine::SceneObject::Clone(first, first.Parent()));
        ListBullets.back()->SetName(Object().Name());
    }
}

void LastShotBulletVulcan::Init(GunController& gunController) {
    const auto& barrels = gunController.CurrentGun->Barrels();
    // The first bullet flies in the middle, so it needs no barrel.
    const auto picks = PickNSmall(barrels, std::min(numberBullet - 1, static_cast<int>(barrels.size())));
    for (std::size_t i = 1; i < ListBullets.size(); ++i) {
        const bool hasBarrel = i <= picks.size();
        ListBullets[i]->SetActive(hasBarrel);
        if (!hasBarrel) continue;
        // The bullets start a little away from their barrels, by turns on one side and on the other, so that
        // they don't fly side by side. The shift is along the world's z axis, wherever the gun points.
        const float side = i % 2 == 1 ? -1.0f : 1.0f;
        const float offset = engine::Random::Range(0.2f, 0.5f) * side;  // metres
        const auto& barrel = picks[i - 1];
        ListBullets[i]->SetPlace(barrel->Position() + engine::Vec3::Forward() * offset, barrel->Turn());
    }
}

}  // namespace Orvale
