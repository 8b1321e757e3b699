#include "engine/core/there_are.h"

#include "engine/core/type_info.h"
#include "engine/text/text.h"

namespace engine {

std::string ThereAre(const std::vector<std::string>& names) {
    constexpr std::size_t kMost = 40;
    return names.empty() || names.size() > kMost ? "" : " (there are " + Join(names, ", ") + ")";
}

std::string ThereAreFields(const TypeInfo& type) {
    std::vector<std::string> names;
    type.EachField([&](const Field& field) { names.emplace_back(field.name); });
    return ThereAre(names);
}

}  // namespace engine
