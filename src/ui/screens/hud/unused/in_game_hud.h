#pragma once

#include <functional>
#include <map>
#include <string>
#include <vector>

#include "engine/ui/widgets.h"
#include "ui/actions/action_event.h"
#include "ui/actions/mission_actions.h"
#include "ui/unused/marks.h"
#include "ui/view.h"

namespace Orvale {

DESCRIBED_ENUM(TechHudAction, int, ActiveTechEffect, DisableTechEffect, FlashTechEffect)
DESCRIBED_ENUM(MedalHudAction, int, ActiveMedalEffect)
using TechHudActionEvent = ActionEvent<TechHudAction>;
using MedalHudActionEvent = ActionEvent<MedalHudAction>;

class InGameHUDItem : public engine::Component {
    DESCRIBED(engine::Component)
public:
    virtual void Hide() { Object().SetActive(false); }
    virtual void Show() { Object().SetActive(true); }
};

// The holders of badges for tech modules and medals. Neither makes any, nor shows again once it is hidden.
class HUDTechCtrl : public InGameHUDItem {
    DESCRIBED(InGameHUDItem)
    void Show() override {}

    engine::TemplateRef _techLiteTemplate;
    engine::Ref<engine::SceneObject> _techRoot;
};

class HUDMedalCtrl : public InGameHUDItem {
    DESCRIBED(InGameHUDItem)
    void Show() override {}

    engine::TemplateRef _medalLiteTemplate;
    engine::Ref<engine::SceneObject> _medalRoot;
};

// Optional parts of the HUD, each made when it is first needed.
class InGameHUD : public View {
    DESCRIBED(View)
public:
    void Show() override;
    void ShowHUD(InGameHUDType type, const std::function<void(InGameHUDItem&)>& prepare = {});
    engine::Ref<InGameHUDItem> GetHUD(InGameHUDType type);  // none without a template
    void HideAllHUDs();

private:
    void OnCreate() override;
    void OnDestroy() override;
    void Dispatch(const InGameHudActionEvent& event);

    engine::Ref<engine::SceneObject> hudRoot;
    std::vector<InGameHUDAssetRef> huds;
    std::map<InGameHUDType, engine::Ref<InGameHUDItem>> hudItemsCached;
};

// A tech module's effect: its value, the time that is left, and a glow in the colour of its rarity.
class TechEffectCtrl : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetItem(const std::string& icon, int rarity, int level);  // a rarity of 1 to 5
    void ShowEffect(const std::string& value, float seconds, bool isShowTimer, bool isPersistant);
    void HideEffect();

    engine::Ref<engine::CanvasGroup> _canvasGroup;
    engine::Ref<engine::Image> _timer;

private:
    void OnFrame() override;
    static engine::Tween Resize(engine::Box& box, engine::Vec2 from, engine::Vec2 to, float seconds);

    engine::Ref<engine::Label> _lbValue;
    engine::Ref<engine::Image> _glow;
    engine::Ref<engine::Box> _mask, _glowRect;
    engine::Tween playing;
    bool _checkPauseWhenReload = false;
};

}  // namespace Orvale
