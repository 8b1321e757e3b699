#pragma once

namespace Orvale {

class ZombieStateManager;

// Somebody or something whom a `Protector` protects: a beacon, or an enemy with armour.
class IProtectable {
public:
    // The state manager that lets the enemy stagger when his armour breaks. Null if there is none.
    virtual ZombieStateManager* GetStateManager() const = 0;

protected:
    ~IProtectable() = default;
};

}  // namespace Orvale
