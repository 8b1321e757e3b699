#include "engine/host/host.h"

int main(int count, char** arguments) { return engine::WindowHost("Blazmora 3D").Run(count, arguments); }
