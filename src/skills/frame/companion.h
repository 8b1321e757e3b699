#pragma once

#include "skills/frame/skill_item.h"

namespace Orvale {

// A creature that attacks one enemy after another and then leaves. If a skill sends out several companions,
// each attacks another enemy, because the launch remembers who is taken (see Claims).
//
// Its animator needs the states Idle, Run or Leap, Strike and Leave. The clip of Strike calls `OnStrike` at
// the moment of the blow. Without an animator, a blow strikes at once.
class Companion : public SkillItem {
    DESCRIBED(SkillItem)
public:
    // `first` is the enemy whom the companion attacks first. Without a value, Choose finds him.
    void Init(const ZombieHandle& first = {}) { enemy = first; }

protected:
    virtual void Strike(ZombieBase& enemy) = 0;  // called at the moment of each blow
    virtual void StrikeNobody() {}               // called instead of Strike if the enemy died before the blow
    virtual Targets::Zombies Seen() const { return Targets::All(); }  // the enemies among whom Choose chooses
    virtual ZombieHandle Choose() { return launch->claims.NextOrRandom(Seen(), Position()); }
    virtual const char* NextBlow() const { return "Strike"; }  // the animator's state for the next blow
    virtual engine::Routine<> AfterLastBlow();

    engine::Routine<> Live() override;
    void Animate(const char* state);             // plays a state of the animator, if there is one
    engine::Routine<> Swing(const char* state);  // plays the state, and ends at the moment of the blow
    void OnStrike() { isStriking = false; }

    ZombieHandle enemy;  // the enemy whom the companion attacks now
    int struck = 0;      // the number of blows so far

    // ---- Set in the template
    float speed = 6;     // metres a second
    float reach = 1.2f;  // metres from an enemy at which the companion strikes
    int strikes = 5;     // the number of blows after which the companion leaves
    float rest = 0.4f;   // seconds after each blow
    float lives = 0;     // seconds after which the companion leaves; 0 sets no time
    float leap = 0;  // the height of a leap, for each metre of its length; 0 lets the companion run instead
    bool stays = false;  // whether the companion attacks the same enemy until he is dead

private:
    engine::Routine<> Approach();
    void WaitOnGround();

    bool isStriking = false;  // from the start of a blow's clip to its OnStrike
    std::string pose;         // the animator's state that was begun last
};

}  // namespace Orvale
