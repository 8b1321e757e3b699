// Solids that fall to pieces, the more the further they are dissolved. Also those with holes.
#define DISSOLVING
#include "Solid"
