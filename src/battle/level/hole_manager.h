#pragma once

#include <vector>

#include "battle/scenery/d_hole.h"
#include "core/manual_singleton_mono.h"
#include "core/singleton_mono.h"

namespace Orvale {

// The holes of a map through which enemies come and go.
class HoleManager : public SingletonMono<HoleManager> {
    DESCRIBED(SingletonMono)
public:
    void Init();
    engine::Ref<DHole> getHoleDown() const;  // any; absent where there is none
    engine::Ref<DHole> getHoleUp() const;

private:
    std::vector<engine::Ref<DHole>> holesDown, holesUp;
};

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
