#pragma once

#include <string>

namespace engine {

// Shows a web page in the player's browser. Without a window it only stands in the log. Raises an error for
// what is no web address.
void OpenLink(const std::string& address);

}  // namespace engine
