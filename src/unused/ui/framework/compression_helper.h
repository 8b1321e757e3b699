#pragma once

#include "engine/core/lzf.h"

namespace PimLibs {

struct CompressionHelper {
    // A plain LZF stream. It doesn't tell the length of what it holds.
    static std::string CompressBytes(std::string_view bytes) { return engine::PackLzf(bytes); }
};

}  // namespace PimLibs
