// Which hooks a component's type says that it has: only those are called.
#include <gtest/gtest.h>

#include "engine/scene/component.h"

namespace {

using engine::Component;

// Overrides nothing, so no hook may be reported for it.
class WithNone : public Component {
    DESCRIBED(Component)
};
// The override is private, so it is there but cannot be named from outside the class.
class WithPrivate : public Component {
    DESCRIBED(Component)
    void OnFrame() override {}
};
// Adds a hook of its own and must also report the frame hook, which it inherits from a class where
// it is private.
class BelowPrivate : public WithPrivate {
    DESCRIBED(WithPrivate)
    void OnPhysicsStep() override {}
};
// The second OnLateFrame makes the bare name ambiguous, yet the one without arguments has to be
// found.
class WithOverload : public Component {
    DESCRIBED(Component)
    void OnLateFrame() override {}
    void OnLateFrame(int) {}
};
// Has a hook but no description of its own, so only a described class below it can report the
// hook.
template <class>
class Undescribed : public Component {
    void OnSceneStart() override {}
};
// Names Component as its described base and so leaves out the class between, whose OnSceneStart
// must be found all the same.
class BelowUndescribed : public Undescribed<int> {
    DESCRIBED(Component)
};
class WithProtected : public Component {
    DESCRIBED(Component)
protected:
    void OnFrame() override {}
};
// Overrides nothing itself; its frame hook comes from the protected one above.
class BelowProtected : public WithProtected {
    DESCRIBED(WithProtected)
};
DESCRIBE(WithNone)
DESCRIBE(WithPrivate)
DESCRIBE(BelowPrivate)
DESCRIBE(WithOverload)
DESCRIBE(BelowUndescribed)
DESCRIBE(WithProtected)
DESCRIBE(BelowProtected)

}  // namespace

TEST(Hooks, AreFoundWhereverAClassHasThem) {
    // The type is held by reference, so what is read below is the description that the class
    // itself registered.
    const struct {
        const engine::TypeInfo& type;
        bool frame, lateFrame, physicsStep, sceneStart;
    } cases[] = {{WithNone::DescribedType(), false, false, false, false},
                 {WithPrivate::DescribedType(), true, false, false, false},
                 {BelowPrivate::DescribedType(), true, false, true, false},
                 {WithOverload::DescribedType(), false, true, false, false},
                 {BelowUndescribed::DescribedType(), false, false, false, true},
                 {WithProtected::DescribedType(), true, false, false, false},
                 {BelowProtected::DescribedType(), true, false, false, false}};
    for (const auto& [type, frame, lateFrame, physicsStep, sceneStart] : cases) {
        // Puts the type's name into the message of a failed check, as the loop runs through all of
        // them.
        SCOPED_TRACE(type.name);
        EXPECT_EQ(type.hooks.frame, frame);
        EXPECT_EQ(type.hooks.lateFrame, lateFrame);
        EXPECT_EQ(type.hooks.physicsStep, physicsStep);
        EXPECT_EQ(type.hooks.sceneStart, sceneStart);
    }
}
