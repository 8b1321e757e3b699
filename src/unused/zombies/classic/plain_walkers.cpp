// The walker under other names. No mission brings them: the templates of their models are newer kinds.
#include "zombies/classic/zombie_walk.h"

namespace Orvale {

// Fixes the model as a template argument, so a kind that needs nothing else differs from its
// siblings only in what ZOMBIE_TYPE returns.
template <ZombieModel kModel>
class PlainWalker : public ZombieWalk {
public:
    ZombieModel ZOMBIE_TYPE() const override { return kModel; }
};

class ZombieBeggar final : public PlainWalker<ZombieModel::Beggar> {
    // Names ZombieWalk as the base, passing over PlainWalker, which has no description of its own.
    // The kinds below do the same.
    DESCRIBED(ZombieWalk)
};
DESCRIBE(ZombieBeggar)

class ZombieFemale final : public PlainWalker<ZombieModel::NormalFemale> {
    DESCRIBED(ZombieWalk)
};
DESCRIBE(ZombieFemale)

class ZombieNormal final : public PlainWalker<ZombieModel::NormalMale> {
    DESCRIBED(ZombieWalk)
};
DESCRIBE(ZombieNormal)

class ZombieWorker final : public PlainWalker<ZombieModel::Worker> {
    DESCRIBED(ZombieWalk)
};
DESCRIBE(ZombieWorker)

class ZombiePoliceman final : public PlainWalker<ZombieModel::Police> {
    DESCRIBED(ZombieWalk)
    float AGENT_RADIUS() const override { return 0.5f; }
    int AGENT_PRIORITY() const override { return 30; }
};
DESCRIBE(ZombiePoliceman)

class ZombieHazmat final : public PlainWalker<ZombieModel::Hazmat> {
    DESCRIBED(ZombieWalk)
    bool CanPushBack() override { return true; }
    // Decided by the part that was struck alone, as the position is ignored.
    bool IsImmuneSpot(const ZombiePartDetectOnHit& part, Vec3) override { return part.IsProtected(); }
    // Sends every hit on to BeHitWithAllEffects, in place of the handling that the walker would
    // otherwise inherit.
    void BeHit(PartHit hit) override { BeHitWithAllEffects(hit); }
};
DESCRIBE(ZombieHazmat)

}  // namespace Orvale
