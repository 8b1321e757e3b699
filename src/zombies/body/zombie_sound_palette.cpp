#include "zombies/body/zombie_sound_palette.h"

namespace Orvale {

DESCRIBE(ZombieSoundPalette)

}  // namespace Orvale
