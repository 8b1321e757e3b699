#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

// Pixels as 0xAABBGGRR in memory order red, green, blue, alpha; rows from the top. Alpha is not written.
struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint32_t> data;
};

void WritePng(const std::string& path, const Pixels& pixels);

}  // namespace engine
