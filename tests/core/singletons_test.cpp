/*
 * Checks how the kinds of single-instance classes decide which object counts: one made on first
 * use, the first to come, the newest, or only one placed by hand. Refs to destroyed objects turn
 * false, which is how the tests see who was removed. Removals that a class or a scene makes by
 * itself are looked at after a frame, those through DestroyNow at once.
 */
#include "core/manual_singleton_mono.h"
#include "core/singleton.h"
#include "core/singleton_behaviour.h"
#include "core/singleton_mono.h"
#include "engine/test/game.h"
#include "game/d_system.h"
#include "unused/core/persistent_singleton.h"

namespace {

using engine::FindAll, engine::Ref, engine::SceneObject, engine::Scenes, engine::test::Game;

class LampKeeper : public Orvale::SingletonMono<LampKeeper> {
    DESCRIBED(SingletonMono)
};
DESCRIBE(LampKeeper)

class Stayer : public Orvale::PersistentSingleton<Stayer> {
    DESCRIBED(PersistentSingleton)
};
DESCRIBE(Stayer)

class Usurper : public Orvale::NewUGUI::Singleton<Usurper> {
    DESCRIBED(Singleton)
};
DESCRIBE(Usurper)

TEST(PersistentSingleton, TheFirstStaysWhereAScreensOneGivesWay) {
    Game game;
    const Ref<Stayer> first = Stayer::Instance(), second = game.Add<Stayer>();
    const Ref<Usurper> older = Usurper::Instance(), newer = game.Add<Usurper>();
    // The rejected second Stayer is gone after this frame, while the Usurper that lost its place
    // to the newer one lives on.
    game.Frame();
    EXPECT_EQ(Stayer::Instance(), first);
    EXPECT_FALSE(second);
    EXPECT_EQ(Usurper::Instance(), newer);
    EXPECT_TRUE(older);
}

class FirstCome : public Orvale::ManualSingletonMono<FirstCome> {
    DESCRIBED(ManualSingletonMono)
};
DESCRIBE(FirstCome)

class Caretaker : public Orvale::SingletonBehaviour<Caretaker> {
    DESCRIBED(SingletonBehaviour)
public:
    // Counted to show that Init doesn't run for a second object, even before that object is
    // removed.
    int inits = 0;

private:
    void Init() override { ++inits; }
};
DESCRIBE(Caretaker)

class Ledger : public Orvale::Singleton<Ledger> {
public:
    int entries = 0;
};

}  // namespace

TEST(SingletonMono, IsMadeOnceOnItsFirstUse) {
    Game game;
    EXPECT_FALSE(LampKeeper::IsInstanceValid());
    const Ref<LampKeeper> made = LampKeeper::instance();
    EXPECT_EQ(made->Name(), "[@LampKeeper]");
    EXPECT_EQ(LampKeeper::instance(), made);
    EXPECT_EQ(FindAll<LampKeeper>().size(), 1u);
}

TEST(SingletonMono, IsTheActiveOneOfTheScene) {
    Game game;
    const Ref<LampKeeper> inactive = game.Add<LampKeeper>();
    inactive->Object().SetActive(false);
    const Ref<LampKeeper> placed = game.Add<LampKeeper>();
    EXPECT_EQ(LampKeeper::instance(), placed);

    placed->Object().DestroyNow();
    EXPECT_FALSE(LampKeeper::IsInstanceValid());
    // With the placed one gone, a new object is made; the inactive one isn't taken up again.
    EXPECT_NE(LampKeeper::instance(), inactive);
}

TEST(SingletonMono, GoesWithItsScene) {
    Game game;
    const Ref<LampKeeper> before = LampKeeper::instance();
    const auto old = Scenes::Active();
    // The next scene takes over first, so that one is left when the old scene goes and takes the
    // keeper with it.
    Scenes::SetActive(*Scenes::CreateEmpty("Next"));
    Scenes::Unload(*old);
    game.Frame();
    EXPECT_FALSE(LampKeeper::IsInstanceValid());
    EXPECT_NE(LampKeeper::instance(), before);
}

TEST(SingletonMono, TheHubIsNeverMadeOnDemand) {
    Game game;
    EXPECT_FALSE(Orvale::DSystem::instance());
    EXPECT_TRUE(FindAll<Orvale::DSystem>(true).empty());
}

TEST(SingletonMono, EveryRunStartsWithoutOne) {
    {
        Game game;
        LampKeeper::instance();
        // Plain data mustn't outlive the run either: this 3 is gone once the inner Game has ended.
        Ledger::instance()->entries = 3;
    }
    Game game;
    EXPECT_FALSE(LampKeeper::IsInstanceValid());
    EXPECT_EQ(Ledger::instance()->entries, 0);
}

TEST(ManualSingletonMono, TheFirstComesFirstAndNobodyFollows) {
    Game game;
    EXPECT_FALSE(FirstCome::instance());
    const auto first = game.Add<FirstCome>(), second = game.Add<FirstCome>();
    EXPECT_EQ(FirstCome::instance(), first);
    second->Object().DestroyNow();
    EXPECT_EQ(FirstCome::instance(), first);
    // Added while the first still holds the place, the third isn't moved up when the first is
    // destroyed, though it stays alive.
    const auto third = game.Add<FirstCome>();
    first->Object().DestroyNow();
    EXPECT_FALSE(FirstCome::instance());
    EXPECT_TRUE(third);
}

TEST(SingletonBehaviour, KeepsItsHierarchyAndNoSecondOne) {
    Game game;
    const Ref<SceneObject> root = SceneObject::Create("Root");
    const Ref<Caretaker> first = SceneObject::Create("Child", root.Get())->Add<Caretaker>();
    const Ref<Caretaker> second = game.Add<Caretaker>();
    EXPECT_EQ(second->inits, 0);
    game.Frame();
    EXPECT_FALSE(second);

    const auto old = Scenes::Active();
    Scenes::SetActive(*Scenes::CreateEmpty("Next"));
    Scenes::Unload(*old);
    game.Frame();
    // Staying across scenes covers the tree above the component, not only its own object.
    EXPECT_TRUE(root);
    EXPECT_EQ(Caretaker::Instance(), first);
    EXPECT_EQ(first->inits, 1);
}
