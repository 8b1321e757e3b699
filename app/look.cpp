#include "debug/look/look.h"

// The tool ./look, which draws pictures of assets.
int main(int count, char** arguments) { return Orvale::Look::Main(count, arguments); }
