#pragma once

#include <optional>
#include <string>

namespace engine {

// Gives widgets the game's texts by their ids. The engine itself has no texts: the game calls SetSource.
class Texts {
public:
    // A source gives nothing if there is no text with this id, and an empty text as
    // long as no language is loaded.
    using Source = std::optional<std::string> (*)(int id);
    static void SetSource(Source source);
    static std::optional<std::string> Find(int id);

    static void Changed();  // to call after a change of language, so that open screens show the new texts
    static int Version();   // a number that each change increases; never 0

    // Some texts are different for players with a finger ("touch") and with a mouse ("click"). The host
    // (engine/host) says which one the player used last.
    static bool AreForFinger();
    static void SetForFinger(bool isFinger);
};

}  // namespace engine
