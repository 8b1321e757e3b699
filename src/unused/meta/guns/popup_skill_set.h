/*
 * Declares the button that reports on a skill set, the popup that lists its items and the cell for
 * one item. The button turns a gun's skin or a glove into a DamageType and leaves it in the
 * popup's static skillType. A press runs the callback given to Setup, which decides what opens.
 */
#pragma once

#include <functional>

#include "engine/core/per_run.h"
#include "engine/ui/widgets.h"
#include "meta/equipment/gear_info.h"
#include "skills/frame/skill_manager.h"
#include "ui/view.h"

namespace Orvale {

// The skins and gloves that carry the same skill. Nothing opens these.

struct SkillSetRecord;

class SkillSetItemUI : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Show(const SkillManager::SkillInfo& item);

private:
    engine::Ref<engine::SceneObject> ownedObj, checkObj;
    engine::Ref<engine::Label> itemNameLb;
    engine::Ref<GearIcon> itemImg;
};

// Holds the close handler, which PopupSkillSet inherits.
class PopupSkillSetInfo : public View {
    DESCRIBED(View)
private:
    void OnCloseClick();
};

class PopupSkillSet : public PopupSkillSetInfo {
    DESCRIBED(PopupSkillSetInfo)
public:
    static inline engine::PerRun<DamageType> skillType;  // the set to show; Normal for none

    static bool CheckSkillSetFor(const std::string& gun, int skin);
    static void ShowPopup() {}
    static std::string DetailOf(std::string_view desc);  // of "2;8001;4;8002": a line for each pair
    void PreRender() override;
    void Hide() override;

private:
    engine::Ref<engine::Label> titleLb, ownLb, setDetailLb;
    // Two halves of one item list, filled by PreRender and emptied by Hide.
    engine::ListOf<SkillSetItemUI> firstHalf, secondHalf;
};

class SkillSetButton : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // A later call replaces the callback. Before the first one a press does nothing.
    void Setup(std::function<void()> callback) { onClick = std::move(callback); }
    void Check(const std::string& gun, int skin) { CheckSkill(SkillManager::GetSkillSetOfGun(gun, skin)); }
    // A lone number is a glove; a gun needs its name and a skin.
    void Check(int glove) { CheckSkill(SkillManager::GetSkillSetOfGlove(glove)); }
    void Show(DamageType skill);
    void Hide() { Object().SetActive(false); }
    void ShowPopup();
    void ShowHelp() { ShowPopup(); }
    static std::string CountText(int owned, int all);

private:
    void CheckSkill(DamageType skill);

    engine::Ref<engine::Label> skillsetTxt, amountTxt;
    engine::Ref<engine::SceneObject> openObject;
    std::function<void()> onClick;
};

}  // namespace Orvale
