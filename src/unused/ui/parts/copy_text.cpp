#include "unused/ui/parts/copy_text.h"

namespace Orvale {

DESCRIBE(CopyText, target)

}  // namespace Orvale
