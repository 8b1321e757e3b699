#pragma once

#include <string>

namespace Orvale {

// Small helpers that the whole game uses.
class DUtil {
public:
    // The text of this id in the current language; "E:" and the id when there is none.
    static std::string GetString(int id);
};

}  // namespace Orvale
