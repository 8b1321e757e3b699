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
    const auto picks = PickNSmall(barrels, std::min(numberBullet - 1, static_cast<int>(barrels.size())));
    for (std::size_t i = 1; i < ListBullets.size(); ++i) {
        ListBullets[i]->SetActive(i <= picks.size());
        if (i > picks.size()) continue;
        const float lead = engine::Random::Range(0.2f, 0.5f) * (i % 2 ? -1.0f : 1.0f);
        ListBullets[i]->SetPlace(picks[i - 1]->Position() + engine::Vec3::Forward() * lead,
                                 picks[i - 1]->Turn());
    }
}

}  // namespace Orvale
