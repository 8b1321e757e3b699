#pragma once

#include <array>
#include <functional>
#include <optional>
#include <set>
#include <vector>

#include "battle/hittable_object.h"
#include "engine/scene/template.h"

namespace Orvale {

class GunController;
class PlayerController;

// What lies in the battle for a while and helps the player when he shoots it.
class GunPickup : public HittableObject {
    DESCRIBED(HittableObject)
public:
    struct Offer {
        engine::Ref<PlayerController> player;
        double damage = 0;  // of the gun
        int type = 0;       // a CrystalSkillType or FruitSkillType
        int slot = 0;
        float lasts = 0;
        std::function<void()> onGone;  // whatever has ended it
    };
    virtual void Init(const Offer& offer) = 0;
    virtual void Despawn() = 0;
};

DESCRIBED_ENUM(CrystalSkillType, int, Red = 0, Orange = 1, Yellow = 2, Green = 3, Blue = 4, Violet = 5,
               Rainbow = 6)
DESCRIBED_ENUM(FruitSkillType, int, Grape_Fear_Red = 0, Watermelon_Orange = 1, Coconu_Blue = 2,
               PipeApple_Violet = 3)

// Where and when the crystals and fruits of a gun's skin appear: three of each at a time.
class GunPickups : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Vec3 = engine::Vec3;

    static void TakeUpGun(GunController& gun);  // with the values of its skin

    std::optional<Vec3> CrystalPlace(int slot);  // before the player: left, in the middle, right
    std::optional<Vec3> FruitPlace(int slot);    // at the boss, else at an enemy who had none yet
    static int Draw(const std::vector<float>& weights);

private:
    struct Slot {
        float timer = 0;
        engine::Ref<GunPickup> item;  // absent while it waits
    };
    struct Kind {
        bool isOn = false;
        std::array<Slot, 3> slots;
        engine::TemplateRef original;
        std::optional<Vec3> (GunPickups::*place)(int slot);
        float rest = 0, lasts = 0;
        const std::vector<float>* weights = nullptr;
    };

    void OnFrame() override;
    void Step(Kind& kind);
    void Spawn(Kind& kind, int slot);
    GunController& Gun() const;
    std::optional<Vec3> BeforePlayer() const;

    Kind crystals{.place = &GunPickups::CrystalPlace}, fruits{.place = &GunPickups::FruitPlace};
    std::set<int> fruitZbId;
};

}  // namespace Orvale
