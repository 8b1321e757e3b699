#include "meta/encyclopedia/zombie_portrait.h"

#include "config/config_manager.h"
#include "config/tables/battles/config_battle.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/gear/config_equipment.h"
#include "engine/animation/animator.h"
#include "engine/animation/clip.h"
#include "engine/animation/controller.h"
#include "engine/render/solids.h"
#include "engine/scene/tree_tools.h"
#include "engine/ui/model_view.h"
#include "game/helpers/d_define.h"
#include "game/helpers/game_text.h"
#include "loading/bundle_util.h"
#include "loading/download_manager.h"
#include "ui/screens/loading/load_in_battle.h"
#include "zombies/body/zombie_bone.h"
#include "zombies/bosses/boss_string.h"
#include "zombies/bosses/ripper/many_eyed_ripper.h"
#include "zombies/gear/equipment_new.h"
#include "zombies/gear/zombie_equipment_new.h"
#include "zombies/zombie_normal_new.h"

namespace Orvale {

using engine::Ref, engine::SceneObject, engine::Solids;

namespace {

constexpr int kFirstNameText = 62000;

Ref<Equipment_New_Data> GearTemplates() {
    return BundleUtil::LoadObjectFromBundle<Equipment_New_Data>(std::string(DDefine::CDN_EQUIPMENT_NEW),
                                                                "Data");
}

Ref<engine::Clip> IdleOf(const SceneObject& enemy) {
    const auto animator = enemy.GetBelow<engine::Animator>(true);
    if (!animator || !animator->GetController()) return nullptr;
    for (const std::string& name : animator->GetController()->ClipNames())
        if (name.ends_with("Idle") || name.ends_with("Flap"))
            return animator->GetController()->FindClip(name);
    return nullptr;
}

// A battle switches those of a classic template off, until each enemy shows his own.
void ShowMeshes(SceneObject& figure) {
    for (const auto& solids : figure.GetAllBelow<Solids>(true))
        if (solids->Object().Parent() == &figure) solids->Object().SetActive(true);
}

void PutOnClothes(SceneObject& figure, const ZombieNormalNew& kind, int level) {
    const auto body = figure.GetBelow<Solids>();
    const auto index = static_cast<std::size_t>(std::max(level - 1, 0));
    if (!kind.ModelsByLevel.empty()) body->SetModel(kind.ModelsByLevel[index % kind.ModelsByLevel.size()]);
    if (index < kind.ColorsByLevel.size()) body->OwnMaterial().Set("_ColorCloth", kind.ColorsByLevel[index]);
}

void PutOnGear(SceneObject& figure, int id) {
    const EquipmentItemNew* row = ConfigManager::instance()->configEquipmentNew()->GetEquipmentItemNew(id);
    const auto all = GearTemplates();
    const engine::TemplateRef gear = row && all ? all->GetEquipmentNewByType(row->EquipmentTypeNew) : nullptr;
    if (!gear) return;
    const auto bone = ZombieBone::Find(figure, ZombieEquipmentNew::BoneOf(row->EquipmentTypeNew));
    const auto bare = engine::BareCopy(
        gear->Content(), [](const engine::Component& part) { return part.IsA(Solids::DescribedType()); });
    const auto worn = SceneObject::Clone(*bare, bone ? bone.Get() : &figure);
    bare->Parent()->DestroyNow();
    for (const auto& solids : worn->GetAllBelow<Solids>())
        if (solids->Bones().size() > 1) solids->SetSkeleton(&figure);
}

}  // namespace

bool ZombiePortrait::Show(engine::ModelView& view, const ZombieRecord& zombie, const BattleConfig* battle) {
    const engine::TemplateRef shown = LoadInBattle::PortraitOf(zombie);
    const auto kind = shown ? shown->Content().Get<ZombieNormalNew>() : nullptr;
    const bool isReady = shown && (!kind || zombie.EquipmentIDs.empty() || GearTemplates());
    view.SetTemplate(isReady ? shown : nullptr);
    if (!isReady) return false;
    const auto idle = IdleOf(shown->Content());
    view.SetClip(idle || shown->Content().GetBelow<engine::Animator>(true)
                     ? idle
                     : engine::Assets::Load<engine::Clip>("Animation/Walker/Idle"));
    const auto ripper = battle ? shown->Content().Get<ManyEyedRipper>() : nullptr;
    view.SetDressing([kind, ripper, battle, row = &zombie](SceneObject& figure) {
        if (ripper) ripper->HideLackingEyes(figure, BossStringValue(battle->bossStr, BossStr::SubBossId));
        if (!kind) return ShowMeshes(figure);
        PutOnClothes(figure, *kind, row->level);
        for (const int id : row->EquipmentIDs) PutOnGear(figure, id);
    });
    return true;
}

void ZombiePortrait::Fetch(const ZombieRecord& zombie) {
    const auto fetch = [](const std::string& bundle) {
        DownloadManager& downloads = *DownloadManager::Instance();
        if (!downloads.IsBundleCachedShort(bundle)) downloads.StartDownload(bundle + ".qzobj");
    };
    if (!zombie.bundleName.empty()) fetch(zombie.bundleName);
    if (!zombie.EquipmentIDs.empty()) fetch(std::string(DDefine::CDN_EQUIPMENT_NEW));
}

std::string ZombiePortrait::NameOf(const ZombieRecord& zombie) {
    return DUtil::GetString(kFirstNameText + 10 * zombie.zombieType + zombie.level);
}

}  // namespace Orvale
