#include "liveops/gacha_box/gacha_box_event.h"

#include "engine/ui/palette.h"
#include "game/save/stored_value.h"
#include "liveops/event_live_ops_controller.h"
#include "liveops/real_time_controller.h"
#include "meta/boxes/scene/box_gacha_3d_gun_skin.h"
#include "services/analytics/appsflyer_event_tracking.h"
#include "ui/screens/wrappers/screens.h"

namespace Orvale {

DESCRIBE(EventLiveOpsGachaBoxData, Level, LevelProgress, CountOpenBox)

namespace {

constexpr int kGachaTitle = 102635;
// New players get only the first of these events. Saves contain all four names, each with `true` until the
// player has got the event.
constexpr auto kGachaGift = "Default_GachaBox_Gun_New_User_1";
constexpr std::array kGiftNames{kGachaGift, "Default_GachaBox_Skin_New_User_1",
                                "Default_GachaBox_Skin_New_User_2", "Default_GachaBox_Skin_New_User_3"};
// `Space::Normal`: the value belongs to the normal game, not to the campaign of the Outbreak event.
constexpr StoredJson<std::map<std::string, bool>> kGifts{{{"has_gacha_box_elo", Space::Normal}}};

std::map<std::string, bool> Gifts() {
    auto gifts = kGifts.Get();
    // Nothing has been saved yet, so this is the first time that the player can get the event.
    if (kGifts.text.Get().empty() && EventLiveOpsController::IsNewPlayer())
        for (const char* name : kGiftNames) gifts[name] = true;
    return gifts;
}

// The gacha box that each new player gets once, as an event without an end.
std::optional<ConfigEventLiveOpsRecord> GachaGift() {
    auto gifts = Gifts();
    bool& isStillToCome = gifts[kGachaGift];
    if (!isStillToCome) return {};
    isStillToCome = false;
    kGifts.Set(gifts);
    return ConfigEventLiveOpsRecord{.EventName = kGachaGift,
                                    .EventNameDes = kGachaTitle,
                                    .strEventType = "EVENT_GACHA_BOX",
                                    .EventStartTimeStamp = RealTimeController::Seconds(),
                                    .EventEndTimeStamp = ConfigEventLiveOpsRecord::kForever,
                                    .BundleConfigName = "ELO_GachaBox.qzobj",
                                    // This bundle is downloaded, but only lucky wheels are announced.
                                    .BundleIntro = "ELO_LuckyWheelIntro_General.qzobj",
                                    .EventLiveOpsType = EventID::EVENT_GACHA_BOX,
                                    .IsLocal = true};
}

const bool isGachaBoxRegistered =
    EventKind::Register({.id = EventID::EVENT_GACHA_BOX,
                         .titles = {kGachaTitle},
                         .picture = "Icons/Events/GachaBox",
                         .colour = engine::Palette::Mythical,
                         .screen = Screen_ELO_GachaBoxView::DescribedType,
                         .progress = EventLiveOpsGachaBoxData::DescribedType,
                         .tables = EventKind::Load<ELOConfigGachaBox>,
                         .skins = EventKind::Skins::Anybodys,
                         .trackEnter = AppsflyerEventTracking::TrackEnterEventGachaBox,
                         .gift = GachaGift});

}  // namespace

ELOConfigGachaBox::ELOConfigGachaBox(Bundle box) : ELOConfig(std::move(box)) {
    // The stage on which a box opens and shows the skin that was in it.
    if (const auto stage = bundle->Load<engine::Template>("BoxGacha3DGunSkin"))
        BoxGacha3DGunSkin::Create(*stage);
}

std::vector<std::string*> ELOConfigGachaBox::Skins() const {
    std::vector<std::string*> skins;
    for (auto* skin : *ConfigELOGachaBoxRateSkin) skins.push_back(&skin->picName);
    return skins;
}

}  // namespace Orvale
