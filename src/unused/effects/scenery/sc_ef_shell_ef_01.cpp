/*
 * Holds a reference to a particle system and has no behaviour of its own.
 */
#include "unused/effects/scenery/sc_ef_shell_ef_01.h"

namespace Orvale {

DESCRIBE(SC_EF_ShellEF_01, ShellEfect)

}  // namespace Orvale
