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

// The meshes of classic enemies, and the materials with which bodies dissolve. The model of a classic enemy
// contains a mesh for each set of limbs that he can lose (ModelStatus), and for each level of detail.
class ZombieModelData : public Singleton<ZombieModelData> {
public:
    ~ZombieModelData();

    void Init() { availableLODs.clear(); }        // takes back all calls of InitZombieModel
    void InitMaterial() { _materialDissolve(); }  // loads the older material in advance
    // The levels of detail that suit the device, if `assets` has meshes of this kind for each of them. If
    // not, only the highest level.
    static std::vector<ModelLOD> CheckAvailableLODs(ZombieModel zombieModel);
    // Must be called once for each kind. Before that, SupportLOD gives false, and the enemy's model never
    // changes.
    void InitZombieModel(ZombieModel model);
    bool SupportLOD(ZombieModel model, ModelLOD lod) const;
    // `randomMeshIndex` is the number of the variant, for kinds with several meshes for the same limbs.
    static std::string GetMeshName(ZombieModel model, ModelLOD lod, ModelStatus status, int randomMeshIndex);
    // Both functions show the enemy without the limbs that he has lost. ActivateModel uses the meshes in his
    // model, and makes a missing one. LoadModel shows copies of these meshes; nothing calls it at present.
    void ActivateModel(ZombieModel model, ModelStatus status, ZombieBase& zombie) const;
    void LoadModel(ZombieModel model, ModelStatus status, ZombieBase& zombie) const;
    const engine::Ref<engine::Material>& DissolveMat();  // the material with which dead enemies dissolve
    const engine::Ref<engine::Material>& _materialDissolve();  // an older material, for ApplyDissolveMaterial
    // Gives the older material to the first mesh that is found in the object.
    void ApplyDissolveMaterial(engine::SceneObject& gameObject);
    static engine::Ref<engine::Picture> LoadTexture(std::string_view path) {
        return engine::Assets::Load<engine::Picture>(path);
    }

private:
    std::map<ZombieModel, std::vector<ModelLOD>> availableLODs;
    engine::Ref<engine::Material> matDissolve, _dissolveMat;  // of _materialDissolve() and DissolveMat()
};

// Makes the loose limbs that three early kinds of enemies lose in battles where bodies are not cut apart.
// Such a limb is a piece of the enemy's own mesh.
class ZombiePartModelData : public Singleton<ZombiePartModelData> {
public:
    ~ZombiePartModelData();

    void Init() {}
    void InitHomeless() { modelData.insert(ZombieModel::Homeless); }
    void InitMachinist() { modelData.insert(ZombieModel::Machinist); }
    void InitPoliceman() { modelData.insert(ZombieModel::Police); }
    // The limb in the enemy's present pose, without a rigid body. Absent for kinds whose function Init… was
    // not called.
    engine::Ref<engine::SceneObject> LoadModel(ZombieModel model, Zombie5Part part, ZombieBase& zombie) const;

private:
    std::set<ZombieModel> modelData;  // the kinds that lose such limbs
};

}  // namespace Orvale
