#pragma once

#include <array>
#include <optional>
#include <set>
#include <vector>

#include "engine/scene/template.h"
#include "skills/pickups/gun_pickup.h"

namespace Orvale {

class GunController;

// Where and when the crystals and fruits of a gun's skin appear: three of each at a time.
class GunPickups : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Vec3 = engine::Vec3;

    static void TakeUpGun(GunController& gun);  // with the values of its skin

    std::optional<Vec3> CrystalPlace(int slot);  // before the player: left, in the middle, right
    std::optional<Vec3> FruitPlace(int slot);    // at the boss, else at an enemy who had none yet
    static int Draw(const std::vector<float>& weights);
    std::vector<engine::Ref<GunPickup>> Crystals() const;  // that are out

private:
    struct Slot {
        float timer = 0;
        engine::Ref<GunPickup> item;  // absent while it waits
    };
    struct Kind {
        bool isOn = false;
        std::array<Slot, 3> slots;
        engine::TemplateRef original;
        std::optional<Vec3> (GunPickups::*findPlace)(int slot);
        float rest = 0, lasts = 0;
        const std::vector<float>* weights = nullptr;
    };

    void OnFrame() override;
    void Step(Kind& kind);
    void Spawn(Kind& kind, int slot);
    GunController& Gun() const;
    std::optional<Vec3> BeforePlayer() const;

    Kind crystals{.findPlace = &GunPickups::CrystalPlace}, fruits{.findPlace = &GunPickups::FruitPlace};
    std::set<int> fruitZbId;
    bool hasBegun = false;
};

}  // namespace Orvale
