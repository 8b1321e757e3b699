#pragma once

#include <vector>

#include "core/manual_singleton_mono.h"

namespace Orvale {

// The holes that a mission has brought with it, which go when its battle is over.
class HoleGeneratedManager : public ManualSingletonMono<HoleGeneratedManager> {
    DESCRIBED(engine::Component)
public:
    void Add(engine::SceneObject& hole);
    void Clear();

private:
    std::vector<engine::Ref<engine::SceneObject>> Holes;
};

}  // namespace Orvale
