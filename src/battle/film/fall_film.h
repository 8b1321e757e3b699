#pragma once

#include "engine/scene/component.h"

namespace Orvale {

class ZombieBase;
struct ZombieRecord;

// The end of a battle is a film: the view flies to whom the player has beaten, a boss or else the last, and
// stays with him until the result, which shows him too. He lies there for as long. On the player's camera.
class FallFilm final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static engine::Ref<FallFilm> Current();  // absent without a battle
    static bool IsRunning();

    void Note(ZombieBase& dead);  // everybody who dies; a boss stays noted for the rest of the wave
    void ForgetBoss();
    const ZombieRecord* Fallen() const;  // none for a raid's boss and the armoured car

    // The film begins soon, once nobody is left whom the player must shoot. When the win comes by itself, it
    // goes on whoever enters then.
    void BossFalls(ZombieBase& boss, bool isWinComing);
    bool HasLastBossFallen() const { return bossFilmIn < engine::kInfinity; }  // which wins the battle soon
    void Begin(float flight = 0.6f);  // seconds; 0 for being there at once
    void End();
    void KeepBody(ZombieBase& body);  // it is about to go: a likeness stays

private:
    void OnFrame() override;
    void OnDestroy() override { RemoveLikeness(); }
    void RemoveLikeness();
    void Stop(float flight);
    bool IsBossFilmDue() const;
    bool IsSeen() const;
    engine::Vec3 BodyPlace() const;
    void Follow();
    int HiddenFrom(engine::Vec3 seat, float thickness) const;
    bool ChooseSide(int fewest);  // with less hidden than that; false: nothing of him would be seen

    const ZombieRecord* kind = nullptr;
    engine::Ref<ZombieBase> body;
    engine::Ref<engine::SceneObject> likeness;
    bool isBoss = false, isWinComing = false, isShown = false, isFallTold = false;
    float died = 0;                        // when
    float bossFilmIn = engine::kInfinity;  // seconds
    engine::Vec3 place;                    // of the body
    engine::Vec3 aside;                    // from there to the eye
};

}  // namespace Orvale
