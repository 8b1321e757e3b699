#pragma once

#include <optional>
#include <string>

namespace engine {

// Where widgets get the texts that they know by id. The game says what they are.
class Texts {
public:
    // Nothing for an id that there is not; an empty text as long as no language is loaded.
    using Source = std::optional<std::string> (*)(int id);
    static void SetSource(Source source);
    static std::optional<std::string> Find(int id);

    static void Changed();  // there is another language: open screens follow
    static int Version();   // another number after each change, never 0

    // Whom they speak to: who points with a finger touches, and who has a mouse clicks. The host says which
    // one the player used last.
    static bool AreForFinger();
    static void SetForFinger(bool isFinger);
};

}  // namespace engine
