#pragma once

#include <string>

namespace engine {

// Shows a web page in the player's browser, or a "market://" page in his device's store. Without a window it
// only stands in the log. Raises an error for any other address.
void OpenLink(const std::string& address);

}  // namespace engine
