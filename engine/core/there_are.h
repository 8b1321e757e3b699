#pragma once

#include <string>
#include <vector>

namespace engine {

class TypeInfo;

// What a message adds about a name that there isn't: " (there are Soft, Spark, Chip)". Nothing when they
// would be too many to read.
std::string ThereAre(const std::vector<std::string>& names);
std::string ThereAreFields(const TypeInfo& type);

}  // namespace engine
