#pragma once

#include "engine/ui/image.h"

namespace Orvale {

// A progress bar that consists of several images. Only `target` or `fore` is necessary:
// - `target` shows the value by how much of the image is filled; without a target, `fore` is stretched
// - `bonus`, in another colour, shows the part of the value above `fix_value`
// - `back` is the background, `thumb` marks the end of the value
// - `behit` only gets its colour here
class MyProgressBar : public engine::Component {
    DESCRIBED(engine::Component)
public:
    float Value() const { return value; }
    void SetValue(float next);
    void Begin() { SetValue(1); }                                  // fills the bar
    void SetOrder(int targetOrder, int foreOrder, int backOrder);  // images with a higher number are in front

    engine::Ref<engine::Image> back, fore, behit, thumb, target, bonus;

private:
    void OnCreate() override;

    bool UseCustomOrder = true;  // whether to sort the images at the start
    float fix_value = 1;         // where `target` ends and `bonus` begins
    float value = 1;
};

}  // namespace Orvale
