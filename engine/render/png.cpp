#include "engine/render/png.h"

#include <zlib.h>

#include <fstream>
#include <string_view>

#include "engine/core/error.h"

namespace engine {
namespace {

void AddBigEndian(std::string& to, std::uint32_t value) {
    for (const int shift : {24, 16, 8, 0}) to += static_cast<char>(value >> shift);
}

std::string Chunk(std::string_view type, const std::string& content) {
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
    rows.reserve(static_cast<std::size_t>(pixels.height) * (3 * pixels.width + 1));
    for (int y = 0; y < pixels.height; ++y) {
        rows += '\0';  // no filter
        for (int x = 0; x < pixels.width; ++x) {
            const std::uint32_t pixel = pixels.data[static_cast<std::size_t>(y) * pixels.width + x];
            for (const int shift : {0, 8, 16}) rows += static_cast<char>(pixel >> shift);
        }
    }
    uLongf size = compressBound(rows.size());
    std::string packed(size, '\0');
    compress2(reinterpret_cast<Bytef*>(packed.data()), &size, reinterpret_cast<const Bytef*>(rows.data()),
              rows.size(), 3);
    packed.resize(size);

    std::string header;
    AddBigEndian(header, static_cast<std::uint32_t>(pixels.width));
    AddBigEndian(header, static_cast<std::uint32_t>(pixels.height));
    header += std::string("\x08\x02\0\0\0", 5);  // eight bits each of red, green and blue
    std::ofstream file(path, std::ios::binary);
    file << "\x89PNG\r\n\x1a\n" << Chunk("IHDR", header) << Chunk("IDAT", packed) << Chunk("IEND", "");
    if (!file.flush()) throw Error("The picture can't be written: " + path);
}

}  // namespace engine
