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

constexpr int kFirstNameText = 62000;  // the name of an enemy is text 62000 + 10 * his kind + his level

// Null until the bundle with the gear is downloaded.
Ref<Equipment_New_Data> GearTemplates() {
    return BundleUtil::LoadObjectFromBundle<Equipment_New_Data>(std::string(DDefine::CDN_EQUIPMENT_NEW),
                                                                "Data");
}

// The clip in which the enemy stands, or hovers if he can fly. Null if he has none.
Ref<engine::Clip> IdleOf(const SceneObject& enemy) {
    const auto animator = enemy.GetBelow<engine::Animator>(/*withInactive=*/true);
    if (!animator || !animator->GetController()) return nullptr;
    for (const std::string& name : animator->GetController()->ClipNames())
        if (name.ends_with("Idle") || name.ends_with("Flap"))
            return animator->GetController()->FindClip(name);
    return nullptr;
}

// Classic enemies are those of the older code (zombies/classic). In their templates all meshes are switched
// off, because in a battle each enemy chooses his own.
void ShowMeshes(SceneObject& figure) {
    for (const auto& solids : figure.GetAllBelow<Solids>(/*withInactive=*/true))
        if (solids->Object().Parent() == &figure) solids->Object().SetActive(true);
}

// Each level has a model and a colour of its own. Levels without a model use the models of lower levels
// again.
void PutOnClothes(SceneObject& figure, const ZombieNormalNew& kind, int level) {
    const auto body = figure.GetBelow<Solids>();
    const auto index = static_cast<std::size_t>(std::max(level - 1, 0));
    if (!kind.ModelsByLevel.empty()) body->SetModel(kind.ModelsByLevel[index % kind.ModelsByLevel.size()]);
    if (index < kind.ColorsByLevel.size()) body->OwnMaterial().Set("_ColorCloth", kind.ColorsByLevel[index]);
}

// Fastens a copy of the gear to the bone where the enemy wears it.
void PutOnGear(SceneObject& figure, int id) {
    const EquipmentItemNew* row = ConfigManager::instance()->configEquipmentNew()->GetEquipmentItemNew(id);
    const auto templates = GearTemplates();
    const engine::TemplateRef gear =
        row && templates ? templates->GetEquipmentNewByType(row->EquipmentTypeNew) : nullptr;
    if (!gear) return;
    const auto bone = ZombieBone::Find(figure, ZombieEquipmentNew::BoneOf(row->EquipmentTypeNew));
    const auto bare = engine::BareCopy(
        gear->Content(), [](const engine::Component& part) { return part.IsA(Solids::DescribedType()); });
    const auto worn = SceneObject::Clone(*bare, bone ? bone.Get() : &figure);
    bare->Parent()->DestroyNow();  // BareCopy has made this parent, and nothing needs it any more
    // Clothes bend with the whole body, so they need its skeleton. A hat has only one bone, and needs none.
    for (const auto& solids : worn->GetAllBelow<Solids>())
        if (solids->Bones().size() > 1) solids->SetSkeleton(&figure);
}

}  // namespace

bool ZombiePortrait::Show(engine::ModelView& view, const ZombieRecord& zombie, const BattleConfig* battle) {
    const engine::TemplateRef shown = LoadInBattle::PortraitOf(zombie);
    // Null for classic enemies, and for templates in Prefab/Portrait.
    const auto kind = shown ? shown->Content().Get<ZombieNormalNew>() : nullptr;
    const bool needsGear = kind && !zombie.EquipmentIDs.empty();
    const bool isReady = shown && (!needsGear || GearTemplates());
    view.SetTemplate(isReady ? shown : nullptr);
    if (!isReady) return false;
    // A template without an animator gets the pose of a walker.
    const auto idle = IdleOf(shown->Content());
    const bool hasAnimator = idle || shown->Content().GetBelow<engine::Animator>(/*withInactive=*/true);
    view.SetClip(hasAnimator ? idle : engine::Assets::Load<engine::Clip>("Animation/Walker/Idle"));
    const auto ripper = battle ? shown->Content().Get<ManyEyedRipper>() : nullptr;
    // `figure` is the view's own copy of the template.
    view.SetDressing([kind, ripper, battle, row = &zombie](SceneObject& figure) {
        // `bossStr` has the boss's numbers in this battle. SubBossId is his level.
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
