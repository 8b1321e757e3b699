#include "ui/parts/stays_upright.h"

namespace Orvale {

DESCRIBE(StaysUpright)

}  // namespace Orvale
