// Effects that leave the middle of the picture free.
#define GIVES_WAY
#include "Effect"
