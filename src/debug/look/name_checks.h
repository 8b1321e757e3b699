#pragma once

#include <string>

namespace Orvale::Look {

// Mistakes in a file of assets/ that loading it does not find go to the log, as those that it finds do.
void CheckAsset(const std::string& path);

}  // namespace Orvale::Look
