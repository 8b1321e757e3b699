#pragma once

#include <string>

namespace engine {

// Shows a web page in the player's browser, or a "market://" page in the store app of his device. A game
// without a window only writes the address into its log. Any other kind of address raises an error.
void OpenLink(const std::string& address);

}  // namespace engine
