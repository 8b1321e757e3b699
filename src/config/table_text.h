#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace VAzaveziru {

struct TableText {
    std::optional<std::string> text;  // absent if there is no such file
    std::string source;               // for error messages
};

// Finds the text of a table by its path, such as "Config/Gacha/ConfigBoxDetail". A table of this name in a
// downloaded bundle is preferred to the built-in files. Except in the live build, which is for players, a
// text in the settings store replaces both, so that developers can try a change. The list has at least one
// entry. It has several if the built-in table is a folder of files.
std::vector<TableText> FindTableTexts(std::string_view path);

// The paths of a table's built-in files: the file `path` itself, if it exists, and all files in the folder
// `path`. Each file has its own header line.
std::vector<std::string> TableFiles(std::string_view path);

}  // namespace VAzaveziru
