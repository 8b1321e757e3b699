#include "effects/unused/update_skinned.h"

namespace Orvale {

DESCRIBE(UpdateSkinned, sourceObject, targetObject)

}  // namespace Orvale
