#include "liveops/lucky_wheel/pop_up_elo_lucky_wheel_intro.h"

#include "effects/sound_manager.h"
#include "engine/core/per_run.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/lucky_wheel/lucky_wheel_event.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/parts/reward_cell.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

using Intro = PopUp_ELO_LuckyWheelIntro;

DESCRIBE(PopUp_ELO_LuckyWheelIntroObject, BGSprite, TitleColorUp, TitleColorDown, DesColor, BGGunNameColor,
         TextGunNameColor)
DESCRIBE(ItemPositionData, BGPosition, SkinPosition, SkinEulerRotation, SkinScale)
DESCRIBE(PopUp_ELO_LuckyWheelIntroObjectPosition, BGSize, BGPosition, TitlePosition, DesPosition,
         ButtonMainSize, ButtonMainPosition, TwoItemPositions, ThreeItemPositions)
DESCRIBE(GunInfo, Icon, NameBG, Name)
DESCRIBE(PopUp_ELO_LuckyWheelIntro, BG, Title, Des, Group2, Group3, ListGunInfoGroup2, ListGunInfoGroup3,
         ButtonGO, OnCloseClick, OnGoClick)

namespace {

engine::PerRun<bool> isIntroShowed;

void Place(GunInfo& slot, const ItemPositionData& place) {
    slot.NameBG->Box().SetOffset(place.BGPosition);
    slot.Icon->Box().SetOffset(place.SkinPosition);
    slot.Icon->Object().SetLocalAngles(place.SkinEulerRotation);
    if (place.SkinScale > 0) slot.Icon->Object().SetLocalScale(engine::Vec3::One() * place.SkinScale);
}

}  // namespace

std::shared_ptr<const LuckyWheelIntro> LuckyWheelIntro::Of(const std::string& eventName,
                                                           const engine::ContentBundle& bundle) {
    return std::make_shared<const LuckyWheelIntro>(
        LuckyWheelIntro{eventName, bundle.Load<PopUp_ELO_LuckyWheelIntroObject>("Data"),
                        bundle.Load<PopUp_ELO_LuckyWheelIntroObjectPosition>("PositionData")});
}

bool& Intro::IntroShowed() { return *isIntroShowed; }

void Intro::PreRender() {
    const LuckyWheelIntro& intro = **map_PopUp_ELO_LuckyWheelIntroObject;
    BG->SetPicture(intro.look->BGSprite);
    Title->SetColours(intro.look->TitleColorUp, intro.look->TitleColorDown);
    Des->SetColour(intro.look->DesColor);
    ShowSkins(intro);
    if (intro.layout) LayOut(*intro.layout);
    IntroShowed() = true;
}

// The popup has places for two or three skins. If a wheel has another number of skins, none is shown.
void Intro::ShowSkins(const LuckyWheelIntro& intro) {
    const auto* const wheel =
        EventLiveOpsController::Instance->ConfigOf<ELOConfigLuckyWheel>(intro.eventName);
    const auto skins = wheel ? wheel->ConfigELOLuckyWheelDetail->GetListSkins() : std::vector<std::string>();
    for (const auto& [group, slots] : {std::pair(Group2, &ListGunInfoGroup2), {Group3, &ListGunInfoGroup3}}) {
        group->SetActive(skins.size() == slots->size());
        if (skins.size() != slots->size()) continue;
        for (std::size_t i = 0; i < skins.size(); ++i) {
            const Prize skin{.kind = Prize::Kind::Skin, .item = skins[i]};
            GunInfo& slot = *(*slots)[i];
            RewardCell::ShowPicture(*slot.Icon, skin);
            slot.Name->SetText(RewardCell::NameOf(skin));
            slot.Name->SetColour(intro.look->TextGunNameColor);
            slot.NameBG->SetColour(intro.look->BGGunNameColor);
        }
    }
}

void Intro::LayOut(const PopUp_ELO_LuckyWheelIntroObjectPosition& layout) {
    BG->Box().SetSize(layout.BGSize);
    BG->Box().SetOffset(layout.BGPosition);
    Title->Box().SetOffset(layout.TitlePosition);
    Des->Box().SetOffset(layout.DesPosition);
    ButtonGO->SetSize(layout.ButtonMainSize);
    ButtonGO->SetOffset(layout.ButtonMainPosition);
    for (std::size_t i = 0; i < std::min(ListGunInfoGroup2.size(), layout.TwoItemPositions.size()); ++i)
        Place(*ListGunInfoGroup2[i], layout.TwoItemPositions[i]);
    for (std::size_t i = 0; i < std::min(ListGunInfoGroup3.size(), layout.ThreeItemPositions.size()); ++i)
        Place(*ListGunInfoGroup3[i], layout.ThreeItemPositions[i]);
}

void Intro::OnCloseClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

void Intro::OnGoClick() {
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    GUIManager::instance()->ShowView<Screen_EventLiveOpsView>();
}

}  // namespace Orvale
