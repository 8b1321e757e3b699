#pragma once

#include <vector>

#include "battle/scenery/d_hole.h"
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

}  // namespace Orvale
