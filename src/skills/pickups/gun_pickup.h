#pragma once

#include <functional>
#include <memory>

#include "battle/hittable_object.h"

namespace Orvale {

class PlayerController;
struct SkillLaunch;
enum class DamageType : int;

// The colours of crystals. crystals.h says what each of them does.
DESCRIBED_ENUM(CrystalSkillType, int, Red = 0, Orange = 1, Yellow = 2, Green = 3, Blue = 4, Violet = 5,
               Rainbow = 6)
// Grapes frighten enemies, watermelons burn them, coconuts freeze them, and pineapples stun them.
DESCRIBED_ENUM(FruitSkillType, int, Grape_Fear_Red = 0, Watermelon_Orange = 1, Coconu_Blue = 2,
               PipeApple_Violet = 3)

// A thing that lies in the battle for a while and helps the player when he shoots it: a crystal or a fruit.
// GunPickups puts them there.
class GunPickup : public HittableObject {
    DESCRIBED(HittableObject)
public:
    struct Offer {
        engine::Ref<PlayerController> player;
        double damage = 0;             // the gun's damage
        int type = 0;                  // a CrystalSkillType or FruitSkillType
        float lasts = 0;               // seconds until Expire, if nobody shoots the pickup before
        std::function<void()> onGone;  // called once when the pickup vanishes, for any reason
    };
    void Init(const Offer& offer);

protected:
    explicit GunPickup(DamageType kind) : kind(kind) {}
    virtual void Appear(int type) = 0;  // shows the pickup; `type` is that of the Offer
    virtual void Expire() = 0;          // called when nobody has shot the pickup in time
    void ShowBadge() const;             // shows the skill's name on the HUD
    void Despawn();                     // gives the pickup back to its pool
    bool IsOut() const { return isOut; }

    std::shared_ptr<SkillLaunch> launch;

private:
    void OnFrame() override;

    DamageType kind;
    std::function<void()> onGone;
    float until = 0;     // the game time at which Expire is called
    bool isOut = false;  // whether the pickup is in the battle
};

}  // namespace Orvale
