#pragma once

#include <gtest/gtest.h>

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/time.h"
#include "engine/data/files.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"

namespace engine::test {

// Runs the engine and the whole game without a screen, as fast as the machine can. A test fails if an error
// is logged that it does not expect, or if an expected error never comes. The player's data is empty at
// first.
class Game {
public:
    explicit Game(std::uint64_t seed = 1);  // `seed` is for the random numbers
    ~Game();

    void Run(float seconds);  // plays frames until this time has passed in the game
    void Frame();             // plays one frame of 1/60 s

    // Makes a copy of a template. With a type, the result is the copy's first component of this type.
    Ref<SceneObject> Spawn(std::string_view templatePath);
    template <class T>
    Ref<T> Spawn(std::string_view templatePath) {
        return Spawn(templatePath)->GetBelow<T>(/*withInactive=*/true);
    }
    // Add makes an object with one component. FromJson makes an object from the text of a template.
    template <class T>
    Ref<T> Add(std::string name = "Object") {
        return SceneObject::Create(std::move(name))->Add<T>();
    }
    Ref<SceneObject> FromJson(std::string_view json, std::string name = "Object");

    int CountActive(std::string_view templatePath) const;  // the active objects made from this template

    // Plays the commands of a script, such as "tap readAll", to its end. docs/hosts.md lists the commands.
    void Play(std::string_view commands);

    // From now on, the test expects one error whose text contains `part`.
    void ExpectError(std::string part);

protected:
    // Ends this run and begins another with the same files, at the same time of day.
    void BeginNextRun();

private:
    const std::uint64_t seed;
    const TemporaryFolder playerData;
    std::vector<std::string> expected;  // parts of errors that have not come yet
};

}  // namespace engine::test
