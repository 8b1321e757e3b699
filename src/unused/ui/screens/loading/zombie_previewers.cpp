/*
 * Builds and turns the single model that each previewer holds. Setup comes first: it stores the
 * entry and the stage point and leaves the previewer hidden. ShowModel then calls the subclass's
 * MakeModel if there is no model yet, and keeps the name it returns for later showings. Enemies
 * are copies of their drawn parts with gear hung on their bones, while the beacon is spawned by
 * BeaconManager.
 */
#include "unused/ui/screens/loading/zombie_previewers.h"

#include "battle/level/beacon_manager.h"
#include "config/tables/enemies/config_zombie.h"
#include "engine/physics/collider.h"
#include "engine/render/drawable.h"
#include "engine/scene/tree_tools.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/time_scale_manager.h"
#include "ui/screens/loading/load_in_battle.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/zombie_helper.h"

namespace Orvale {

using engine::SceneObject;

DESCRIBE(IPreviewer)
DESCRIBE(ZombiePreviewer)
DESCRIBE(BeaconPreviewer)

namespace {

// What a template shows, without its behaviour.
engine::Ref<SceneObject> LookOf(const engine::Template& original, SceneObject& parent) {
    const auto bare = engine::BareCopy(original.Content(), [](const engine::Component& part) {
        return part.IsA(engine::Drawable::DescribedType());
    });
    // The clone has to be made before the bare copy is destroyed together with its parent.
    const auto look = SceneObject::Clone(*bare, &parent);
    bare->Parent()->DestroyNow();
    return look;
}

}  // namespace

void IPreviewer::Setup(const PreviewZBInfo& entry, SceneObject& parent, SceneObject& stagePoint) {
    info = entry;
    posShow = stagePoint;
    Object().SetParent(&parent);
    Object().SetLocalPosition({});
    HideModel();
}

void IPreviewer::ShowModel(engine::Label& name) {
    TimeScaleManager::ResumeTimeScale();
    Object().SetActive(true);
    // A MakeModel that sets no model is tried again at the next showing.
    if (!model) nameZB = MakeModel();
    name.SetText(nameZB);
    // An enemy goes back to 180 at each showing, but a beacon keeps the angle it was last turned
    // to.
    if (!info.IsBeacon()) curRot.y = 180;
    Rotate({});
}

void IPreviewer::Rotate(engine::Vec2 drag) {
    // Only the sideways part counts: a drag.x of 20 takes an enemy from 180 to 160.
    curRot.y -= drag.x;
    if (model) model->SetLocalAngles(curRot);
}

SceneObject* IPreviewer::FindPart(const std::string& name) const {
    return model ? ZombieBone::Find(*model, name).Get() : nullptr;
}

std::string ZombiePreviewer::MakeModel() {
    const ZombieRecord* zombie = DSystem::instance()->GetConfigZombie()->GetZombieRecord(info.idZB);
    const engine::TemplateRef look = zombie ? LoadInBattle::PortraitOf(*zombie) : nullptr;
    if (!look) return {};
    model = LookOf(*look, Object());
    model->SetPosition(posShow->Position());
    // Dress looks for bones in model, so it can only run once model is set.
    Dress(info.idHat, "Hat", "Bip001 Head");
    Dress(info.idShield, "Shield", "Bip001 R Hand");
    Dress(info.idEnergyShield, "EnergyShield", "Bip001 Spine");
    return engine::ToUpper(zombie->name);
}

// Notes find the gear by `name`.
void ZombiePreviewer::Dress(int gearId, const char* name, std::string_view bone) {
    // Without an id, a path or the bone, the enemy simply goes without that piece.
    if (gearId == 0) return;
    const auto [path, type] = ZombieHelper::GetEquipmentSourcePath(gearId);
    const engine::TemplateRef gear = path.empty() ? nullptr : engine::Template::Named(path);
    if (const auto carrier = ZombieBone::Find(*model, bone); gear && carrier)
        LookOf(*gear, *carrier)->SetName(name);
}

std::string BeaconPreviewer::MakeModel() {
    model = BeaconManager::instance()->SpawnSimpleBeacon(&Object(), posShow->Position());
    model->SetActive(true);
    model->SetLayerOfAll(Object().Layer());
    // The spawned beacon keeps its behaviour, unlike LookOf copies, so its colliders are switched
    // off for the stage.
    for (const auto& collider : model->GetAllBelow<engine::Collider>(true)) collider->SetEnabled(false);
    return "Pylon";
}

}  // namespace Orvale
