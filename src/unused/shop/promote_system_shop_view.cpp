/*
 * Runs a shop page with four tabs, one open at a time. A tab press or a token button goes through
 * GoTo, which stores the tab's number in UIState and calls Refresh, and Refresh sets up the page
 * from that number. Showing and hiding the page also claim and give back the sub-map state. Events
 * from elsewhere touch the notice boxes and the recycle button between refreshes.
 */
#include "unused/shop/promote_system_shop_view.h"

#include "effects/sound_manager.h"
#include "game/d_system.h"
#include "game/helpers/game_text.h"
#include "terms/effect_id.h"
#include "ui/d_message_box.h"
#include "ui/game_director.h"
#include "ui/ui_state.h"

namespace Orvale {

DESCRIBE(PromoteSystemShopView, _tabsContens, _notiModuleBox, _notiTechBox, _tabsSelect, _groupModuleToken,
         _groupTechToken, _btnRecycle, _lbModuleTokenButton, _lbTechTokenButton, _moduleShopCtrl, OnTabChange,
         OnModuleTokenClick, OnTechTokenClick, MoreToken, GunTokenInfo, TechTokenInfo)

namespace {

// Takes text ids: the title, then two paragraphs, which are joined with a blank line between them.
void ExplainTokens(int title, int first, int second) {
    DMessageBox::instance()->ShowNotice(DUtil::GetString(title),
                                        DUtil::GetString(first) + "\n\n" + DUtil::GetString(second), true);
}

}  // namespace

void PromoteSystemShopView::OnCreate() {
    View::OnCreate();
    // The handlers last from creation to destruction, so events also reach the page while it is
    // hidden. Each one added here needs its removal in OnDestroy, or the event source would keep a
    // pointer to a dead view.
    GameDirector::Events().AddEventHandler<&PromoteSystemShopView::Dispatch>(this);
    GameDirector::Events().AddEventHandler<&PromoteSystemShopView::DispatchModule>(this);
}

void PromoteSystemShopView::OnDestroy() {
    GameDirector::Events().RemoveEventHandler<&PromoteSystemShopView::Dispatch>(this);
    GameDirector::Events().RemoveEventHandler<&PromoteSystemShopView::DispatchModule>(this);
}

void PromoteSystemShopView::Show() {
    View::Show();
    DSystem& game = *DSystem::instance();
    // Claims the state only when it is free. Opened during another sub-map state, the page leaves
    // that one alone, and Hide gives back no state but its own.
    if (game.subMapState() == SubMapState::MAP_STATE_NONE)
        game.SetSubMapState(SubMapState::MAP_STATE_PROMOTE_SYSTEM_SHOP);
}

void PromoteSystemShopView::Hide() {
    View::Hide();
    DSystem& game = *DSystem::instance();
    if (game.subMapState() == SubMapState::MAP_STATE_PROMOTE_SYSTEM_SHOP)
        game.SetSubMapState(SubMapState::MAP_STATE_NONE);
}

// ---- Tabs

void PromoteSystemShopView::Refresh() {
    const Tab tab{GetState()->promoteSystemShopData.curTab};
    // The module tokens show on both module tabs, the tech tokens on TECH_SHOP alone; on TECH_BOX
    // neither group shows.
    const bool isOfModules = tab == Tab::MODULE_SHOP || tab == Tab::MODULE_BOX;
    _notiModuleBox->SetActive(false);
    _notiTechBox->SetActive(false);
    _groupModuleToken->SetActive(isOfModules);
    _groupTechToken->SetActive(tab == Tab::TECH_SHOP);
    _lbModuleTokenButton->SetText(tab == Tab::MODULE_BOX ? "USE" : "GET MORE");
    _lbTechTokenButton->SetText("GET MORE");
    // The shop's items are set up only when their tab is open, but then at every refresh.
    if (tab == Tab::MODULE_SHOP) _moduleShopCtrl->InitItems();
    if (isOfModules) CheckActiveBtnRecycle();
    // The tab's number is its place in both lists, so their order must follow the enum. Tab 2
    // switches on the third entry of each and switches off the rest.
    for (const auto* parts : {&_tabsContens, &_tabsSelect})
        for (int i = 0; i < std::ssize(*parts); ++i) (*parts)[i]->SetActive(i == static_cast<int>(tab));
}

void PromoteSystemShopView::OnTabChange(int tab) {
    // Pressing the open tab does nothing, not even a sound.
    if (tab != GetState()->promoteSystemShopData.curTab) GoTo(Tab{tab});
}

void PromoteSystemShopView::GoTo(Tab tab) {
    // Must come before Refresh, which reads the tab back from the state.
    GetState()->UpdatePromoteSystemShopData(static_cast<int>(tab));
    SoundManager::instance()->PlayAudio2D(EffectID::MedalItemClick);
    Refresh();
}

// The tokens' button leads from the boxes to the shop, and back.
void PromoteSystemShopView::OnModuleTokenClick() {
    // MODULE_SHOP leads to MODULE_BOX, and any other tab leads to MODULE_SHOP.
    GoTo(Tab{GetState()->promoteSystemShopData.curTab} == Tab::MODULE_SHOP ? Tab::MODULE_BOX
                                                                           : Tab::MODULE_SHOP);
}
void PromoteSystemShopView::OnTechTokenClick() {
    GoTo(Tab{GetState()->promoteSystemShopData.curTab} == Tab::TECH_SHOP ? Tab::TECH_BOX : Tab::TECH_SHOP);
}

void PromoteSystemShopView::MoreToken() { SoundManager::instance()->PlayAudio2D(EffectID::TechClick); }
void PromoteSystemShopView::GunTokenInfo() { ExplainTokens(10475, 10476, 10477); }
void PromoteSystemShopView::TechTokenInfo() { ExplainTokens(10478, 10479, 10480); }

// ---- What happens elsewhere

void PromoteSystemShopView::Dispatch(const TechSlotUIActionEvent& event) {
    if (event.ActionType == TechSlotUIAction::ModuleBoxNotiChange) _notiModuleBox->SetActive(false);
    if (event.ActionType == TechSlotUIAction::TechBoxNotiChange) _notiTechBox->SetActive(false);
}

void PromoteSystemShopView::DispatchModule(const WeaponShopUIActionEvent& event) {
    // A refresh of fragments can bring the first one or take the last, so the button is checked
    // again without redrawing the page.
    if (event.ActionType == WeaponShopUIAction::RefreshFragment) CheckActiveBtnRecycle();
}

void PromoteSystemShopView::CheckActiveBtnRecycle() { _btnRecycle->SetActive(DSystem::HaveAnyFragments()); }

}  // namespace Orvale
