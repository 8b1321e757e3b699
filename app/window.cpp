#include "engine/host/host.h"

int main(int count, char** arguments) { return engine::WindowHost("Orvale").Run(count, arguments); }
