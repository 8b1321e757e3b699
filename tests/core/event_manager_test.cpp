/*
 * Checks that handlers are called as often as they are registered, that they may change the
 * registrations or post further events while one is handled, and that failing or destroyed
 * listeners don't disturb the rest. Most tests use their own EventManager, so registrations don't
 * leak between them. The last one uses the shared one of DSystem too, to show that a cut-off event
 * is refused everywhere.
 */
#include "core/event_manager.h"

#include "core/cutoff_manager.h"
#include "engine/core/log.h"
#include "engine/test/game.h"
#include "game/d_system.h"

namespace {

using engine::test::Game;
using Orvale::EventManager;

// The events are passed as temporaries, so Reset counts through a pointer to an int that outlives
// them. A null pointer means nobody counts.
struct DoorEvent {
    int depth = 0;
    int* resets = nullptr;
    void Reset() {
        if (resets) ++*resets;
    }
};

class Listener : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void OnDoor(const DoorEvent& event) {
        heard += std::to_string(event.depth);
        // The hook runs after the depth is noted, so a hook that throws still leaves its trace in
        // heard.
        if (onHeard) onHeard(event);
    }
    std::string heard;
    std::function<void(const DoorEvent&)> onHeard;
};
DESCRIBE(Listener)

int rings = 0;
void Ring(const DoorEvent&) { ++rings; }

}  // namespace

TEST(EventManager, EveryHandlerRunsAsOftenAsItRegistered) {
    Game game;
    EventManager events;
    int resets = 0;
    // An event without handlers is reset too. Three calls give three resets, although the second
    // reaches two handlers, so the reset belongs to the event and not to the handler.
    events.HandleEvent(DoorEvent{1, &resets});
    const auto listener = game.Add<Listener>();
    events.AddEventHandler<&Listener::OnDoor>(listener.Get());
    events.AddEventHandler<&Listener::OnDoor>(listener.Get());
    events.HandleEvent(DoorEvent{2, &resets});
    // Removing takes away one of the two registrations, so the third event is heard once: "2",
    // "2", "3".
    events.RemoveEventHandler<&Listener::OnDoor>(listener.Get());
    events.HandleEvent(DoorEvent{3, &resets});
    EXPECT_EQ(listener->heard, "223");
    EXPECT_EQ(resets, 3);

    // The counter lives at namespace scope and would keep its value when the test is repeated.
    rings = 0;
    events.AddEventHandler<&Ring>();
    events.HandleEvent(DoorEvent{});
    events.RemoveEventHandler<&Ring>();
    events.HandleEvent(DoorEvent{});
    EXPECT_EQ(rings, 1);
}

TEST(EventManager, HandlersMayAddRemoveAndPost) {
    Game game;
    EventManager events;
    const auto first = game.Add<Listener>(), second = game.Add<Listener>();
    events.AddEventHandler<&Listener::OnDoor>(first.Get());
    // Handling depth 1 adds the second listener, removes the first and posts depth 2 from inside
    // the call. The second must hear only the posted event and not the one still running, while
    // the first hears nothing more. The depth check keeps the posting from going on forever.
    first->onHeard = [&](const DoorEvent& event) {
        if (event.depth > 1) return;
        events.AddEventHandler<&Listener::OnDoor>(second.Get());
        events.RemoveEventHandler<&Listener::OnDoor>(first.Get());
        events.HandleEvent(DoorEvent{event.depth + 1});
    };
    events.HandleEvent(DoorEvent{1});
    EXPECT_EQ(first->heard, "1");
    EXPECT_EQ(second->heard, "2");
}

TEST(EventManager, AFailingHandlerKeepsNobodyFromHearing) {
    Game game;
    EventManager events;
    const auto first = game.Add<Listener>(), second = game.Add<Listener>();
    for (const auto& listener : {first, second}) events.AddEventHandler<&Listener::OnDoor>(listener.Get());
    first->onHeard = [](const DoorEvent&) { throw engine::Error("the door is stuck"); };
    // The thrown error is reported rather than passed on to the caller, so the test has to
    // announce it.
    game.ExpectError("the door is stuck");
    events.HandleEvent(DoorEvent{});
    EXPECT_EQ(second->heard, "0");
}

TEST(EventManager, ADestroyedListenerIsNamedOnceAndForgotten) {
    Game game;
    EventManager events;
    const auto listener = game.Add<Listener>();
    events.AddEventHandler<&Listener::OnDoor>(listener.Get());
    // The object goes away with its handler still registered. The first event warns and drops the
    // registration, so the second finds nothing left to warn about.
    listener->Object().DestroyNow();

    std::vector<std::string> warnings;
    const int token = engine::log::AddListener([&](engine::log::Level level, std::string_view text) {
        if (level == engine::log::Level::Warning) warnings.emplace_back(text);
    });
    events.HandleEvent(DoorEvent{});
    events.HandleEvent(DoorEvent{});
    // Removed before the assertion, because ASSERT_EQ may leave the test early while the listener
    // still refers to the local vector.
    engine::log::RemoveListener(token);
    ASSERT_EQ(warnings.size(), 1u);
    EXPECT_TRUE(warnings[0].starts_with("Listener destroyed but its ")) << warnings[0];
    EXPECT_NE(warnings[0].find("DoorEvent handler (Listener.OnDoor) is still registered"), std::string::npos)
        << warnings[0];
}

namespace Shut {
// The namespace is part of the name that the cutoff key is compared with, and the key's different
// capitals show that case is ignored.
struct WindowEvent {};
int heard = 0;
void Hear(WindowEvent) { ++heard; }

class EarlyListener : public engine::Component {
    DESCRIBED(engine::Component)
    void OnCreate() override { Orvale::DSystem::Events().AddEventHandler<&Hear>(); }
};
DESCRIBE(EarlyListener)
}  // namespace Shut

TEST(EventManager, RegistersNoHandlerOfWhatIsCutOff) {
    Game game;
    // EarlyListener comes before CutoffManager in the object, so its registration in OnCreate must
    // be refused even though the manager is listed later.
    game.FromJson(R"({ "EarlyListener": {}, "CutoffManager": { "_cutoffKey": ["SHUT.WindowEvent"] } })");
    Orvale::DSystem::Events().HandleEvent(Shut::WindowEvent{});
    // A fresh EventManager follows the same cutoff list.
    EventManager events;
    events.AddEventHandler<&Shut::Hear>();
    events.HandleEvent(Shut::WindowEvent{});
    EXPECT_EQ(Shut::heard, 0);
    EXPECT_FALSE(Orvale::CutoffManager::instance()->ForceLoadFromResource("ConfigGun"));
}
