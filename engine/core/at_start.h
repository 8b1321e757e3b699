#pragma once

namespace engine {

// Does something before the program's main function:  static const AtStart setUi([] { ... });
struct AtStart {
    template <class Action>
    explicit AtStart(const Action& action) {
        action();
    }
};

}  // namespace engine
