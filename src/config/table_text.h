#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace VAzaveziru {

struct TableText {
    std::optional<std::string> text;
    std::string source;  // for error messages
};

// The texts that make up the table of a path such as "Config/Gacha/ConfigBoxDetail", at least one: from the
// downloaded bundles that hold a table of that name, else from the built-in assets. Developers can put
// another text in the settings store.
std::vector<TableText> FindTableTexts(std::string_view path);

// The built-in ones: the file of that path, and those in the folder of that path. Each has a header.
std::vector<std::string> TableFiles(std::string_view path);

}  // namespace VAzaveziru
