#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/per_run.h"
#include "engine/data/content_bundle.h"
#include "engine/ui/widgets.h"
#include "ui/view.h"

namespace Orvale {

// How the announcement of a lucky wheel looks. Its bundle brings it.
class PopUp_ELO_LuckyWheelIntroObject : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    engine::Ref<engine::Picture> BGSprite;
    engine::Colour TitleColorUp, TitleColorDown, DesColor, BGGunNameColor, TextGunNameColor;
};

struct ItemPositionData {
    DESCRIBED_RECORD()
    engine::Vec2 BGPosition, SkinPosition;  // of the name, and of the gun
    engine::Vec3 SkinEulerRotation;
    float SkinScale = 0;  // 0: as it is
};

// And where everything stands, unless that is as usual.
class PopUp_ELO_LuckyWheelIntroObjectPosition : public engine::Asset {
    DESCRIBED(engine::Asset)
public:
    engine::Vec2 BGSize, BGPosition, TitlePosition, DesPosition, ButtonMainSize, ButtonMainPosition;
    std::vector<ItemPositionData> TwoItemPositions, ThreeItemPositions;
};

struct LuckyWheelIntro {
    static std::shared_ptr<const LuckyWheelIntro> Of(const std::string& eventName,
                                                     const engine::ContentBundle& bundle);

    std::string eventName;
    engine::Ref<PopUp_ELO_LuckyWheelIntroObject> look;
    engine::Ref<PopUp_ELO_LuckyWheelIntroObjectPosition> layout;  // none: as usual
};

// A gun with its name.
class GunInfo : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<engine::Image> Icon, NameBG;
    engine::Ref<engine::Label> Name;
};

// Announces a lucky wheel with the skins that it gives.
class PopUp_ELO_LuckyWheelIntro : public View {
    DESCRIBED(View)
public:
    static bool& IntroShowed();  // in this run
    // What it shows.
    static inline engine::PerRun<std::shared_ptr<const LuckyWheelIntro>> map_PopUp_ELO_LuckyWheelIntroObject;

private:
    void PreRender() override;
    void ShowSkins(const LuckyWheelIntro& intro);
    void LayOut(const PopUp_ELO_LuckyWheelIntroObjectPosition& layout);
    void OnCloseClick();
    void OnGoClick();

    engine::Ref<engine::Image> BG;
    engine::Ref<engine::Label> Title, Des;
    engine::Ref<engine::SceneObject> Group2, Group3;
    std::vector<engine::Ref<GunInfo>> ListGunInfoGroup2, ListGunInfoGroup3;
    engine::Ref<engine::Box> ButtonGO;
};

}  // namespace Orvale
