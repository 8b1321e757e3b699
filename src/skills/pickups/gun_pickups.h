#pragma once

#include <array>
#include <optional>
#include <set>
#include <vector>

#include "engine/scene/template.h"
#include "skills/pickups/gun_pickup.h"

namespace Orvale {

class GunController;

// Some skins of guns let crystals or fruits appear in the battle, which help the player when he shoots them
// (gun_pickup.h). This component of such a gun decides when and where they appear. There are up to three of
// each kind at a time.
class GunPickups : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Vec3 = engine::Vec3;

    // Call this when the player takes up a gun. If its skin has crystals or fruits, the gun gets this
    // component.
    static void TakeUpGun(GunController& gun);

    // `slot` is 0, 1 or 2. The crystal of slot 0 is to the left in front of the player, that of slot 1 in the
    // middle, and that of slot 2 to the right. For fruits, the slot makes no difference.
    // A fruit may find no place, and then there is no value.
    std::optional<Vec3> CrystalPlace(int slot);
    std::optional<Vec3> FruitPlace(int slot);
    static int Draw(const std::vector<float>& weights);  // a random index; a larger weight makes it likelier
    std::vector<engine::Ref<GunPickup>> Crystals() const;  // the crystals that can be shot now

private:
    static constexpr int kSlots = 3;  // how many pickups of a kind there can be at a time
    struct Slot {
        float timer = 0;              // seconds until the next pickup appears
        engine::Ref<GunPickup> item;  // absent while the slot waits
    };
    // Everything about the crystals, or about the fruits
    struct Kind {
        bool isOn = false;  // whether the skin has this kind
        std::array<Slot, kSlots> slots;
        engine::TemplateRef original;  // the template of a pickup
        std::optional<Vec3> (GunPickups::*findPlace)(int slot);
        float rest = 0;                               // seconds from the end of a pickup to the next one
        float lasts = 0;                              // seconds that a pickup stays
        const std::vector<float>* weights = nullptr;  // how likely each colour or kind of fruit is
    };

    void OnFrame() override;
    void Step(Kind& kind);             // counts the waiting times down, and spawns what is due
    void Spawn(Kind& kind, int slot);  // tries again a second later if there is no place
    GunController& Gun() const;
    std::optional<Vec3> BeforePlayer() const;  // ground some metres in front of the player

    Kind crystals{.findPlace = &GunPickups::CrystalPlace}, fruits{.findPlace = &GunPickups::FruitPlace};
    std::set<int> fruitZbId;  // the ids of enemies who had a fruit since the last one vanished
    bool hasBegun = false;    // whether the player can shoot, so that pickups may appear
};

}  // namespace Orvale
