#include "engine/render/asset_file.h"

#include <fstream>
#include <sstream>

namespace engine {

std::optional<std::string> ReadAssetFile(std::string_view path, std::string_view ending) {
    std::ifstream file("assets/" + std::string(path) + std::string(ending), std::ios::binary);
    if (!file) return {};
    std::ostringstream text;
    text << file.rdbuf();
    return text.str();
}

}  // namespace engine
