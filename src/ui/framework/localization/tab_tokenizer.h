#pragma once

#include <optional>
#include <string>

namespace PimLibs {

// Reads a text whose cells are separated by tabs and line breaks. A cell that itself contains tabs or line
// breaks stands in quotation marks. Each quotation mark inside such a cell is doubled.
class TabTokenizer {
public:
    explicit TabTokenizer(std::string text, std::size_t start = 0) : text(std::move(text)), position(start) {}
    std::optional<std::string> Next();  // the next cell, or no value at the end

private:
    std::optional<char> Take();

    std::string text;
    std::size_t position;
};

}  // namespace PimLibs
