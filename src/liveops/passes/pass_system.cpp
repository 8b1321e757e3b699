#include "liveops/passes/pass_system.h"

namespace Orvale {

DESCRIBE(PassSystem)

}  // namespace Orvale
