#pragma once

#include <map>
#include <set>
#include <string>
#include <vector>

#include "core/singleton.h"
#include "engine/render/material.h"
#include "engine/scene/scene_object.h"
#include "terms/model_lod.h"
#include "terms/zombie_model.h"

namespace Orvale {

class ZombieBase;
enum class ModelStatus : int;
enum class Zombie5Part : int;

// The models of classic enemies, who have one for each set of lost limbs, and how bodies dissolve.
class ZombieModelData : public Singleton<ZombieModelData> {
public:
    ~ZombieModelData();

    void Init() { availableLODs.clear(); }
    void InitMaterial() { _materialDissolve(); }
    // The levels of detail that suit the device, if the built-in assets have this kind in each; else the
    // highest alone.
    static std::vector<ModelLOD> CheckAvailableLODs(ZombieModel zombieModel);
    void InitZombieModel(ZombieModel model);
    bool SupportLOD(ZombieModel model, ModelLOD lod) const;
    static std::string GetMeshName(ZombieModel model, ModelLOD lod, ModelStatus status, int randomMeshIndex);
    // Shows the enemy's child of that name in place of the last one.
    void ActivateModel(ZombieModel model, ModelStatus status, ZombieBase& zombie) const;
    // Copies the children of the model that stand for this state.
    void LoadModel(ZombieModel model, ModelStatus status, ZombieBase& zombie) const;
    const engine::Ref<engine::Material>& DissolveMat();
    const engine::Ref<engine::Material>& _materialDissolve();
    void ApplyDissolveMaterial(engine::SceneObject& gameObject);
    static engine::Ref<engine::Picture> LoadTexture(std::string_view path) {
        return engine::Assets::Load<engine::Picture>(path);
    }

private:
    std::map<ZombieModel, std::vector<ModelLOD>> availableLODs;
    engine::Ref<engine::Material> matDissolve, _dissolveMat;
};

// Loose limbs, which three early kinds throw where bodies are not cut apart. They are selections of the
// enemy's own model.
class ZombiePartModelData : public Singleton<ZombiePartModelData> {
public:
    ~ZombiePartModelData();

    void Init() {}
    void InitHomeless() { modelData.insert(ZombieModel::Homeless); }
    void InitMachinist() { modelData.insert(ZombieModel::Machinist); }
    void InitPoliceman() { modelData.insert(ZombieModel::Police); }
    // The limb in the enemy's present pose, still without a rigid body. Absent for kinds other than these
    // three.
    engine::Ref<engine::SceneObject> LoadModel(ZombieModel model, Zombie5Part part, ZombieBase& zombie) const;

private:
    std::set<ZombieModel> modelData;
};

}  // namespace Orvale
