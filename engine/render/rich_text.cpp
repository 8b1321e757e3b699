#include "engine/render/rich_text.h"

#include <optional>

#include "engine/render/glyph_sheet.h"
#include "engine/text/format.h"
#include "engine/text/text.h"

namespace engine {

namespace {

struct OpenTag {
    std::string name;
    TextStyle before;  // the style that returns after the end tag
};

std::string_view Unquoted(std::string_view text) {
    if (text.size() > 1 && text.front() == '"' && text.back() == '"') text = text.substr(1, text.size() - 2);
    return text;
}

// The style inside a tag such as "color=#FFCB45", or nothing if this is no valid tag.
std::optional<TextStyle> Apply(std::string_view name, std::string_view value, TextStyle style) {
    if (name == "color") {
        const auto colour = Colour::Parse(Unquoted(value));
        if (!colour) return std::nullopt;
        style.colour = colour->WithAlpha(colour->a * style.colour.a);
    } else if (name == "size") {
        const auto size = ParseReal(Unquoted(value));
        if (!size || *size <= 0) return std::nullopt;
        style.size = *size;
    } else if (name == "voffset") {
        const auto raise = ParseReal(Unquoted(value));
        if (!raise) return std::nullopt;
        style.raise = *raise;
    } else if (name == "b" && value.empty()) {
        style.bold = true;
    } else if (name == "i" && value.empty()) {
        style.slanted = true;
    } else {
        return std::nullopt;
    }
    return style;
}

// The sign for a tag such as "sprite=53". The text of the result is empty if this is no such tag.
TextRun GlyphOf(std::string_view name, std::string_view value, const TextStyle& style) {
    const auto number = name == "sprite" ? ParseInt(Unquoted(value)) : std::nullopt;
    const auto sheet = number ? GlyphSheet::Main() : Ref<GlyphSheet>();
    return sheet ? sheet->Glyph(*number, style) : TextRun{"", style};
}

}  // namespace

std::vector<TextRun> ParseTags(std::string_view text, const TextStyle& style) {
    std::vector<TextRun> runs{{"", style}};
    std::vector<OpenTag> open;
    const auto beginRun = [&](const TextStyle& next) {
        if (runs.back().text.empty())
            runs.back().style = next;
        else
            runs.push_back({"", next});
    };
    // Ends the last open tag with this name, and all tags that were opened inside it. False if there is none.
    const auto close = [&](std::string_view name) {
        for (std::size_t i = open.size(); i-- > 0;) {
            if (open[i].name != name) continue;
            beginRun(open[i].before);
            open.resize(i);
            return true;
        }
        return false;
    };
    while (!text.empty()) {
        const std::size_t plainLength = std::min(text.find_first_of("<["), text.size());
        runs.back().text += text.substr(0, plainLength);
        text.remove_prefix(plainLength);
        if (text.empty()) break;

        const bool isAngle = text.front() == '<';
        const std::size_t end = text.find(isAngle ? '>' : ']');
        bool isTag = false;
        if (end != text.npos) {
            const std::string_view tag = text.substr(1, end - 1);
            if (tag.starts_with('/') || tag == "-") {
                // Colours such as [FFCB45] have the name "[" in `open`.
                isTag = close(isAngle ? ToLower(tag.substr(1)) : "[");
            } else {
                const auto equals = std::min(tag.find('='), tag.size());
                const std::string name = isAngle ? ToLower(tag.substr(0, equals)) : "color";
                const std::string_view value = isAngle ? tag.substr(std::min(equals + 1, tag.size())) : tag;
                const bool canBeStyle = isAngle || tag.size() == 6;  // [FFCB45] always has six digits
                const TextStyle around = runs.back().style;
                const TextRun glyph = GlyphOf(name, value, around);
                if (!glyph.text.empty()) {
                    beginRun(glyph.style);
                    runs.back().text = glyph.text;
                    beginRun(around);
                    isTag = true;
                } else if (const auto inside = canBeStyle ? Apply(name, value, around) : std::nullopt) {
                    open.push_back({isAngle ? name : "[", around});
                    beginRun(*inside);
                    isTag = true;
                }
            }
        }
        const std::size_t length = isTag ? end + 1 : 1;
        if (!isTag) runs.back().text += text.front();  // a bracket that belongs to the text
        text.remove_prefix(length);
    }
    return runs;
}

}  // namespace engine
