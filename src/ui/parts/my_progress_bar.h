#pragma once

#include "engine/ui/image.h"

namespace Orvale {

// A bar of several images. `target` shows the value, up to `fix_value` where a `bonus` behind it shows the
// rest; without a target, `fore` is stretched.
class MyProgressBar : public engine::Component {
    DESCRIBED(engine::Component)
public:
    float Value() const { return value; }
    void SetValue(float next);
    void Begin() { SetValue(1); }
    void SetOrder(int targetOrder, int foreOrder, int backOrder);  // the higher lies in front

    engine::Ref<engine::Image> back, fore, behit, thumb, target, bonus;

private:
    void OnCreate() override;

    bool UseCustomOrder = true;
    float fix_value = 1;
    float value = 1;
};

}  // namespace Orvale
