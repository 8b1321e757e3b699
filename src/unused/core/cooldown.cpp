/*
 * Names the elapsed time and the duration as Cooldown's described fields.
 */
#include "unused/core/cooldown.h"

namespace Orvale {

DESCRIBE(Cooldown, elapse, duration)

}  // namespace Orvale
