#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace engine {

struct Pixels {
    int width = 0, height = 0;
    std::vector<std::uint32_t> data;  // 0xAABBGGRR; rows from the top
};

void WritePng(const std::string& path, const Pixels& pixels);  // the file has no alpha

}  // namespace engine
