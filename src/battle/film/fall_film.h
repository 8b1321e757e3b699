#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;
struct ZombieRecord;

// The film at the end of a battle. The player's view flies to the enemy whose fall has won the battle: the
// boss, or else the enemy who died last. It stays there until the result screen, and so does the body. This
// is a component of the player's camera.
class FallFilm final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<FallFilm> Current();  // absent without a battle
    static bool IsRunning();

    // Called for each enemy who dies. The film will show the last one. If a boss has died, the film will show
    // him, even if others die after him in the same wave.
    void Note(ZombieBase& dead);
    void ForgetBoss();                   // called when a new wave begins: an earlier boss gets no film
    const ZombieRecord* Fallen() const;  // nullptr in raids and hijacks, where nobody falls

    // The film of a boss begins shortly after his fall, as soon as the player has no more enemies to shoot.
    // With `isWinComing` the boss's death alone wins, so the film goes on even if other enemies enter.
    void BossFalls(ZombieBase& boss, bool isWinComing);
    // Whether a boss has fallen in the last wave, so that the battle is won soon.
    bool HasLastBossFallen() const { return bossFilmIn < engine::kInfinity; }
    void Begin(float flight = 0.6f);  // `flight` is in seconds; with 0 the view is there at once
    void End();  // called when the result screen opens: the player's view is back at once, and the body goes
    void KeepBody(ZombieBase& body);  // called before a body is removed: a copy of it stays for the film

private:
    void OnFrame() override;
    void OnDestroy() override { RemoveLikeness(); }
    void RemoveLikeness();
    void Stop(float flight);  // flies back to the player in `flight` seconds; the body stays
    bool IsBossFilmDue() const;
    bool IsSeen() const;  // whether there is a body to show
    engine::Vec3 BodyPlace() const;
    void Follow();
    // How many things speak against looking from `place + seat`: 0 to 6. With 4 or more, the seat isn't good
    // enough.
    int HiddenFrom(engine::Vec3 seat, float thickness) const;
    // Looks for a side from which HiddenFrom counts less than `fewest`, and keeps the best one in `toEye`.
    // False if no side is good enough.
    bool ChooseSide(int fewest);

    // The enemy whom the film will show.
    const ZombieRecord* kind = nullptr;
    engine::Ref<ZombieBase> body;
    engine::Ref<engine::SceneObject> likeness;  // the copy of a body that has been removed
    bool isBoss = false;                        // whether this enemy is a boss who has fallen
    bool isWinComing = false;                   // the argument of BossFalls
    bool isShown = false;                       // whether the film runs
    bool isFallTold = false;                    // whether LastFallEvent has been sent
    float died = 0;                             // the game time of the enemy's death
    // Seconds until the film of a boss may begin; infinite while no boss has fallen.
    float bossFilmIn = engine::kInfinity;
    engine::Vec3 place;  // where the body lies, as the film sees it
    engine::Vec3 toEye;  // from `place` to the point from which the film looks
};

}  // namespace Orvale
