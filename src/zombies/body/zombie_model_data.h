#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/singleton.h"
#include "engine/render/material.h"
#include "engine/scene/scene_object.h"
#include "terms/model_status.h"
#include "terms/zombie_model.h"

namespace Orvale {

class ZombieBase;

// The models of classic enemies, who have one for each set of lost limbs, and how bodies dissolve.
class ZombieModelData : public Singleton<ZombieModelData> {
public:
    ~ZombieModelData();

    static bool Dissolves(ZombieModel model);  // the others burst, and are gone at once

    void Init() { availableLODs.clear(); }
    void InitMaterial() { DissolveMat(); }
    void InitZombieModel(ZombieModel model);
    bool SupportLOD(ZombieModel model, ModelLOD lod) const;
    static std::string GetMeshName(ZombieModel model, ModelLOD lod, ModelStatus status, int randomMeshIndex);
    // Shows the enemy's child of that name in place of the last one.
    void ActivateModel(ZombieModel model, ModelStatus status, ZombieBase& zombie) const;
    const engine::Ref<engine::Material>& DissolveMat();

private:
    std::map<ZombieModel, std::vector<ModelLOD>> availableLODs;
    engine::Ref<engine::Material> _dissolveMat;
};

// The limbs of classic enemies as loose pieces. No enemy has any yet.
class ZombiePartModelData : public Singleton<ZombiePartModelData> {
public:
    void Init() {}
    void InitHomeless() {}
    void InitMachinist() {}
    engine::Ref<engine::SceneObject> LoadModel(ZombieModel, Zombie5Part, ZombieBase&) const { return {}; }
};

}  // namespace Orvale
