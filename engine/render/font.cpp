#include "engine/render/font.h"

#include <ft2build.h>
#include FT_FREETYPE_H
#include FT_GLYPH_H
#include FT_OUTLINE_H
#include FT_STROKER_H

#include <filesystem>
#include <optional>
#include <string>
#include <type_traits>
#include <unordered_map>

#include "engine/core/error.h"
#include "engine/core/log.h"
#include "engine/math/numbers.h"

namespace engine::font {
namespace {

struct FontFile {
    const char* path;  // below /usr/share
    const char* package;
};

// The first four are the faces of the main font. A sign that the main font lacks is searched in the other
// fonts, in this order.
constexpr FontFile kFiles[] = {
    {"fonts/truetype/noto/NotoSans-Regular.ttf", "fonts-noto-core"},
    {"fonts/truetype/noto/NotoSans-Bold.ttf", "fonts-noto-core"},
    {"fonts/truetype/noto/NotoSans-Italic.ttf", "fonts-noto-core"},
    {"fonts/truetype/noto/NotoSans-BoldItalic.ttf", "fonts-noto-core"},
    {"fonts/truetype/noto/NotoSansThai-Bold.ttf", "fonts-noto-core"},
    {"fonts/truetype/noto/NotoSansSymbols-Bold.ttf", "fonts-noto-core"},
    {"fonts/truetype/noto/NotoSansSymbols2-Regular.ttf", "fonts-noto-core"},
    {"fonts/truetype/noto/NotoSansMath-Regular.ttf", "fonts-noto-core"},
    {"fonts/truetype/droid/DroidSansFallbackFull.ttf", "fonts-droid-fallback"},
    {"fonts-droid-fallback/truetype/DroidSansFallback.ttf", "fonts-droid-fallback"},  // Hangul
};
constexpr int kMainFaces = 4;

class FontSet {
public:
    FontSet() {
        if (FT_Init_FreeType(&library)) throw Error("The font library does not start");
    }
    ~FontSet() { FT_Done_FreeType(library); }

    FT_Library Library() const { return library; }

    struct Found {
        FT_Face face;
        FT_UInt glyph;
        // Whether the sign is from another font than the main one. The other fonts have a single face, so
        // Draw makes the letter bold or slanted itself.
        bool isBorrowed;
    };
    Found Find(char32_t sign, Face face) {
        constexpr FT_UInt kEmptyBox = 0;                // the glyph for an unknown sign
        const int main = face.bold + 2 * face.slanted;  // the place of this face in kFiles
        if (const FT_UInt glyph = FT_Get_Char_Index(At(main), sign))
            return {.face = At(main), .glyph = glyph, .isBorrowed = false};
        for (int i = kMainFaces; i < static_cast<int>(std::size(kFiles)); ++i)
            if (const FT_UInt glyph = At(i) ? FT_Get_Char_Index(At(i), sign) : 0)
                return {.face = At(i), .glyph = glyph, .isBorrowed = true};
        return {.face = At(main), .glyph = kEmptyBox, .isBorrowed = false};
    }

private:
    // Opens the font when it is first needed. A missing main font raises an error. Any other missing font is
    // only logged, and null is returned.
    FT_Face At(int index) {
        std::optional<FT_Face>& face = faces[index];
        if (face) return *face;
        const std::string path = std::string("/usr/share/") + kFiles[index].path;
        FT_Face opened = nullptr;
        if (FT_New_Face(library, path.c_str(), /*face_index=*/0, &opened)) {
            const std::string text =
                "The font " + path + " is missing: install the package " + kFiles[index].package;
            if (index < kMainFaces) throw Error(text);
            log::Error(text);
        }
        face = opened;
        return opened;
    }

    FT_Library library = nullptr;
    std::optional<FT_Face> faces[std::size(kFiles)];
};

FontSet& Fonts() {
    static FontSet fonts;
    return fonts;
}

// The font library counts in 64ths of a pixel.
FT_Pos To26_6(float pixels) { return ToInt<FT_Pos>(std::round(pixels * 64)); }

Bitmap FromGray(const FT_Bitmap& source) {
    Bitmap result;
    result.width = static_cast<int>(source.width);
    result.height = static_cast<int>(source.rows);
    result.cover.reserve(static_cast<std::size_t>(result.width) * result.height);
    for (int y = 0; y < result.height; ++y) {
        const unsigned char* row = source.buffer + static_cast<std::ptrdiff_t>(y) * source.pitch;
        result.cover.insert(result.cover.end(), row, row + result.width);
    }
    return result;
}

}  // namespace

bool Has(char32_t sign) { return Fonts().Find(sign, {}).glyph != 0; }

float Advance(char32_t sign, Face face) {
    static std::unordered_map<std::uint32_t, float> advances;  // by sign and face
    const auto [entry, isNew] = advances.try_emplace(sign << 2 | face.bold << 1 | face.slanted);
    if (isNew) {
        const auto found = Fonts().Find(sign, face);
        FT_Load_Glyph(found.face, found.glyph, FT_LOAD_NO_SCALE);
        entry->second = static_cast<float>(found.face->glyph->metrics.horiAdvance) /
                        static_cast<float>(found.face->units_per_EM);
    }
    return entry->second;
}

Bitmap Draw(char32_t sign, Face face, float size, float edge, float shift) {
    constexpr int kDotsPerInch = 72;  // makes a point of the font size as large as a pixel
    const auto found = Fonts().Find(sign, face);
    // A width of 0 means the same as the height.
    FT_Set_Char_Size(found.face, /*char_width=*/0, To26_6(size), kDotsPerInch, kDotsPerInch);
    FT_Glyph glyph = nullptr;
    if (FT_Load_Glyph(found.face, found.glyph, FT_LOAD_NO_BITMAP | FT_LOAD_NO_HINTING) ||
        FT_Get_Glyph(found.face->glyph, &glyph))
        return {};
    if (found.isBorrowed && glyph->format == FT_GLYPH_FORMAT_OUTLINE) {
        constexpr float kExtraOfBold = 0.03f;                     // a part of the font size
        constexpr FT_Matrix kSlant{0x10000, 0x3000, 0, 0x10000};  // 0x10000 stands for 1
        FT_Outline& outline = reinterpret_cast<FT_OutlineGlyph>(glyph)->outline;
        if (face.bold) FT_Outline_Embolden(&outline, To26_6(size * kExtraOfBold));
        if (face.slanted) FT_Outline_Transform(&outline, &kSlant);
    }
    if (edge > 0) {
        FT_Stroker stroker = nullptr;
        FT_Stroker_New(Fonts().Library(), &stroker);
        // The limit only matters for pointed corners, and these are round.
        FT_Stroker_Set(stroker, To26_6(edge), FT_STROKER_LINECAP_ROUND, FT_STROKER_LINEJOIN_ROUND,
                       /*miter_limit=*/0);
        FT_Glyph_StrokeBorder(&glyph, stroker, /*inside=*/false, /*destroy=*/true);
        FT_Stroker_Done(stroker);
    }
    Bitmap result;
    FT_Vector origin{To26_6(shift), 0};
    if (FT_Glyph_To_Bitmap(&glyph, FT_RENDER_MODE_NORMAL, &origin, /*destroy=*/true) == 0) {
        const auto* drawn = reinterpret_cast<FT_BitmapGlyph>(glyph);
        result = FromGray(drawn->bitmap);
        result.left = drawn->left;
        result.top = drawn->top;
    }
    FT_Done_Glyph(glyph);
    return result;
}

Bitmap Fill(const std::vector<std::vector<Vec2>>& shapes, int width, int height) {
    std::vector<FT_Vector> points;
    // Older versions of the font library have signed numbers here, newer ones unsigned.
    std::vector<std::remove_pointer_t<decltype(FT_Outline::contours)>> ends;
    for (const auto& shape : shapes) {
        for (const Vec2 p : shape) points.push_back({To26_6(p.x), To26_6(p.y)});
        ends.push_back(static_cast<short>(points.size() - 1));
    }
    std::vector<std::remove_pointer_t<decltype(FT_Outline::tags)>> tags(points.size(), FT_CURVE_TAG_ON);
    FT_Outline outline{};
    outline.n_contours = static_cast<short>(ends.size());
    outline.n_points = static_cast<short>(points.size());
    outline.points = points.data();
    outline.tags = tags.data();
    outline.contours = ends.data();

    Bitmap result;
    result.width = width;
    result.height = height;
    result.top = height;
    result.cover.resize(static_cast<std::size_t>(width) * height);
    FT_Bitmap target{};
    target.width = width;
    target.rows = height;
    target.pitch = width;
    target.buffer = result.cover.data();
    target.num_grays = 256;
    target.pixel_mode = FT_PIXEL_MODE_GRAY;
    if (!points.empty()) FT_Outline_Get_Bitmap(Fonts().Library(), &outline, &target);
    return result;
}

}  // namespace engine::font
