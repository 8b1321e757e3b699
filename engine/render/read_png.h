#pragma once

#include <string_view>

#include "engine/render/png.h"

namespace engine {

// The picture in a PNG file of any kind, with its colours premultiplied. Raises an error for what is none,
// and for one that is too large.
Pixels ReadPng(std::string_view file);

}  // namespace engine
