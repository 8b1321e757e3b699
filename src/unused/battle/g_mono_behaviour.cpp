/*
 * Registers the component's one field, the script name, as described.
 */
#include "unused/battle/g_mono_behaviour.h"

namespace Orvale {

DESCRIBE(GMonoBehaviour, _scriptName)

}  // namespace Orvale
