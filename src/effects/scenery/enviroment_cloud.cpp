#include "effects/scenery/enviroment_cloud.h"

#include "engine/core/random.h"
#include "engine/core/tween.h"
#include "engine/ui/image.h"
#include "game/d_system.h"

namespace Orvale {

using engine::Random;

DESCRIBE(Enviroment_Cloud, Top, Bottom, Left, Right, Container, ViewCamera, TopUp)

void Enviroment_Cloud::OnCreate() {
    CloudTemplate = engine::Template::Named("Prefab/UI/BigMap/Cloud");
    CameraPos = ViewCamera->LocalPosition();
}

void Enviroment_Cloud::OnFrame() {
    if (DSystem::useMapEffect_Cloud) TopUp();
    Object().SetLocalPosition(CameraPos - ViewCamera->LocalPosition());
}

void Enviroment_Cloud::TopUp() {
    for (int behind = MAX_CLOUD - Container->ChildCount() - 1; behind >= 0; --behind) {
        const engine::Ref<engine::SceneObject> cloud = CloudTemplate->Clone(Container.Get());
        const float height = Random::Range(Bottom->LocalPosition().y + 100, Top->LocalPosition().y - 100);
        cloud->SetLocalPosition({Left->LocalPosition().x - 250, height, 0});
        cloud->SetLocalScale(engine::Vec3::One() * Random::Range(1.0f, 2.0f));
        cloud->Get<engine::Image>()->SetPicture("Icons/Map/Cloud_" + std::to_string(Random::Range(1, 7)));
        engine::Tween::MoveLocal(*cloud, {Right->LocalPosition().x + 750, height, 0},
                                 static_cast<float>(Random::Range(50, 70)))
            .Ease(engine::Ease::Linear)
            .Delay(static_cast<float>(behind) * 10)
            .OnEnd([cloud] { cloud->Destroy(); });
    }
}

}  // namespace Orvale
