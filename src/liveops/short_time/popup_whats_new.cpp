#include "liveops/short_time/popup_whats_new.h"

#include <vector>

#include "effects/sound_manager.h"
#include "engine/core/tween.h"
#include "engine/ui/palette.h"
#include "liveops/short_time/event_short_time_controller.h"
#include "meta/cards/card_system_controller.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"

namespace Orvale {

using engine::Tween, engine::Vec3;

DESCRIBE(WhatsNewPage, imgWhatsNew, txtWhatsNew, txtDesc)
DESCRIBE(PopupWhatsNew, overlay, txtEventRule, scrollSnap, whatsNewPage, marks, btnNext, OnButtonNextClick,
         OnButtonCloseClick)

namespace {

constexpr int kRuleText = 10695, kBossRuleText = 102340;
constexpr float kZoomSeconds = 0.25f;

// The event comes in three forms. To reach milestones, players win battles in form 1, beat bosses in form 2,
// and collect tokens in form 3 (docs/events.md).
struct Feature {
    int firstForm, lastForm;  // the forms that have this feature
    engine::Ref<engine::Picture> (*picture)();
    int title, text;  // ids of texts
    // The size of the picture. It is chosen by eye, because some pictures fill less of their frame.
    float scale = 0.9f;
};

using Outbreak = EventShortTimeController;  // players know the event by this name
// In this order: energy, boxes, wheel tickets, the wheel, coins, tokens, hidden objects, the slot machine,
// quests.
const Feature kFeatures[] = {
    {1, 3, [] { return GUIManager::instance()->GetSpriteBase("Icon_Energy"); }, 102376, 102381, 0.95f},
    {2, 3, [] { return CardSystemController::GetSpriteRGBA("BOX_EVENT_COMMON"); }, 102375, 102379, 1.2f},
    {2, 2, [] { return Outbreak::GetSpriteRGBA("wheel_ticket_02"); }, 28310, 102380},
    {2, 2, [] { return Outbreak::GetSpriteRGBA("Map_btn_spin_2"); }, 102377, 102382},
    {3, 3, [] { return Outbreak::GetEventSpecialSprite(Outbreak::EST_COIN_SPRITE_NAME); }, 102567, 102568},
    {3, 3, [] { return Outbreak::GetEventSpecialSprite(Outbreak::Instance->EST_TOKEN_SPRITE_NAME_THEME()); },
     102569, 102570},
    {3, 3, [] { return Outbreak::GetEventSpecialSprite(Outbreak::Instance->EST_HIDDEN_OBJECT_NAME_THEME()); },
     102571, 102572},
    {3, 3, [] { return Outbreak::GetSpriteRGBA("Map_btn_spin_3"); }, 102574, 102575},
    {2, 3, [] { return Outbreak::GetSpriteRGBA("Map_btn_dailytask_2"); }, 102378, 102383}};

}  // namespace

void WhatsNewPage::SetContent(const engine::Ref<engine::Picture>& sprWhatsNew, int titleId, int textId,
                              float scale) {
    imgWhatsNew->SetPicture(sprWhatsNew);
    imgWhatsNew->Object().SetLocalScale({scale, scale, 1});
    txtWhatsNew->SetTextId(titleId);
    txtDesc->SetTextId(textId);
}

void PopupWhatsNew::OnCreate() {
    View::OnCreate();
    scrollSnap->pageChanged.Add(this, &PopupWhatsNew::ShowPageMark);
}

void PopupWhatsNew::PreRender() {
    const int form = Outbreak::Instance->CurEvent.EventForm;
    txtEventRule->SetTextId(form == 2 ? kBossRuleText : kRuleText);
    std::vector<Feature> features;
    std::ranges::copy_if(kFeatures, std::back_inserter(features), [=](const Feature& feature) {
        return feature.firstForm <= form && form <= feature.lastForm;
    });
    whatsNewPage.Show(features, [](WhatsNewPage& page, const Feature& feature) {
        page.SetContent(feature.picture(), feature.title, feature.text, feature.scale);
    });
    const int pageCount = whatsNewPage.Count() + 1;  // with the page of rules
    // Only the length of this vector matters. ShowPageMark then colours the marks.
    marks.Show(std::vector<int>(pageCount), [](engine::Image&, int) {});
    ShowPageMark(scrollSnap->Page());
    if (!Zoom) return;
    overlay->SetLocalScale({});  // the popup grows from nothing
    Tween::Scale(*overlay, Vec3::One(), kZoomSeconds).Ease(engine::Ease::OutBack);
}

void PopupWhatsNew::ShowPageMark(int page) {
    for (int i = 0; i < marks.Count(); ++i)
        marks[i].SetColour(i == page ? engine::Palette::Gold : engine::Palette::Plain);
    btnNext->SetActive(page + 1 < marks.Count());
}

void PopupWhatsNew::OnButtonCloseClick() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    const auto close = [] { GUIManager::instance()->BackHandle(ViewLayerType::Topmost); };
    const bool shrinks = std::exchange(*Zoom, false);
    if (!shrinks) return close();
    Tween::Scale(*overlay, {}, kZoomSeconds).OnEnd(close);
}

}  // namespace Orvale
