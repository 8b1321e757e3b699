#include "ui/framework/localization/tab_tokenizer.h"

namespace PimLibs {

// The next character, or no value at the end of the text. Leaves out '\r', because lines end with "\r\n" in
// some files and with "\n" in others.
std::optional<char> TabTokenizer::Take() {
    while (position < text.size()) {
        const char next = text[position];
        ++position;
        if (next != '\r') return next;
    }
    return std::nullopt;
}

std::optional<std::string> TabTokenizer::Next() {
    std::optional<char> next = Take();
    if (!next) return std::nullopt;
    std::string cell;
    if (next == '"') {
        // Inside the cell, two quotation marks stand for one. A single quotation mark ends the cell. The
        // second Take skips the tab or the end of the line behind it.
        for (next = Take(); next && (next != '"' || Take() == '"'); next = Take()) cell += *next;
    } else {
        for (; next && next != '\t' && next != '\n'; next = Take()) cell += *next;
    }
    return cell;
}

}  // namespace PimLibs
