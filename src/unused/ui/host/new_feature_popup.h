/*
 * Declares a popup for new features and the controller that opens it. The three willopen flags are
 * the popup's answer: Show clears them and Go sets the one that fits.
 */
#pragma once

#include <optional>
#include "engine/ui/widgets.h"
#include "ui/gui_controller.h"
#include "unused/ui/parts/d_image.h"

namespace Orvale {

// Introduces a feature. Its go button only records the choice. Nothing opens it.
class NewFeaturePopup : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // The controller casts a number to this, so the order counts: 0 is GunTrial and 2 is
    // EventTrialMission.
    enum class NewFeature { GunTrial, Endless, EventTrialMission };

    void Show(NewFeature feature);
    void Go();
    void Hide();

    engine::Ref<engine::SceneObject> goContent;
    engine::Ref<engine::Label> Tittle, Des, lbGo;
    engine::Ref<DImage> Banner;
    bool willopenendless = false, willopenguntrial = false, willopentrialmissionevent = false;

private:
    void Fill(int title, std::initializer_list<int> paragraphs, const std::string& banner);
    engine::Tween& ScaleBody(float from, float to);

    engine::Tween tweenScale;
    // True from the first Hide until the next Show.
    bool isHide = false;
    NewFeature newfeature = NewFeature::GunTrial;
    // Has no value until the first Show. Being optional, it can tell "not yet taken" from an atlas
    // that is null.
    std::optional<engine::Ref<engine::PictureAtlas>> orgAtlas;
};

class NewFeaturePopupController : public GuiController {
    DESCRIBED(GuiController)
public:
    engine::Ref<engine::SceneObject> Init() override;
    void Show(Params params) override;  // the feature

private:
    engine::Ref<NewFeaturePopup> popup;
};

}  // namespace Orvale
