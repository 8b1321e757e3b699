#pragma once

#include <functional>
#include <memory>

#include "battle/hittable_object.h"

namespace Orvale {

class PlayerController;
struct SkillLaunch;
enum class DamageType : int;

DESCRIBED_ENUM(CrystalSkillType, int, Red = 0, Orange = 1, Yellow = 2, Green = 3, Blue = 4, Violet = 5,
               Rainbow = 6)
DESCRIBED_ENUM(FruitSkillType, int, Grape_Fear_Red = 0, Watermelon_Orange = 1, Coconu_Blue = 2,
               PipeApple_Violet = 3)

// What lies in the battle for a while and helps the player when he shoots it. It goes with the battle.
class GunPickup : public HittableObject {
    DESCRIBED(HittableObject)
public:
    struct Offer {
        engine::Ref<PlayerController> player;
        double damage = 0;             // of the gun
        int type = 0;                  // a CrystalSkillType or FruitSkillType
        float lasts = 0;               // seconds, unless it is shot
        std::function<void()> onGone;  // whatever has ended it
    };
    void Init(const Offer& offer);

protected:
    explicit GunPickup(DamageType kind) : kind(kind) {}
    virtual void Appear(int type) = 0;
    virtual void Expire() = 0;  // nobody has shot it in time
    void ShowBadge() const;
    void Despawn();
    bool IsOut() const { return isOut; }

    std::shared_ptr<SkillLaunch> launch;

private:
    void OnFrame() override;

    DamageType kind;
    std::function<void()> onGone;
    float until = 0;
    bool isOut = false;
};

}  // namespace Orvale
