#pragma once

#include <string_view>

#include "engine/render/png.h"

namespace engine {

// Reads a PNG file of any kind, whose content is `file`. The colours of the result are premultiplied. Throws
// an Error if the content is no PNG file or the picture is larger than 4096 pixels.
Pixels ReadPng(std::string_view file);

}  // namespace engine
