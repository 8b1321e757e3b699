/*
 * Registers the two references by name and adds no behaviour.
 */
#include "unused/effects/update_skinned.h"

namespace Orvale {

DESCRIBE(UpdateSkinned, sourceObject, targetObject)

}  // namespace Orvale
