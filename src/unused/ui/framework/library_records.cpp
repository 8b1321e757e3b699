/*
 * Describes the fields of ItemAmount and PimTemplate to the engine.
 */
#include "unused/ui/framework/library_records.h"

namespace PimLibs {

DESCRIBE(ItemAmount, Name, Value)
DESCRIBE(PimTemplate, Name, EditorClass, PostProcessorClass, AssetClass, DataClass)

}  // namespace PimLibs
