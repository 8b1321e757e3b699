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

// Makes new clouds in place of those that have left the map. They start one after the other.
void Enviroment_Cloud::TopUp() {
    constexpr float kMargin = 100;                          // pixels from the upper and the lower border
    constexpr float kBeforeLeft = 250, kBeyondRight = 750;  // pixels from the border, outside of the view
    constexpr float kSecondsBetweenClouds = 10;
    // `cloudsBefore` is the number of new clouds that start before this one.
    for (int cloudsBefore = MAX_CLOUD - Container->ChildCount() - 1; cloudsBefore >= 0; --cloudsBefore) {
        const engine::Ref<engine::SceneObject> cloud = CloudTemplate->Clone(Container.Get());
        const float height =
            Random::Range(Bottom->LocalPosition().y + kMargin, Top->LocalPosition().y - kMargin);
        cloud->SetLocalPosition({Left->LocalPosition().x - kBeforeLeft, height, 0});
        cloud->SetLocalScale(engine::Vec3::One() * Random::Range(1.0f, 2.0f));
        // One of six pictures: Range never gives the 7.
        cloud->Get<engine::Image>()->SetPicture("Icons/Map/Cloud_" + std::to_string(Random::Range(1, 7)));
        const auto seconds = static_cast<float>(Random::Range(50, 70));
        engine::Tween::MoveLocal(*cloud, {Right->LocalPosition().x + kBeyondRight, height, 0}, seconds)
            .Ease(engine::Ease::Linear)
            .Delay(static_cast<float>(cloudsBefore) * kSecondsBetweenClouds)
            .OnEnd([cloud] { cloud->Destroy(); });
    }
}

}  // namespace Orvale
