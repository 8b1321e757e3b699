#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/value.h"
#include "engine/test/game.h"

namespace Orvale::test {

// The whole game from its first scene, without a window; docs/testing.md shows how to use it. Functions that
// wait for something throw an error if it doesn't come in time. The error says what the game was doing.
class RealGame : public engine::test::Game {
public:
    // The entries of the settings store by name, and the purchases that the platform's store knows of.
    using Store = engine::Value;

    // Starts the game with the save `tours/profiles/PROFILE.json`. `entries` is a JSON object; its entries
    // replace those of the save. `seed` is for the random numbers. After this, no frame has run yet.
    explicit RealGame(const std::string& profile = "mission3", std::string_view entries = "{}",
                      std::uint64_t seed = 1);

    // Waits until the player can use the map. Where the start or a loading screen waits for a touch, this
    // function touches it.
    void GoToMap();
    // Starts the battle of a main mission, even if the map doesn't offer this mission, and waits for its
    // first frame. The game must be at its start or on the map.
    void StartBattle(int mission);
    // Waits for the first frame of a battle that was started in another way, such as by a tap.
    void WaitForBattle();

    // Taps the place of the last tap again at once, like a double click, whatever is there now. The taps of a
    // script are slower, like those of a player who reads first.
    void TapAgain();

    // Plays a tour (a script in tours/) without its screenshots. The game must have been started with the
    // tour's profile, which ProfileOfTour gives.
    void PlayTour(const std::string& name);
    static std::string ProfileOfTour(const std::string& name);

    // Runs frames until `isReached` is true. After `seconds` it throws an error that names `what` it waited
    // for.
    void RunUntil(const std::function<bool()>& isReached, std::string_view what, float seconds = 60);

    // Ends the game as closing the window does, and starts it again. No frame has run yet.
    void Restart();
    // What would be saved if the window were closed now. The game goes on.
    Store StoreIfClosed();
    // Ends the game without saving, as if the process had been killed, and starts it again with `store`.
    void RestartFrom(Store store);
    // The store is written to the disk (flushed) only now and then. This list has the state after each flush
    // and after each change of a purchase, beginning with the state in which this run started. A process that
    // is killed leaves the last of these states.
    std::vector<Store> Flushes() const;
    void ForgetFlushes();  // keeps only the last state; for tests that measure memory
    // Calls `action`, and gives every state that would be left if the process were killed during it.
    std::vector<Store> FlushesDuring(const std::function<void()>& action) const;

    static std::string Whereabouts();  // for messages: the game's state, the battle, and the open screens

private:
    void Boot();       // loads the first scene
    void TouchLoad();  // touches the start or the loading screen, if it waits for a touch
};

}  // namespace Orvale::test
