#pragma once

#include "core/manual_singleton_mono.h"
#include "engine/core/event.h"

namespace Orvale {

// The kill-cam. No scene has one yet.
class CameraSlowMotion : public ManualSingletonMono<CameraSlowMotion> {
    DESCRIBED(engine::Component)
public:
    static bool IsRunning() { return instance() && instance()->isRunning; }
    void Reset() { isRunning = false; }

    engine::Event<> OnCompleteCommand;
    engine::Event<> HitCommand;
    engine::Vec3 HitPoint;

private:
    bool isRunning = false;
};

}  // namespace Orvale
