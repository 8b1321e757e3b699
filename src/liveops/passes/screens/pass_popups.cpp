#include "liveops/passes/screens/pass_popups.h"

#include "config/config_manager.h"
#include "config/tables/liveops/config_pass_rule.h"
#include "effects/sound_manager.h"
#include "engine/text/text.h"
#include "liveops/passes/screens/purchase_pass_view.h"
#include "terms/effect_id.h"
#include "ui/gui_manager.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(PopUpPassRule, eventId, lst_TextRule, OnClickClosePopUp)
DESCRIBE(PopUpIntroducePass, OnClickBuyPass, OnClickClosePopUp)

namespace {

void ClosePassPopup() {
    SoundManager::instance()->PlayAudio2D(EffectID::N_Back);
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
}

}  // namespace

void PopUpPassRule::PreRender() {
    const EventID pass = eventId != EventID::NONE ? eventId : GetState()->passRuleData.eventId;
    lst_TextRule.Show(ConfigManager::instance()->configPassRule()->GetRuleByEventId(pass),
                      [](engine::Label& line, const std::string& textId) {
                          line.SetTextId(engine::ParseInt(textId).value_or(0));
                      });
}

void PopUpPassRule::OnClickClosePopUp() { ClosePassPopup(); }

void PopUpIntroducePass::OnClickBuyPass() {
    GUIManager::instance()->BackHandle(ViewLayerType::Topmost);
    PurchasePassview::Open(EventID::BATTLEPASS_RAIDBOSS);
}

void PopUpIntroducePass::OnClickClosePopUp() { ClosePassPopup(); }

}  // namespace Orvale
