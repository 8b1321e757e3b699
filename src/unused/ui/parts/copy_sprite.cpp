/*
 * Describes `target` alone, since `img` is fetched on creation.
 */
#include "unused/ui/parts/copy_sprite.h"

namespace Orvale {

DESCRIBE(CopySprite, target)

}  // namespace Orvale
