#include "guns/hand_anim_event.h"

#include "config/config_manager.h"
#include "config/tables/guns/config_hand_skin.h"
#include "engine/core/time.h"
#include "engine/data/content_bundle.h"
#include "engine/render/visual.h"
#include "guns/gun_controller.h"
#include "loading/bundle_util.h"
#include "player/player_controller.h"

namespace Orvale {

using namespace engine;

DESCRIBE(HandAnimEvent, gun, meshes, equipPos, pairAtSights, StartHandAnimationEvt, EndHandAnimationEvt,
         EnableShoting)

namespace {

constexpr float kArmSpeed = 25;  // share of the way left, a second: there when the zoom is

}  // namespace

void HandAnimEvent::StartHandAnimationEvt(Vec2 clipAndSeconds) {
    gun->StartHandAnimationEvt(GunAnimIdx{ToInt(clipAndSeconds.x)}, clipAndSeconds.y);
}
void HandAnimEvent::EndHandAnimationEvt(GunAnimIdx animIdx) { gun->EndHandAnimationEvt(animIdx); }
void HandAnimEvent::EnableShoting(Value) { gun->EnableShoting(); }

void HandAnimEvent::LoadHandSkin(int handID) {
    const HandSkinRecord* gloves = ConfigManager::instance()->configHandSkin()->GetIDSkinRecords(handID);
    if (!gloves) return;
    if (const auto material = BundleUtil::LoadMaterial("DataEvents/" + gloves->matName))
        for (const auto& mesh : meshes) mesh->SetMaterial(material);

    const auto bundle = BundleUtil::RequestBundle(gloves->picName);
    if (!bundle) return;
    constexpr std::string_view kPlaces[] = {"left_arm", "left_hand", "right_arm", "right_hand"};
    for (const TemplateRef& piece : bundle->LoadAll<Template>()) {
        const auto isNamed = [&](std::string_view part) {
            return piece->Path().find(part) != std::string::npos;
        };
        const auto place = std::ranges::find_if(kPlaces, isNamed);
        if (isNamed("equip_") && place != std::end(kPlaces)) piece->Clone(equipPos.at(place - kPlaces).Get());
    }
}

// A pair of guns has no sight to bring before the eye: the arms close in instead. The hands follow their
// guns.
void HandAnimEvent::PoseArmsForPair() {
    if (!gun || !gun->isDoubleGun() || !gun->gunModelChildL) return;
    const Vec3 right = gun->playerController->isAds && !gun->isUltimateShooting ? pairAtSights : Vec3{};
    const auto pullTo = [](SceneObject& model, Vec3 place) {
        model.SetLocalPosition(
            Lerp(model.LocalPosition(), place, Clamp01(Time::UnscaledDelta() * kArmSpeed)));
    };
    pullTo(*gun->gunModelChild, right);
    pullTo(*gun->gunModelChildL, right * Vec3{-1, 1, 1});
}

void HandAnimEvent::OnLateFrame() {
    PoseArmsForPair();
    for (const auto& [part, position] : overrideAnimDic) equipPos.at(Index(part))->SetLocalPosition(position);
    for (const auto& [part, angles] : overrideAnimRotationDic)
        equipPos.at(Index(part))->SetLocalAngles(angles);
}

}  // namespace Orvale
