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

// Each frame moves the arms by a part of the distance that is left: this factor times the frame's seconds.
// With 25 the arms arrive together with the zoom of the sights.
constexpr float kArmSpeed = 25;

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

    // Some gloves also have pieces that are put on the arms. The name of a piece says where.
    const auto bundle = BundleUtil::RequestBundle(gloves->picName);
    if (!bundle) return;
    // In the order of HandEquipPos.
    constexpr std::string_view kPlaces[] = {"left_arm", "left_hand", "right_arm", "right_hand"};
    for (const TemplateRef& piece : bundle->LoadAll<Template>()) {
        const auto isNamed = [&](std::string_view part) {
            return piece->Path().find(part) != std::string::npos;
        };
        const auto place = std::ranges::find_if(kPlaces, isNamed);
        if (isNamed("equip_") && place != std::end(kPlaces)) piece->Clone(equipPos.at(place - kPlaces).Get());
    }
}

// When the player aims with a pair of guns, no sight moves before his eye. Instead the two guns move closer
// together, and the hands follow them.
void HandAnimEvent::PoseArmsForPair() {
    if (!gun || !gun->isDoubleGun() || !gun->gunModelChildL) return;
    const bool isAiming = gun->playerController->isAds && !gun->isUltimateShooting;
    const Vec3 placeOfRight = isAiming ? pairAtSights : Vec3{};
    const Vec3 placeOfLeft = placeOfRight * Vec3{-1, 1, 1};
    const auto pullTo = [](SceneObject& model, Vec3 place) {
        const float share = Clamp01(Time::UnscaledDelta() * kArmSpeed);
        model.SetLocalPosition(Lerp(model.LocalPosition(), place, share));
    };
    pullTo(*gun->gunModelChild, placeOfRight);
    pullTo(*gun->gunModelChildL, placeOfLeft);
}

void HandAnimEvent::OnLateFrame() {
    PoseArmsForPair();
    for (const auto& [part, position] : overrideAnimDic) equipPos.at(Index(part))->SetLocalPosition(position);
    for (const auto& [part, angles] : overrideAnimRotationDic)
        equipPos.at(Index(part))->SetLocalAngles(angles);
}

}  // namespace Orvale
