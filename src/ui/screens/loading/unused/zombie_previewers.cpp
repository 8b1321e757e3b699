#include "ui/screens/loading/unused/zombie_previewers.h"

#include "battle/level/beacon_manager.h"
#include "config/tables/enemies/config_zombie.h"
#include "config/tables/enemies/config_zombie_preview.h"
#include "engine/core/time.h"
#include "engine/physics/collider.h"
#include "engine/render/drawable.h"
#include "engine/scene/tree_tools.h"
#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/time_scale_manager.h"
#include "ui/screens/loading/load_in_battle.h"
#include "zombies/body/zombie_bone.h"

namespace Orvale {

using engine::SceneObject;

DESCRIBE(IPreviewer)
DESCRIBE(ZombiePreviewer)
DESCRIBE(BeaconPreviewer)
DESCRIBE(PreviewNote, title, content, leftPoint, RightPoint, leftBeginPoint, rightBeginPoint, dangerPoint,
         weapoint, line)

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
    if (!model) nameZB = MakeModel();
    name.SetText(nameZB);
    if (!info.IsBeacon()) curRot.y = 180;
    Rotate({});
}

void IPreviewer::Rotate(engine::Vec2 drag) {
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
    const auto bare = engine::BareCopy(look->Content(), [](const engine::Component& part) {
        return part.IsA(engine::Drawable::DescribedType());
    });
    model = SceneObject::Clone(*bare, posShow->Position(), {}, &Object());
    bare->Parent()->DestroyNow();
    return engine::ToUpper(zombie->name);
}

std::string BeaconPreviewer::MakeModel() {
    model = BeaconManager::instance()->SpawnSimpleBeacon(&Object(), posShow->Position());
    for (const auto& collider : model->GetAllBelow<engine::Collider>(true)) collider->SetEnabled(false);
    return "Pylon";
}

// ---- A note

void PreviewNote::Init(const ZombiePreviewRecord& record, bool isDanger, const std::string& text,
                       PreviewSide side, SceneObject* target) {
    if (record.name != "BEACON") {
        title->SetText(isDanger ? "VERY DANGER" : "WEAK POINT");
        content->SetText(text);
    } else if (const auto pieces = engine::Split(text, ";"); pieces.size() == 2) {
        title->SetText(pieces[0]);
        content->SetText(pieces[1]);
    }
    const bool isRight = side == PreviewSide::right;
    part = target;
    begin = isRight ? rightBeginPoint : leftBeginPoint;
    marker = isDanger ? dangerPoint : weapoint;
    RightPoint->SetActive(target && isRight);
    leftPoint->SetActive(target && !isRight);
    dangerPoint->SetActive(target && isDanger);
    weapoint->SetActive(target && !isDanger);
    countTime = SHOW_TIME;
    countDelayLine = 0;
    OnFrame();
}

void PreviewNote::HideLineForAMoment() {
    line->SetEnabled(false);
    countDelayLine = DELAY_SHOW_LINE;
}

void PreviewNote::OnFrame() {
    if (!part) return;
    if ((countTime -= engine::Time::Delta()) < 0) marker->SetActive(false);
    marker->SetPosition({part->Position().x, part->Position().y, Position().z});
    line->SetPoints({begin->Position(), part->Position()});
    if (countDelayLine > 0 && (countDelayLine -= engine::Time::Delta()) <= 0) line->SetEnabled(true);
}

}  // namespace Orvale
