#include "engine/host/host.h"

// The game as players start it.
int main(int count, char** arguments) { return engine::WindowHost("Blazmora 3D").Run(count, arguments); }
