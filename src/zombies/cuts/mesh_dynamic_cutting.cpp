#include "zombies/cuts/mesh_dynamic_cutting.h"

#include <map>
#include <tuple>

#include "core/is_one_of.h"
#include "engine/core/per_run.h"
#include "engine/scene/scene_object.h"
#include "engine/text/format.h"
#include "terms/model_status.h"
#include "terms/zombie_model.h"
#include "zombies/cuts/mesh_cutting.h"

namespace Orvale {

using engine::Model, engine::Ref;

DESCRIBE(MeshDynamicCutting, s, MatCharator, OrigenalName)

namespace {

// What the body lacks in each ModelStatus: H head, B trunk, R right arm, L left arm, r right leg, l left leg,
// w belly. Bodies with a star are made before the battle. The last status, Only_Body, in fact keeps only the
// head.
constexpr std::string_view kLacks[] = {
    "*",  "r*", "l*",  "rl*", "R*",  "Rr",  "Rl", "Rrl", "Lr",  "Ll",  "Lrl", "L*",    "RLr",  "RLl",    "H*",
    "Hr", "Hl", "Hrl", "HR",  "HRr", "HRl", "HL", "HLr", "HLl", "HRL", "RL*", "HBRL*", "rlw*", "BRLrlw*"};

bool Keeps(const charactorPart& kept, std::string_view region, bool hasBelly) {
    const std::string_view stem = region.substr(0, region.size() - 1);  // "Hand" of "HandL"
    const bool isLeft = region.ends_with('L');
    if (IsOneOf<std::string_view>(region, {"Head", "Crown", "Jaw"})) return kept.Head;
    if (IsOneOf<std::string_view>(stem, {"UpperArm", "Elbow", "Cuff", "Forearm", "Hand"}))
        return isLeft ? kept.LeftHand : kept.RightHand;
    if (IsOneOf<std::string_view>(stem, {"Thigh", "Knee", "Calf", "Shin", "Foot"}))
        return isLeft ? kept.LeftFoot : kept.RightFoot;
    return hasBelly && IsOneOf<std::string_view>(region, {"Pelvis", "Waist", "HipL", "HipR"}) ? kept.Belly
                                                                                              : kept.Body;
}

// By the id of the whole model and the regions that are kept. Enemies with the same model are drawn together,
// which is faster, so each selection is made only once.
engine::PerRun<std::map<std::pair<std::uint64_t, std::vector<bool>>, Ref<Model>>> statusModels;

Ref<Model> SelectionOf(const Ref<Model>& model, const std::vector<bool>& regions) {
    const bool isWhole = !IsOneOf(false, regions);
    if (isWhole) return model;
    Ref<Model>& selection = (*statusModels)[{model.Id(), regions}];
    if (!selection) selection = model->With(MeshCutting::SelectRegions(model->InRegions(), regions));
    return selection;
}

}  // namespace

charactorPart ZombieMeshPartConfig::MechanicMeshPart(ModelStatus status) {
    const std::string_view lacks = kLacks[engine::Index(status)];
    const auto has = [lacks](char part) { return lacks.find(part) == lacks.npos; };
    const bool isMadeBefore = lacks.find('*') != lacks.npos;
    return {has('H'), has('B'), has('R'), has('L'), has('r'), has('l'), has('w'), isMadeBefore};
}

std::vector<bool> MeshDynamicCutting::initThisPart(const Model& model, const charactorPart& kept,
                                                   bool hasBelly) {
    std::vector<bool> regions;
    for (const std::string& region : model.Regions()) regions.push_back(Keeps(kept, region, hasBelly));
    return regions;
}

void MeshDynamicCutting::GenerateMeshes(bool hasBelly) {
    for (int status = 0; status < engine::Index(ModelStatus::End); ++status)
        if (ZombieMeshPartConfig::MechanicMeshPart(ModelStatus{status}).cache)
            GenerateMissingMesh(ModelStatus{status}, hasBelly);
    Object().SetName(Name() + kUnused);
}

Ref<engine::SceneObject> MeshDynamicCutting::GenerateMissingMesh(ModelStatus index, bool hasBelly) {
    if (!s) s = Get<engine::Solids>();
    if (OrigenalName.empty()) OrigenalName = Name();
    std::string name = OrigenalName;
    if (const auto digits = name.find("0000"); digits != name.npos)
        name.replace(digits, 4, engine::Format("{0:D4}", engine::Index(index)));

    const auto body = engine::SceneObject::Create(name, Object().Parent());
    body->SetActive(false);
    body->SetLayer(Object().Layer());
    const auto solids = body->Add<engine::Solids>();
    solids->SetModel(SelectionOf(
        s->Shown(), initThisPart(*s->Shown(), ZombieMeshPartConfig::MechanicMeshPart(index), hasBelly)));
    solids->SetMaterial(MatCharator ? MatCharator : s->SharedMaterial());
    solids->SetSkeleton(Object().Parent());
    s->Object().SetActive(false);
    return body;
}

}  // namespace Orvale
