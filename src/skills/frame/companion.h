#pragma once

#include "skills/frame/skill_item.h"

namespace engine {
class Animator;
}

namespace Orvale {

// Somebody who comes, goes for one enemy after another, strikes each, and leaves. Several share what they
// have claimed. The event `OnStrike` of its animator's clip is the moment of a blow; without an animator a
// blow lands at once.
class Companion : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const HeldZombie& first = {}) { enemy = first; }

protected:
    virtual void Strike(ZombieBase& enemy) = 0;
    virtual Targets::Zombies Seen() const { return Targets::All(); }  // whom it may go for
    virtual engine::Routine<> Leave();                                // after its last blow

    engine::Routine<> Live() override;
    void Animate(const std::string& trigger) const;
    void OnStrike() { isStriking = false; }

    HeldZombie enemy;
    int struck = 0;

    // Of its template
    float speed = 6, reach = 1.2f;  // metres a second, and from whom it strikes
    int strikes = 5;
    float rest = 0.4f;  // seconds after each

private:
    engine::Routine<> Approach();

    bool isStriking = false;
};

}  // namespace Orvale
