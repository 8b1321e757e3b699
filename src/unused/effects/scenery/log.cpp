/*
 * Writes a line with the object's name through CDebug at each enabling and disabling.
 */
#include "unused/effects/scenery/log.h"

#include "game/helpers/c_debug.h"

namespace Orvale {

DESCRIBE(Log)

void Log::OnEnable() { CDebug::LogR(" ENABLE - Game object " + Name()); }

void Log::OnDisable() { CDebug::LogR(" DISABLE - Game object " + Name()); }

}  // namespace Orvale
