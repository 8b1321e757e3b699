/*
 * Moves through a list of gloves by arrow or drag, and hangs a glove's particles under a parent
 * object. Both kinds of input end in Step, which changes the chosen index and record and redraws
 * nothing. One clone of particles is kept at a time, in particleUI.
 */
#include "unused/meta/guns/gloves_view.h"

#include "config/tables/guns/config_hand_skin.h"
#include "engine/scene/template.h"
#include "loading/bundle_util.h"
#include "ui/actions/mission_actions.h"
#include "ui/game_director.h"
#include "ui/screens/map/control_map_helper.h"
#include "unused/meta/guns/control_base_skin.h"
#include "unused/meta/guns/select_ui_weapon_view.h"

namespace Orvale {

DESCRIBE(GlovesView, Name, lbSkinIndex, Hint, Detail, Pic, Btn_Use, Btn_Get, Btn_Del_Cheat, Btn_Get_Cheat,
         Btn_SkillSet, _gloveItemsHolder, _snapToScroll, _leftPivot, _rightPivot, BtnPrev_OnClick,
         BtnNext_OnClick, BtnGet_OnClick, BtnUse_OnClick, OnDrag)

void GlovesView::Step(int by) {
    const int count = static_cast<int>(lsGloveSkinRecord.size());
    if (count == 0) return;
    // Adding count keeps the sum from going below zero, so the list wraps both ways: with 5
    // gloves, index 0 and a step of -1 give 4.
    curGloveIndex = (curGloveIndex + by + count) % count;
    curHandSkinRecord = lsGloveSkinRecord[curGloveIndex];
}

void GlovesView::OnDrag(engine::Vec2 delta) {
    if (const int by = SkinBrowser::StepOfDrag(delta)) Step(by);
}

void GlovesView::BtnGet_OnClick() {
    GameDirector::Events().HandleEvent(BattlePreparationUIActionEvent(BattlePreparationUIAction::Close));
    ControlMapHelper::OpenSale();
}

bool GlovesView::CompareIndexInShop(const HandSkinRecord* a, const HandSkinRecord* b) {
    return ControlGloveSkin::CompareIndexInShop(a, b);
}

void GlovesView::CreateParticle(const HandSkinRecord* glove, engine::SceneObject& parent) {
    // The former clone goes first, so a null glove or one without particles leaves none on screen.
    DisableUIParticle();
    if (!glove) return;
    const engine::TemplateRef particles = BundleUtil::LoadParticleUIGlove(glove->picName);
    if (!particles) return;
    particleUI = particles->Clone(&parent);
    particleUI->SetLocalPosition({});
    particleUI->SetLocalScale(engine::Vec3::One());
    particleUI->SetActive(true);
}

void GlovesView::DisableUIParticle() {
    if (particleUI) particleUI->Destroy();
    // Cleared so that a second call does not destroy the same object again.
    particleUI = nullptr;
}

}  // namespace Orvale
