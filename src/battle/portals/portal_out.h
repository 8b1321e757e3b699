#pragma once

#include <functional>
#include <string>

#include "battle/portals/portal_base.h"
#include "engine/render/particle_system.h"

namespace Orvale {

// The exit of a portal. It must stand on the navigation mesh, because the enemies go on walking from there.
// The model's animation must raise the event "TriggerRelease", which lets the enemies out.
class PortalOut : public PortalBase {
    DESCRIBED(PortalBase)
public:
    void Init() { Reset(); }
    void Reset();  // the exit sinks into the ground
    void ChildTrigger(const std::string& name) override;
    void Release();  // the exit rises, and begins the animation that lets the enemies out
    // The events of that animation.
    void TriggerRelease() { OnShowZb(); }
    void TriggerPuke() { puke->Play(); }
    void TriggerEnd() { Reset(); }

    std::function<void()> OnShowZb;  // lets the enemies out; Portal sets it
    bool isShow = false;             // whether the model is above the ground

private:
    engine::Ref<engine::ParticleSystem> puke;
};

}  // namespace Orvale
