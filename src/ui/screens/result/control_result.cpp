#include "ui/screens/result/control_result.h"

namespace Orvale {

DESCRIBE(ControlResult)

}  // namespace Orvale
