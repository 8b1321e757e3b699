#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace VAzaveziru {

struct TableText {
    std::optional<std::string> text;
    std::string source;  // for error messages
};

// The text of a table path such as "Config/Gacha/ConfigBoxDetail": from the downloaded bundles that hold a
// table of that name, else from the built-in assets. Developers can put another text in the settings store.
TableText FindTableText(std::string_view path);

}  // namespace VAzaveziru
