#include "engine/host/host.h"

int main(int count, char** arguments) { return engine::HeadlessHost().Run(count, arguments); }
