#include "core/singleton_mono.h"

#include "engine/animation/curve.h"

namespace Orvale {

// How jumps could be tuned. Nothing reads it.
class ZombieData : public SingletonMono<ZombieData> {
    DESCRIBED(SingletonMono)
public:
    engine::Curve JumpCurve;
    float JumpInitForce = 750, JumpHeightMul = 1.5f, JumpHeightThreshhold = 2.5f;
};
DESCRIBE(ZombieData, JumpCurve, JumpInitForce, JumpHeightMul, JumpHeightThreshhold)

}  // namespace Orvale
