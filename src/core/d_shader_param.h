#pragma once

#include <string>

namespace Orvale {

// The names of shader properties that code sets.
struct DShaderParam {
    static inline const std::string Fill = "_Fill";  // how full a bar is
};

}  // namespace Orvale
