/*
 * Gathers a type's field names and passes them to the list version, so both share one limit and
 * one format.
 */
#include "engine/core/there_are.h"

#include "engine/core/type_info.h"
#include "engine/text/text.h"

namespace engine {

std::string ThereAre(const std::vector<std::string>& names) {
    constexpr std::size_t kMostNames = 40;
    // 40 names are still listed, while 41 give an empty text.
    if (names.empty() || names.size() > kMostNames) return "";
    return " (there are " + Join(names, ", ") + ")";
}

std::string ThereAreFields(const TypeInfo& type) {
    std::vector<std::string> names;
    type.EachField([&](const Field& field) { names.emplace_back(field.name); });
    return ThereAre(names);
}

}  // namespace engine
