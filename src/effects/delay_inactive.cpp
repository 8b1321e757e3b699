#include "engine/scene/component.h"

namespace Orvale {

using namespace engine;

// Switches its object off `_delayTime` seconds after the object was switched on.
class DelayInactive : public Component {
    DESCRIBED(Component)
    void OnEnable() override { StartRoutine(Wait()); }
    Routine<> Wait() {
        co_await Seconds(_delayTime);
        Object().SetActive(false);
    }
    float _delayTime = 0.5f;
};
DESCRIBE(DelayInactive, _delayTime)

}  // namespace Orvale
