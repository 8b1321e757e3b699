#include "engine/text/text.h"

#include <algorithm>

namespace engine {

namespace {

constexpr char32_t kReplacement = 0xFFFD;  // stands for bytes and numbers that are no character

// A run of capital letters, and how far each is from its small letter. With a distance of 1, capitals and
// small letters alternate, so only every second letter of the run is a capital.
struct LetterRun {
    char32_t firstCapital, lastCapital;
    char32_t distance;
};

constexpr LetterRun kLetterRuns[] = {
    {'A', 'Z', 32},     {0xC0, 0xD6, 32},   {0xD8, 0xDE, 32},   {0x100, 0x12E, 1},   {0x132, 0x136, 1},
    {0x139, 0x147, 1},  {0x14A, 0x176, 1},  {0x179, 0x17D, 1},  {0x1A0, 0x1A4, 1},   {0x1AF, 0x1AF, 1},
    {0x1CD, 0x1DB, 1},  {0x218, 0x21A, 1},  {0x386, 0x386, 38}, {0x388, 0x38A, 37},  {0x38C, 0x38C, 64},
    {0x38E, 0x38F, 63}, {0x391, 0x3A1, 32}, {0x3A3, 0x3AB, 32}, {0x400, 0x40F, 80},  {0x410, 0x42F, 32},
    {0x460, 0x480, 1},  {0x48A, 0x4BE, 1},  {0x4D0, 0x52E, 1},  {0x1E00, 0x1E94, 1}, {0x1EA0, 0x1EFE, 1},
};

char32_t ChangeCase(char32_t letter, bool toCapital) {
    for (const LetterRun& run : kLetterRuns) {
        const char32_t first = run.firstCapital + (toCapital ? run.distance : 0);
        const char32_t last = run.lastCapital + (toCapital ? run.distance : 0);
        if (letter < first || letter > last) continue;
        const bool hasWantedCase = run.distance == 1 && (letter - first) % 2 != 0;
        if (hasWantedCase) continue;
        return toCapital ? letter - run.distance : letter + run.distance;
    }
    return letter;
}

std::string ChangeCase(std::string_view text, bool toCapital) {
    const bool isAscii = std::ranges::none_of(text, [](char byte) { return byte & 0x80; });
    if (!isAscii) {
        std::u32string letters = ToCodePoints(text);
        for (char32_t& letter : letters) letter = ChangeCase(letter, toCapital);
        return ToUtf8(letters);
    }
    std::string result(text);
    constexpr char kCaseBit = 0x20;  // the only difference between 'a' and 'A'
    const char first = toCapital ? 'a' : 'A', last = toCapital ? 'z' : 'Z';
    for (char& letter : result)
        if (letter >= first && letter <= last) letter ^= kCaseBit;
    return result;
}

char LowerAscii(char letter) { return letter >= 'A' && letter <= 'Z' ? letter + 32 : letter; }

}  // namespace

std::string_view Trim(std::string_view text) {
    constexpr std::string_view kSpaces = " \t\r\n\v\f";
    text.remove_prefix(std::min(text.find_first_not_of(kSpaces), text.size()));
    return text.substr(0, text.find_last_not_of(kSpaces) + 1);  // npos + 1 is 0, for an empty text
}

std::vector<std::string> Split(std::string_view text, std::string_view separator, EmptyParts empty) {
    std::vector<std::string> parts;
    // A separator at the end of the text is followed by one more, empty part: `begin` is text.size() then.
    for (std::size_t begin = 0; begin <= text.size();) {
        const std::size_t end =
            separator.empty() ? text.size() : std::min(text.find(separator, begin), text.size());
        if (end > begin || empty == EmptyParts::Keep) parts.emplace_back(text.substr(begin, end - begin));
        // With an empty separator, the 1 ends the loop.
        begin = end + std::max<std::size_t>(separator.size(), 1);
    }
    return parts;
}

std::string Join(std::span<const std::string> parts, std::string_view separator) {
    std::string text;
    for (const std::string& part : parts) {
        if (&part != parts.data()) text += separator;
        text += part;
    }
    return text;
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
    return what.empty() ? std::string(text) : Join(Split(text, what), with);
}

std::string ToLower(std::string_view text) { return ChangeCase(text, /*toCapital=*/false); }
std::string ToUpper(std::string_view text) {
    return Replace(ChangeCase(text, /*toCapital=*/true), "ß", "SS");
}

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, LowerAscii, LowerAscii);
}

bool StartsWithIgnoringCase(std::string_view text, std::string_view start) {
    return EqualsIgnoringCase(text.substr(0, start.size()), start);
}

std::u32string ToCodePoints(std::string_view text) {
    std::u32string result;
    result.reserve(text.size());
    for (std::size_t i = 0; i < text.size();) {
        const auto lead = static_cast<unsigned char>(text[i]);
        ++i;
        // How many bytes follow the first one of this character; -1 if no character begins with this byte. A
        // first byte with the highest bits 110, 1110 or 11110 is followed by 1, 2 or 3 more.
        const int more = lead < 0x80       ? 0
                         : lead >> 5 == 6  ? 1
                         : lead >> 4 == 14 ? 2
                         : lead >> 3 == 30 ? 3
                                           : -1;
        // The first byte holds the highest bits of the code point, and each further byte the next six.
        char32_t point = more < 0 ? kReplacement : more == 0 ? lead : lead & (0x3F >> more);
        std::size_t next = i;
        for (int k = 0; k < more; ++k, ++next) {
            // Each further byte begins with the bits 10.
            const bool follows = next < text.size() && (text[next] & 0xC0) == 0x80;
            if (!follows) break;
            point = point << 6 | (text[next] & 0x3F);
        }
        // The smallest code point that needs so many more bytes. UTF-8 forbids longer forms than necessary.
        constexpr char32_t kSmallest[] = {0, 0x80, 0x800, 0x10000};
        const bool isSurrogate = point >= 0xD800 && point < 0xE000;
        if (more > 0 && (next != i + more || point < kSmallest[more] || point > 0x10FFFF || isSurrogate))
            point = kReplacement;  // only the first byte is used up; the loop goes on with the second
        else
            i = next;
        result += point;
    }
    return result;
}

std::string ToUtf8(std::u32string_view codePoints) {
    std::string result;
    result.reserve(codePoints.size());
    for (char32_t point : codePoints) {
        if (point > 0x10FFFF || (point >= 0xD800 && point < 0xE000)) point = kReplacement;
        // How many bytes follow the first one.
        const int more = point < 0x80 ? 0 : point < 0x800 ? 1 : point < 0x10000 ? 2 : 3;
        // The bits that mark a first byte, by the number of bytes that follow.
        constexpr unsigned char kLead[] = {0, 0xC0, 0xE0, 0xF0};
        result += static_cast<char>(kLead[more] | point >> (6 * more));
        for (int k = more - 1; k >= 0; --k) result += static_cast<char>(0x80 | (point >> (6 * k) & 0x3F));
    }
    return result;
}

}  // namespace engine
