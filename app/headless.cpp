#include "engine/host/host.h"

// The game without a window, for scripts. It runs as fast as the machine can.
int main(int count, char** arguments) { return engine::HeadlessHost().Run(count, arguments); }
