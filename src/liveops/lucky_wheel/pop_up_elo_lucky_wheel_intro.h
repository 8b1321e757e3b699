#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/data/content_bundle.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// The background and the colours of the popup that announces a lucky wheel. They come from the bundle of the
// announcement.
class PopUp_ELO_LuckyWheelIntroObject : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    engine::Ref<engine::Picture> BGSprite;
    engine::Colour TitleColorUp, TitleColorDown, DesColor, BGGunNameColor, TextGunNameColor;
};

// The place of a skin in the popup, which shows a gun with this skin.
struct ItemPositionData {
    DESCRIBED_RECORD()
    engine::Vec2 BGPosition;         // of the skin's name and its background
    engine::Vec2 SkinPosition;       // of the picture
    engine::Vec3 SkinEulerRotation;  // degrees
    float SkinScale = 0;             // 0 keeps the size in the template
};

// The positions and sizes of the popup's parts. A bundle can leave this out, and the parts then stay where
// the template has them.
class PopUp_ELO_LuckyWheelIntroObjectPosition : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    engine::Vec2 BGSize, BGPosition, TitlePosition, DesPosition, ButtonMainSize, ButtonMainPosition;
    std::vector<ItemPositionData> TwoItemPositions, ThreeItemPositions;  // for wheels with two or three skins
};

// The announcement of a certain event.
struct LuckyWheelIntro {
    static std::shared_ptr<const LuckyWheelIntro> Of(const std::string& eventName,
                                                     const engine::ContentBundle& bundle);

    std::string eventName;
    engine::Ref<PopUp_ELO_LuckyWheelIntroObject> look;
    engine::Ref<PopUp_ELO_LuckyWheelIntroObjectPosition> layout;  // nullptr: as in the template
};

// The picture of a gun with a skin, and the name of the skin.
class GunInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<engine::Image> Icon, NameBG;
    engine::Ref<engine::Label> Name;
};

// The popup that announces a lucky wheel. It shows the skins that the player can win.
class PopUp_ELO_LuckyWheelIntro : public View {
    DESCRIBED(View)
public:
    static bool& IntroShowed();  // whether the popup has been shown since the game was started
    // The announcement that the popup shows. Set this before the popup opens. In spite of its name, the field
    // contains a single announcement.
    static inline engine::PerRun<std::shared_ptr<const LuckyWheelIntro>> map_PopUp_ELO_LuckyWheelIntroObject;

private:
    void PreRender() override;
    void ShowSkins(const LuckyWheelIntro& intro);
    void LayOut(const PopUp_ELO_LuckyWheelIntroObjectPosition& layout);
    void OnCloseClick();
    void OnGoClick();  // opens the list of events

    engine::Ref<engine::Image> BG;
    engine::Ref<engine::Label> Title, Des;
    engine::Ref<engine::SceneObject> Group2, Group3;  // the places for two skins, and those for three
    std::vector<engine::Ref<GunInfo>> ListGunInfoGroup2, ListGunInfoGroup3;
    engine::Ref<engine::Box> ButtonGO;  // the button that leads to the list of events
};

}  // namespace Orvale
