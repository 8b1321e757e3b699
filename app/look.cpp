#include "debug/look/look.h"

int main(int count, char** arguments) { return Orvale::Look::Main(count, arguments); }
