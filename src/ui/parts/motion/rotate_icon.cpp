#include "ui/parts/motion/rotate_icon.h"

#include "engine/core/time.h"
#include "engine/ui/image.h"

namespace Orvale {

DESCRIBE(RotateIcon, rotateDir, activeColor)

void RotateIcon::Rotate(int direction) {
    constexpr float kDegreesPerSecond = 50;
    const float degrees = static_cast<float>(direction) * kDegreesPerSecond * engine::Time::Delta();
    Object().SetLocalTurn(Object().LocalTurn() * engine::Rotation::Euler(0, 0, degrees));
    if (const auto image = Get<engine::Image>())
        image->SetColour(direction ? activeColor : engine::Colour::White());
}

}  // namespace Orvale
