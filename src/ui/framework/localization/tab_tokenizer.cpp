#include "ui/framework/localization/tab_tokenizer.h"

namespace PimLibs {

std::optional<char> TabTokenizer::Take() {
    while (position < text.size())
        if (const char next = text[position++]; next != '\r') return next;
    return std::nullopt;
}

std::optional<std::string> TabTokenizer::Next() {
    std::optional<char> next = Take();
    if (!next) return std::nullopt;
    std::string cell;
    if (next == '"') {
        // Two marks stand for one. A single one ends the cell, with the tab or line end behind it.
        while ((next = Take()) && (next != '"' || Take() == '"')) cell += *next;
    } else {
        for (; next && next != '\t' && next != '\n'; next = Take()) cell += *next;
    }
    return cell;
}

}  // namespace PimLibs
