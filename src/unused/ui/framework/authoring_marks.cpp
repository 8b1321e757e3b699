/*
 * Lists the fields by which the marks' types are described.
 */
#include "unused/ui/framework/authoring_marks.h"

namespace PimLibs::UI {

DESCRIBE(ViewAction, Name)
DESCRIBE(ViewActionList, NameList)
DESCRIBE(ViewResult, Name)

}  // namespace PimLibs::UI
