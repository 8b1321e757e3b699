#pragma once

#include "debug/demo/demo_walker.h"
#include "engine/render/model.h"
#include "engine/ui/widgets.h"

namespace Orvale {

// The demo scene, which shows the engine without the rest of the game: walkers come down a street at dusk,
// and the player shoots at what he taps.
class DemoStreet : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Arrive(DemoWalker& walker);       // called when the walker has reached the end of the street
    void Shoot(engine::Vec2 screenPoint);  // fires at whatever the player sees at this point

    int arrived = 0, fallen = 0;  // how many walkers have reached the end, and how many have been shot

private:
    void OnSceneStart() override;
    void OnFrame() override;
    engine::Routine<> SendWalkers();                             // runs all the time
    engine::Routine<> SendAway(engine::Ref<DemoWalker> walker);  // for a walker who has arrived
    void ShowCounts();

    engine::TemplateRef walker;
    std::vector<engine::Ref<engine::Model>> looks;  // each walker gets a random one of these models
    engine::Ref<engine::SceneObject> start, end;    // where walkers set off, and where they arrive
    engine::Ref<engine::SceneObject> muzzle;        // the end of the player's gun
    engine::Ref<engine::SoundSource> gun;           // the sound of a shot
    engine::TemplateRef flash, dust;                // effects at the muzzle, and where a shot hits the street
    engine::Ref<engine::Label> counts;
    int atOnce = 12;     // how many walkers there are at most
    float pause = 1.5f;  // seconds between two walkers
};

// An invisible volume at the end of the street. It notices who arrives there.
class DemoGoal : public engine::Component {
    DESCRIBED(engine::Component)

    void OnTriggerEnter(engine::Collider& other) override;

    engine::Ref<DemoStreet> street;
};

}  // namespace Orvale
