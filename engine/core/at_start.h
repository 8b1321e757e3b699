#pragma once

namespace engine {

// Runs code before the program's main function. Define a static object in a source file:
//     static const AtStart setUi([] { ... });
struct AtStart {
    template <class Action>
    explicit AtStart(const Action& action) {
        action();
    }
};

}  // namespace engine
