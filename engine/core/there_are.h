#pragma once

#include <string>
#include <vector>

namespace engine {

class TypeInfo;

// The end of an error message about an unknown name. It lists the names that exist: " (there are Soft, Spark,
// Chip)". The text is empty when there are too many names to read, or none.
std::string ThereAre(const std::vector<std::string>& names);
std::string ThereAreFields(const TypeInfo& type);  // lists the fields of the type

}  // namespace engine
