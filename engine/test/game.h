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

// A whole game without a screen, as fast as the machine can. Any error that it logs and the test did not
// expect fails the test, and so does an expected one that never comes. The player's data is empty at first.
class Game {
public:
    explicit Game(std::uint64_t seed = 1);
    ~Game();

    void Run(float seconds);  // in steps of 1/60 s
    void Frame();

    Ref<SceneObject> Spawn(std::string_view templatePath);
    template <class T>
    Ref<T> Spawn(std::string_view templatePath) {
        return Spawn(templatePath)->GetBelow<T>(true);
    }
    // An object with one component, or with everything that a template's text says.
    template <class T>
    Ref<T> Add(std::string name = "Object") {
        return SceneObject::Create(std::move(name))->Add<T>();
    }
    Ref<SceneObject> FromJson(std::string_view json, std::string name = "Object");

    int CountActive(std::string_view templatePath) const;

    // Plays commands as the hosts do, up to their end: "tap readAll". docs/hosts.md lists them.
    void Play(std::string_view commands);

    // An error whose text holds `part` is expected from here on, once.
    void ExpectError(std::string part);

protected:
    // Ends this run and begins another with the same files, at the same time of day.
    void BeginNextRun();

private:
    const std::uint64_t seed;
    const TemporaryFolder playerData;
    std::vector<std::string> expected;
};

}  // namespace engine::test
