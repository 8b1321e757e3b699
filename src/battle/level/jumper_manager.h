#pragma once

#include <vector>

#include "core/manual_singleton_mono.h"

namespace Orvale {

// Marks a place from which a jumping enemy takes off.
class JumperPos : public engine::Component {
    DESCRIBED(engine::Component)
};

class JumperManager : public ManualSingletonMono<JumperManager> {
    DESCRIBED(engine::Component)
public:
    void InitJumperPos(std::vector<engine::Ref<JumperPos>> places) { jumperPos = std::move(places); }

    std::vector<engine::Ref<JumperPos>> jumperPos;

private:
    void OnCreate() override;
};

}  // namespace Orvale
