/*
 * Describes the component whose Setup keeps damage and delay, not the flags.
 */
#include "skills/strikes/rocket_launcher_bullet_piece.h"

namespace Orvale {

DESCRIBE(RocketLauncherBulletPiece)

}  // namespace Orvale
