#include "core/verify_animator_parameter.h"

namespace Orvale {

DESCRIBE(VerifyAnimatorParameter)

}  // namespace Orvale
