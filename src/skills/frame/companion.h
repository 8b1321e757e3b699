#pragma once

#include "skills/frame/skill_item.h"

namespace engine {
class Animator;
}

namespace Orvale {

// Somebody who comes, goes for one enemy after another, strikes each, and leaves. Several share what they
// have claimed. Its animator has the states Idle, Run or Leap, Strike and Leave. Strike's clip calls
// `OnStrike` at the moment of the blow; without an animator a blow lands at once.
class Companion : public SkillItem {
    DESCRIBED(SkillItem)
public:
    void Init(const ZombieHandle& first = {}) { enemy = first; }

protected:
    virtual void Strike(ZombieBase& enemy) = 0;
    virtual void StrikeNobody() {}                                    // its enemy has died meanwhile
    virtual Targets::Zombies Seen() const { return Targets::All(); }  // whom it may go for
    virtual ZombieHandle Choose() { return launch->claims.Next(Seen(), Position()); }
    virtual const char* NextBlow() const { return "Strike"; }  // the state that it plays
    virtual engine::Routine<> Leave();                         // after its last blow

    engine::Routine<> Live() override;
    void Animate(const char* state);
    engine::Routine<> Swing(const char* state);  // up to the moment of the blow
    void OnStrike() { isStriking = false; }

    ZombieHandle enemy;
    int struck = 0;

    // Of its template
    float speed = 6, reach = 1.2f;  // metres a second, and from whom it strikes
    int strikes = 5;
    float rest = 0.4f;   // seconds after each
    float lives = 0;     // seconds, after which it leaves; 0: as long as it has strikes
    float leap = 0;      // it leaps, so high for each metre; 0: it runs
    bool stays = false;  // with an enemy until he is dead

private:
    engine::Routine<> Approach();
    void WaitOnGround();

    bool isStriking = false;
    std::string pose;
};

}  // namespace Orvale
