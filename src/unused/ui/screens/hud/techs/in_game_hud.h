#pragma once

#include <functional>
#include <map>
#include <vector>

#include "ui/actions/mission_actions.h"
#include "ui/view.h"
#include "unused/ui/marks.h"
#include "unused/ui/screens/hud/techs/in_game_hud_item.h"

namespace Orvale {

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

}  // namespace Orvale
