#pragma once

#include <stdexcept>
#include <string>

namespace engine {

// Code raises this error when it cannot continue. The engine catches it wherever it calls the game's code,
// logs it and continues with the frame (engine/core/contain.h).
class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

}  // namespace engine
