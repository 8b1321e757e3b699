/*
 * Presents one of three features in a popup that grows in and shrinks away. Show resets what the
 * last showing left, starts the tween and fills in texts and picture. Go notes the choice in one
 * of three flags and leaves by way of Hide. The popup queue moves on only when the closing tween
 * has ended.
 */
#include "unused/ui/host/new_feature_popup.h"

#include <utility>

#include "engine/text/text.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "terms/country_use_languages.h"
#include "ui/host/older_dialogs.h"
#include "ui/popup_controller.h"

namespace Orvale {

DESCRIBE(NewFeaturePopup, goContent, Tittle, Des, lbGo, Banner, Go, Hide)
DESCRIBE(NewFeaturePopupController)

void NewFeaturePopup::Show(NewFeature feature) {
    // Kept from the first showing, before Fill touches the banner, because Fill sets this atlas
    // again each time.
    if (!orgAtlas) orgAtlas = Banner->atlas();
    isHide = willopenendless = willopenguntrial = willopentrialmissionevent = false;
    Object().SetLocalPosition({});
    goContent->SetActive(true);
    ScaleBody(0, 1);
    newfeature = feature;
    switch (feature) {
        case NewFeature::GunTrial:
            Fill(5429, {5423, 5424, 5425}, "GunTrial");
            break;
        case NewFeature::Endless:
            Fill(5430, {5426, 5427, 5428}, "Endless");
            break;
        case NewFeature::EventTrialMission:
            Fill(100535, {100532, 100638}, "GunTrial");
            break;
    }
    if (feature != NewFeature::GunTrial) lbGo->SetText("Go");
    if (CountryUseLanguages{DSystem::instance()->langUseByCountry()} == CountryUseLanguages::TH) {
        Des->SetTextSize(20);
        engine::ReadFields(Des.Get(), engine::Label::DescribedType(),
                           engine::Value::Members{{"overflow", "Cut"}});
    }
}

void NewFeaturePopup::Fill(int title, std::initializer_list<int> paragraphs, const std::string& banner) {
    std::vector<std::string> texts;
    for (const int id : paragraphs) texts.push_back(DUtil::GetString(id));
    Tittle->SetTextId(title);
    // Three ids give three paragraphs with an empty line between them, and none after the last.
    Des->SetText(engine::Join(texts, "\n\n"));
    Banner->SetAtlas(*orgAtlas);
    Banner->SetSpriteName(banner);
}

void NewFeaturePopup::Go() {
    // Each flag is assigned, not just set, so at most one is true afterwards.
    willopenguntrial = newfeature == NewFeature::GunTrial;
    willopenendless = newfeature == NewFeature::Endless;
    willopentrialmissionevent = newfeature == NewFeature::EventTrialMission;
    Hide();
}

void NewFeaturePopup::Hide() {
    if (std::exchange(isHide, true)) return;  // a second tap would take another popup out of the queue
    // The callback holds the body itself and not `this`, so it doesn't need the component when the
    // tween ends. The body stays active until then, or the shrinking couldn't be seen.
    ScaleBody(1, 0).OnEnd([body = goContent] {
        body->SetActive(false);
        if (const auto& queue = PopupController::Instance()) queue->Pop(0.5f);
    });
}

// Stops the running tween before it sets the start scale, so that two never pull at the same
// object. A Hide during the opening therefore jumps to full size and shrinks from there.
engine::Tween& NewFeaturePopup::ScaleBody(float from, float to) {
    tweenScale.Kill();
    goContent->SetLocalScale(engine::Vec3::One() * from);
    return tweenScale = engine::Tween::Scale(*goContent, engine::Vec3::One() * to, 0.25f);
}

engine::Ref<engine::SceneObject> NewFeaturePopupController::Init() {
    popup = OlderDialogs::Make<NewFeaturePopup>(*this);
    return GuiController::Init();
}

void NewFeaturePopupController::Show(Params params) {
    // Without a parameter the popup isn't filled or opened, and only the base class's Show runs.
    if (!params.empty()) popup->Show(static_cast<NewFeaturePopup::NewFeature>(params.front().AsInteger()));
    GuiController::Show(params);
}

}  // namespace Orvale
