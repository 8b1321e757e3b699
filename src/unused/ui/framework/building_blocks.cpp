/*
 * Describes TextureResourceComp by its one field.
 */
#include "unused/ui/framework/building_blocks.h"

namespace PimLibs {

DESCRIBE(TextureResourceComp, Name)

}  // namespace PimLibs
