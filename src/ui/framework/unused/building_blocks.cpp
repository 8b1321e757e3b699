/*
 * Describes TextureResourceComp to the engine, with Name as its listed field.
 */
#include "ui/framework/unused/building_blocks.h"

namespace PimLibs {

DESCRIBE(TextureResourceComp, Name)

}  // namespace PimLibs
