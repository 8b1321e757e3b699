#include "ui/parts/tool_tip_format.h"

namespace Orvale {

DESCRIBE(ToolTipFormat)

}  // namespace Orvale
