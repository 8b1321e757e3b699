#pragma once

#include <vector>

#include "battle/scenery/d_hole.h"
#include "core/singleton_mono.h"

namespace Orvale {

// The holes of a map through which enemies are meant to go up or down (DHole::HoleType). So far no enemy uses
// them.
class HoleManager : public SingletonMono<HoleManager> {
    DESCRIBED(SingletonMono)
public:
    void Init();
    // A random hole of the type Down or Up. The result is empty if the map has none.
    engine::Ref<DHole> getHoleDown() const;
    engine::Ref<DHole> getHoleUp() const;

private:
    std::vector<engine::Ref<DHole>> holesDown, holesUp;
};

}  // namespace Orvale
