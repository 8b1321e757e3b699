#pragma once

#include <stdexcept>
#include <string>

namespace engine {

// What game code raises when it cannot go on. The engine contains it wherever it calls game code, logs it
// once and goes on with the frame.
class Error : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

}  // namespace engine
