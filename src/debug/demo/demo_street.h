#pragma once

#include "debug/demo/demo_walker.h"
#include "engine/render/model.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The demo: walkers come down a street at dusk, and whoever plays shoots at whatever he taps.
class DemoStreet : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Arrive(DemoWalker& walker);  // reached the end of the street
    void Shoot(engine::Vec2 screenPoint);

    int arrived = 0, fallen = 0;

private:
    void OnSceneStart() override;
    void OnFrame() override;
    engine::Routine<> SendWalkers();
    engine::Routine<> SendAway(engine::Ref<DemoWalker> walker);
    void ShowCounts();

    engine::TemplateRef walker;
    std::vector<engine::Ref<engine::Model>> looks;  // of which each walker has one
    engine::Ref<engine::SceneObject> start, end;
    engine::Ref<engine::SceneObject> muzzle;
    engine::Ref<engine::SoundSource> gun;
    engine::TemplateRef flash, dust;
    engine::Ref<engine::Label> counts;
    int atOnce = 12;
    float pause = 1.5f;
};

// The volume at the end of the street.
class DemoGoal : public engine::Component {
    DESCRIBED(engine::Component)

    void OnTriggerEnter(engine::Collider& other) override;

    engine::Ref<DemoStreet> street;
};

}  // namespace Orvale
