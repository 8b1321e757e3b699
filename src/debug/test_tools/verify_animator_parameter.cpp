#include "debug/test_tools/verify_animator_parameter.h"

namespace Orvale {

DESCRIBE(VerifyAnimatorParameter)

}  // namespace Orvale
