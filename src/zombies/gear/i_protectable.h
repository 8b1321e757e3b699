#pragma once

namespace Orvale {

class ZombieStateManager;

// Who wears a `Protector`: a beacon, or a kind of enemy with armour.
class IProtectable {
public:
    // The one who lets him stagger when the armour breaks; may be absent.
    virtual ZombieStateManager* GetStateManager() const = 0;

protected:
    ~IProtectable() = default;
};

}  // namespace Orvale
