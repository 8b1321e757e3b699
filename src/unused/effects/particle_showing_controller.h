#pragma once

#include <map>
#include <vector>

#include "engine/scene/component.h"

namespace Orvale {

// Marks a particle effect on a screen.
class ParticleEffectItem final : public engine::Component {
    DESCRIBED(engine::Component)
};

// Files the effects of screens by how many popups were open when they came, and switches those of one depth
// together. Requests are carried out at the end of a frame; of several of a kind the last one counts.
class ParticleShowingController final : public engine::Component {
    DESCRIBED(engine::Component)
public:
    static const engine::Ref<ParticleShowingController>& Instance();

    void AddEffect(const engine::Ref<ParticleEffectItem>& item);
    void RemoveEffect(int key);
    void EnableEffects(int key);
    void DisableEfffect(int key);  // a frame later than the others

private:
    static constexpr int kNone = -1;

    void OnSceneStart() override { Object().Root().Persist(); }
    engine::Routine<> File();
    engine::Routine<> Forget();
    engine::Routine<> Switch(bool on);

    std::map<int, std::vector<engine::Ref<ParticleEffectItem>>> items;
    std::vector<engine::Ref<ParticleEffectItem>> listtemp;  // not filed yet
    int removekey = kNone, enablekey = kNone, disablekey = kNone;
};

}  // namespace Orvale
