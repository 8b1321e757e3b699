// Solids that fall to pieces: grain by grain, the further they are dissolved.
#define DISSOLVING
#include "Solid"
