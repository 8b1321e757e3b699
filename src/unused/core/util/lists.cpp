/*
 * Joins lists into one text with a semicolon after each item, and reads whole numbers back from
 * such a text.
 */
#include "unused/core/util/lists.h"

#include "engine/core/error.h"
#include "engine/text/format.h"

namespace Orvale {

std::string DUtil::List2String(const std::vector<std::string>& list) {
    std::string text;
    // Items must hold no semicolon, and empty ones are lost on reading: "a;;b;" comes back as two
    // items.
    for (const std::string& item : list) text += item + ";";
    return text;
}

std::string DUtil::ListInt2String(const std::vector<int>& list) {
    std::string text;
    for (const int item : list) text += std::to_string(item) + ";";
    return text;
}

std::vector<int> DUtil::String2ListInt(std::string_view text) {
    std::vector<int> list;
    for (const std::string& part : String2List(text)) {
        const auto number = engine::ParseInt(part);
        // The first bad part throws, so no partial list gets out.
        if (!number) throw engine::Error(engine::Format("\"{0}\" is no whole number", part));
        list.push_back(*number);
    }
    return list;
}

}  // namespace Orvale
