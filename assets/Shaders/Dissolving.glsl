// Solids that fall to pieces: grain by grain, the further they are dissolved. Also those with holes.
#define DISSOLVING
#include "Solid"
