#include "core/util/markup.h"

#include <algorithm>
#include <charconv>

#include "engine/core/error.h"
#include "engine/render/world_text.h"
#include "engine/text/text.h"

namespace Orvale {

namespace {

// Damage numbers are drawn with small pictures. There are several fonts of them. The pictures are numbered
// font by font, and within a font in this order.
constexpr std::string_view kGlyphs = "0123456789()$%#*+-x/.,ABCDEFGHIJKLMNOPQRSTUVWXYZ";

// The number of the font for each kind of damage. Kinds that are missing here have no pictures.
constexpr std::pair<DamageType, int> kGlyphFonts[] = {
    {DamageType::Normal, 0},
    {DamageType::Critical, 1},
    {DamageType::Skill, 2},
    {DamageType::Headshot, 3},
    {DamageType::CritHeadshot, 3},
    {DamageType::Fire, 3},
    {DamageType::Lava, 3},
    {DamageType::Heal, 4},
    {DamageType::ShoutBonus, 0},
    {DamageType::AmmoIncendiaryDebuff, 3},
    {DamageType::AmmoCryoDebuff, 2},
    {DamageType::AmmoCorrosiveDebuff, 4},
    {DamageType::AmmoElectricDebuff, 1},
};

// Whether the text is a colour tag, such as "[FFCB45]".
bool IsColourCode(std::string_view text) {
    return text.size() == 8 && text[0] == '[' && text[7] == ']' &&
           text.find_first_not_of("0123456789abcdefABCDEF", 1) == 7;
}

}  // namespace

std::string DUtil::ReplaceWithText(char sign, DamageType damage) {
    const std::size_t glyph = kGlyphs.find(sign);
    const auto font = std::ranges::find(kGlyphFonts, damage, &std::pair<DamageType, int>::first);
    if (glyph == kGlyphs.npos || font == std::end(kGlyphFonts)) return {sign};
    return engine::Format("<sprite={0}>", glyph + font->second * kGlyphs.size());
}

std::string DUtil::MapText(std::string_view text, DamageType damage) {
    std::string glyphs;
    for (const char sign : text) glyphs += ReplaceWithText(sign, damage);
    return glyphs;
}

void DUtil::MapText(engine::WorldText& label, std::string_view text, DamageType damage) {
    if (!text.empty()) label.SetText(MapText(text, damage));
}

void DUtil::MapTextWithPrefix(engine::WorldText& label, std::string_view text, char prefix,
                              float prefixOffset, DamageType damage) {
    MapText(label, text, damage);
    label.SetText(engine::Format("<voffset={0}>{1}<voffset=0>{2}", prefixOffset,
                                 ReplaceWithText(prefix, damage), label.Text()));
}

std::string DUtil::GetColorTextFromUGUI(std::string_view content) {
    if (content.find("[-]") == content.npos) return std::string(content);
    const std::string closed = engine::Replace(content, "[-]", "</color>");
    std::string result;
    for (std::size_t i = 0; i < closed.size(); ++i) {
        constexpr std::size_t kCodeLength = 8;
        const std::string_view code = std::string_view(closed).substr(i, kCodeLength);
        if (!IsColourCode(code)) {
            result += closed[i];
            continue;
        }
        const std::string_view digits = code.substr(1, 6);  // without the brackets
        result += engine::Format("<color=#{0}>", digits);
        i += code.size() - 1;  // the loop adds the last 1
    }
    return result;
}

engine::Colour DUtil::HexToColor(std::string_view text) {
    const std::string digits = engine::Replace(engine::Replace(text, "0x", ""), "#", "");
    std::uint32_t number = 0;
    const char* const end = digits.data() + digits.size();
    const auto [read, error] = std::from_chars(digits.data(), end, number, 16);
    if (error != std::errc() || read != end)
        throw engine::Error(engine::Format("\"{0}\" is not a colour", text));
    return engine::Colour::Hex(number);
}

}  // namespace Orvale
