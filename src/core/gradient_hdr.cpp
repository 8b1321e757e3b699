#include "core/gradient_hdr.h"

namespace Orvale {

DESCRIBE(GradientHDR, gradient, intensity)

}  // namespace Orvale
