/*
 * Converts between 32-bit pixels and PNG files. Writing puts the file together chunk by chunk,
 * with zlib for the compression and the checksums. Reading leaves the decoding to libpng and then
 * premultiplies the colours by their alpha.
 */
#include "engine/render/png.h"

#include <png.h>
#include <zlib.h>

#include <algorithm>
#include <fstream>
#include <string_view>

#include "engine/core/error.h"
#include "engine/render/read_png.h"

namespace engine {
namespace {

// PNG stores numbers with the highest byte first, whatever the machine does: 258 becomes 0, 0, 1,
// 2.
void AddBigEndian(std::string& to, std::uint32_t value) {
    for (const int shift : {24, 16, 8, 0}) to += static_cast<char>(value >> shift);
}

// A section of a PNG file: its length, type, content and checksum.
std::string Chunk(std::string_view type, const std::string& content) {
    // The checksum covers the type and the content but not the length, so these two are joined
    // before the length is added.
    const std::string body = std::string(type) + content;
    std::string chunk;
    AddBigEndian(chunk, static_cast<std::uint32_t>(content.size()));
    chunk += body;
    AddBigEndian(chunk, static_cast<std::uint32_t>(crc32(0, reinterpret_cast<const Bytef*>(body.data()),
                                                         static_cast<uInt>(body.size()))));
    return chunk;
}

}  // namespace

void WritePng(const std::string& path, const Pixels& pixels) {
    std::string rows;
    // Three bytes for each pixel and one for the row's filter: a row of 2 pixels takes 7 bytes.
    rows.reserve(static_cast<std::size_t>(pixels.height) * (3 * pixels.width + 1));
    for (int y = 0; y < pixels.height; ++y) {
        rows += '\0';  // the row is stored without a filter
        for (int x = 0; x < pixels.width; ++x) {
            const std::uint32_t pixel = pixels.data[static_cast<std::size_t>(y) * pixels.width + x];
            // Red is in the lowest byte, so these shifts give red, green and blue. The alpha, at
            // shift 24, is left out.
            for (const int shift : {0, 8, 16}) rows += static_cast<char>(pixel >> shift);
        }
    }
    constexpr int kQuickCompression = 3;  // zlib goes up to 9
    // The largest size that the result can have. compress2 replaces it with the real size, to
    // which `packed` is then cut.
    uLongf size = compressBound(rows.size());
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(rows.data()),
              rows.size(), kQuickCompression);
    packed.resize(size);

    std::string header;
    AddBigEndian(header, static_cast<std::uint32_t>(pixels.width));
    AddBigEndian(header, static_cast<std::uint32_t>(pixels.height));
    // The length has to be given, because the text would otherwise end at its first zero byte.
    header += std::string("\x08\x02\0\0\0", 5);  // eight bits each of red, green and blue
    std::ofstream file(path, std::ios::binary);
    file << "\x89PNG\r\n\x1a\n" << Chunk("IHDR", header) << Chunk("IDAT", packed) << Chunk("IEND", "");
    // Flushing here brings out errors that the destructor of the stream would hide. A file that
    // couldn't be opened fails here too.
    if (!file.flush()) throw Error("The picture can't be written: " + path);
}

Pixels ReadPng(std::string_view file) {
    constexpr png_uint_32 kLargest = 4096;
    Pixels pixels;
    png_image image{};
    image.version = PNG_IMAGE_VERSION;
    bool isRead = png_image_begin_read_from_memory(&image, file.data(), file.size());
    // The size is known before the pixels are decoded, so a huge picture is refused before memory
    // is reserved for it. A side of exactly 4096 is allowed.
    if (isRead && std::max(image.width, image.height) > kLargest) {
        png_image_free(&image);
        throw Error("the picture is larger than " + std::to_string(kLargest) + " pixels");
    }
    if (isRead) {
        pixels.width = static_cast<int>(image.width);
        pixels.height = static_cast<int>(image.height);
        pixels.data.resize(static_cast<std::size_t>(image.width) * image.height);
        image.format = PNG_FORMAT_RGBA;
        isRead = png_image_finish_read(&image, /*background=*/nullptr, pixels.data.data(), /*row_stride=*/0,
                                       /*colormap=*/nullptr);
    }
    if (!isRead) throw Error(std::string("this is not a picture: ") + image.message);
    for (std::uint32_t& pixel : pixels.data) {
        const std::uint32_t alpha = pixel >> 24;
        std::uint32_t premultiplied = alpha << 24;
        // The division rounds down: with an alpha of 128, a red of 100 becomes 100 * 128 / 255 =
        // 50. No colour can exceed its alpha.
        for (const int shift : {0, 8, 16}) premultiplied |= (pixel >> shift & 0xFF) * alpha / 255 << shift;
        pixel = premultiplied;
    }
    return pixels;
}

}  // namespace engine
