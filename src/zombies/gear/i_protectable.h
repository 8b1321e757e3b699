#pragma once

namespace Orvale {

class ZombieStateManager;

// Who wears a `Protector`: a beacon, or a kind of enemy with armour.
class IProtectable {
public:
    virtual ZombieStateManager* GetStateManager() const = 0;  // staggers when the armour breaks; may be absent

protected:
    ~IProtectable() = default;
};

}  // namespace Orvale
