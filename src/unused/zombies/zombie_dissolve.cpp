#include "unused/zombies/zombie_dissolve.h"

#include "engine/core/time.h"
#include "engine/render/solids.h"
#include "game/d_system.h"
#include "zombies/body/zombie_model_data.h"
#include "zombies/zombie_base.h"

namespace Orvale {

DESCRIBE(ZombieDissolve, zombieRoot, m_fDestruktionSpeed, Dissolve)

void ZombieDissolve::Dissolve() {
    m_Mat.clear();
    auto meshes = zombieRoot->Object().GetAllBelow<engine::Solids>();
    meshes.resize(std::min(meshes.size(), DSystem::supportedLODs->size()));
    for (const auto& mesh : meshes) {
        mesh->SetMaterial(ZombieModelData::instance()->DissolveMat());
        mesh->OwnMaterial();
        m_Mat.push_back(mesh->SharedMaterial());
    }
    isNeedUpdate = true;
}

void ZombieDissolve::OnFrame() {
    constexpr float kGone = 0.7f;
    if (!isNeedUpdate) return;
    m_fTime += engine::Time::Delta() * m_fDestruktionSpeed;
    if (m_fTime > kGone) {
        m_fTime = 0;
        isNeedUpdate = false;
        return zombieRoot->Despawn(false);
    }
    for (const auto& material : m_Mat) material->Set("_DissolveThreshold", m_fTime);
}

}  // namespace Orvale
