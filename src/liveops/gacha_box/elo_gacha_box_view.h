#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/ui/canvas_particles.h"
#include "liveops/event_screen.h"

namespace Orvale {

class RewardCell;

// The screen of a gacha box. It sells one box or ten, and shows the box level, which rises with each box.
class ELO_GachaBoxView : public EventScreen {
    DESCRIBED(EventScreen)
public:
    static inline engine::Ref<ELO_GachaBoxView> Instance;

    ELO_GachaBoxView();

    engine::Ref<engine::Image> imgBoxCenter;  // won money flies from here to the player's account

private:
    struct Level {
        int level = 0;
        int points = 0;  // boxes since this level was reached
    };
    void OnCreate() override;
    void OnFrame() override;
    void PreRender() override;
    void Refresh() override;
    void ShowLevel(Level now);
    void OnClickPlay(int boxes);  // asks the player before he buys the boxes
    void OpenBoxes(int boxes);    // pays for the boxes, and opens the screen with their prizes
    // Lets the bar of the box level rise from these old values to the present ones.
    engine::Routine<> PlayAnimIncreaseProgress(int level, int points);
    void OnButtonShowRewardInfo();   // opens ELO_GachaBoxRewardInfo
    void OnButtonShowProbability();  // opens ELO_GachaBoxProbability

    // `txtPriceX10` is the crossed-out price of ten boxes, without the discount.
    engine::Ref<engine::Label> txtLevel, txtLevelProgress, txtPriceX10;
    engine::Ref<engine::Image> imgLevelProgress;
    engine::Ref<engine::Button> btnPlayX1, btnPlayX10;
    // The box level from before the last purchase. The screen goes on showing it while the player looks at
    // his prizes. When he comes back, the bar rises to the new level, and this field becomes empty.
    std::optional<Level> levelBefore;
    // Whether there were unclaimed prizes when the screen opened. They come from an earlier run of the game.
    bool hasUnclaimed = false;
};

// Shows a closed box, which the player opens with a tap, and then the prizes: a single one, or those of ten
// boxes.
class ELO_GachaBoxClaimRewardView : public View {
    DESCRIBED(View)
public:
    // Set this to true before you open the screen, so that the screen begins with a closed box. The value is
    // false when the screen comes back after another screen has presented a prize.
    static inline engine::PerRun<bool> Reset;

    void Hide() override;
    std::string GetBackWarning() const override;

private:
    void PreRender() override;
    void OnFrame() override;
    void OnClickMainButtonOpenGacha();    // opens the box
    engine::Routine<> Reveal();           // waits until the box is open, and then shows what was in it
    void ShowSingle();                    // shows a single prize
    void RefreshGroupButtons();           // the buttons for a single skin
    void OnButtonClaim();                 // for a single prize
    void OnButtonClaimX10();              // for the prizes of ten boxes
    static engine::Routine<> ClaimAll();  // the work of OnButtonClaimX10
    static void Close();
    void OnButtonEquip();
    void OnButtonBuyGunToUnlockSkin();

    // Names with "10" belong to the prizes of ten boxes. The other fields are for a single prize, or for
    // both.
    engine::Ref<engine::Image> box3dImage, item;  // the 3D scene with the box, and a single prize
    engine::Ref<engine::Button> btnOpen, btnClaimX10, btnEquip, btnBuyGun;
    // `groupReward` is only the dark layer behind a single prize. `groupButtons` has the prize's buttons.
    // `equippedGO` is the sign that a skin is equipped.
    engine::Ref<engine::SceneObject> groupReward, groupButtons, equippedGO, imgGlow;
    engine::Ref<engine::SceneObject> posRewardBegin, posRewardEnd;  // the prize flies from one to the other
    engine::Ref<engine::Label> txtGunSkinName, txtAmount, txtReward10Boxes;
    engine::Ref<engine::CanvasGroup> groupTittle, groupRewardX10;  // the title has the name or the amount
    engine::Ref<engine::CanvasParticles> appearFX;
    engine::ListOf<RewardCell> rewardsX10;
};

// ---- Popups with the odds

// Says that the box level has risen, and compares how likely each rarity was before and is now.
class ELO_GachaBoxLevelUp : public View {
    DESCRIBED(View)
    void PreRender() override;
    void OnButtonClose();

    engine::Ref<engine::Label> txtLevelBeforeValue, txtLevelAfterValue;
    std::vector<engine::Ref<engine::Label>> txtProbabilityBefore, txtProbabilityAfter;  // by rarity
};

// Shows how likely each rarity is on the present box level.
class ELO_GachaBoxProbability : public View {
    DESCRIBED(View)
    void PreRender() override;
    void OnButtonClose();

    engine::Ref<engine::Label> txtLevel;
    std::vector<engine::Ref<engine::Label>> txtProbability;  // by rarity
};

// A row of the popup below: a prize that a box can contain, and how likely it is.
class ELO_GachaBoxReward : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<RewardCell> cell;
    engine::Ref<engine::Label> txtRate;
};

// Lists everything that a box can contain.
class ELO_GachaBoxRewardInfo : public View {
    DESCRIBED(View)
    void PreRender() override;
    void OnButtonClose();

    engine::ListOf<ELO_GachaBoxReward> gachaBoxRewards;
};

}  // namespace Orvale
