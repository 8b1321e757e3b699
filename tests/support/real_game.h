#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/value.h"
#include "engine/test/game.h"

namespace Orvale::test {

// The whole game from its first scene, without a screen; docs/testing.md shows how to use it. What waits for
// something ends the test when it doesn't come, and says where the game stands.
class RealGame : public engine::test::Game {
public:
    using Store = engine::Value;  // the settings store's entries, by name, with the test store's orders

    // Starts as the player of `tours/profiles/PROFILE.json`, with the entries of a JSON object on top. No
    // frame has run yet.
    explicit RealGame(const std::string& profile = "mission3", std::string_view entries = "{}",
                      std::uint64_t seed = 1);

    // Presses Play or touches a load as needed, until the map takes touches.
    void GoToMap();
    // From the start or the map into a main mission's battle, on offer or not, up to its first frame.
    void StartBattle(int mission);
    // Touches the load of a battle that was started in another way, up to its first frame.
    void WaitForBattle();

    // The second half of a double click: the place that was tapped last, whatever is there by now. A script
    // taps no faster than a hand that reads.
    void TapAgain();

    // Without its screenshots. The game must have been started with the tour's profile.
    void PlayTour(const std::string& name);
    static std::string ProfileOfTour(const std::string& name);

    void RunUntil(const std::function<bool()>& isReached, std::string_view what, float seconds = 60);

    // Ends as closing the window does, and starts again. No frame has run yet.
    void Restart();
    Store StoreIfClosed();  // what closing the window now would leave; the game goes on
    // Starts again with this store, as after a kill.
    void RestartFrom(Store store);
    // The store as it stood after each flush of this run, and after each change of an order; the first is the
    // one that it started with.
    std::vector<Store> Flushes() const;
    void ForgetFlushes();  // all but the last, before memory is measured
    // Does something, and gives every store that a kill during it could have left.
    std::vector<Store> FlushesDuring(const std::function<void()>& action) const;

    static std::string Whereabouts();  // state, load and open screens

private:
    void Boot();
    void TouchLoad();
};

}  // namespace Orvale::test
