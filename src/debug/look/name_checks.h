#pragma once

#include <string>

namespace Orvale::Look {

// Loads a file of assets/ and writes its mistakes to the log. This also finds mistakes that the game ignores,
// such as the name of a bone that a figure doesn't have.
void CheckAsset(const std::string& path);

}  // namespace Orvale::Look
