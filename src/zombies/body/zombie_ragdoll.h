#pragma once

#include <memory>
#include "zombies/body/ragdoll_effect.h"

namespace Orvale {

class ZombieBase;

// A ragdoll that is put on a classic enemy's bones when it falls. None can be made yet; the newer kinds have
// theirs in their templates.
class ZombieRagdoll {
public:
    static std::shared_ptr<ZombieRagdoll> Create(ZombieBase&, RagdollBoneType) { return nullptr; }

    virtual ~ZombieRagdoll() = default;
    virtual void ApplyRagdollEffect(const RagdollEffect& effect) = 0;
    virtual void BalanceGraviy(float share) = 0;  // for one physics step only so much of gravity pulls
    virtual void FreezeRagdoll() = 0;
    virtual void RemoveForce() = 0;
    virtual void Cleanup() = 0;
};

}  // namespace Orvale
