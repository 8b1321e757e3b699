#include "battle/camera_slow_motion.h"

namespace Orvale {

DESCRIBE(CameraSlowMotion)

}  // namespace Orvale
