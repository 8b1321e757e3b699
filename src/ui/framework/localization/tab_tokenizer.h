#pragma once

#include <optional>
#include <string>

namespace PimLibs {

// Reads the cells of a tab-separated text one by one. A cell in quotation marks may hold tabs and line
// breaks, and two marks for one.
class TabTokenizer {
public:
    explicit TabTokenizer(std::string text, std::size_t start = 0) : text(std::move(text)), position(start) {}
    std::optional<std::string> Next();

private:
    std::optional<char> Take();

    std::string text;
    std::size_t position;
};

}  // namespace PimLibs
