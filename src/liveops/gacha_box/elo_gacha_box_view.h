#pragma once

#include <array>
#include <optional>
#include <vector>

#include "engine/ui/canvas_particles.h"
#include "liveops/event_screen.h"

namespace Orvale {

class RewardCell;

// The gacha box event: boxes for gold, alone or ten at a time, and the level that they raise.
class ELO_GachaBoxView : public EventScreen {
    DESCRIBED(EventScreen)
public:
    static inline engine::Ref<ELO_GachaBoxView> Instance;

    ELO_GachaBoxView();

    engine::Ref<engine::Image> imgBoxCenter;  // where money flies from

private:
    struct Level {
        int level = 0, points = 0;
    };
    void OnCreate() override;
    void OnFrame() override;
    void PreRender() override;
    void Refresh() override;
    void ShowLevel(Level now);
    void OnClickPlay(int boxes);
    void OpenBoxes(int boxes);
    engine::Routine<> PlayAnimIncreaseProgress(int level, int points);
    void OnButtonShowRewardInfo();
    void OnButtonShowProbability();

    engine::Ref<engine::Label> txtLevel, txtLevelProgress, txtPriceX10;
    engine::Ref<engine::Image> imgLevelProgress;
    engine::Ref<engine::Button> btnPlayX1, btnPlayX10;
    std::optional<Level> levelBefore;  // that of before the last boxes, until he has seen the bar rise
    bool hasUnclaimed = false;
};

// The box opens, and shows what was in it.
class ELO_GachaBoxClaimRewardView : public View {
    DESCRIBED(View)
public:
    static inline engine::PerRun<bool> Reset;  // a new box; else it comes back from a reward's own screen

    void Hide() override;
    std::string GetBackWarning() const override;

private:
    void PreRender() override;
    void OnFrame() override;
    void OnClickMainButtonOpenGacha();
    engine::Routine<> Reveal();
    void ShowSingle();
    void RefreshGroupButtons();
    void OnButtonClaim();
    void OnButtonClaimX10();
    static engine::Routine<> ClaimAll();
    static void Close();
    void OnButtonEquip();
    void OnButtonBuyGunToUnlockSkin();

    engine::Ref<engine::Image> box3dImage, item;
    engine::Ref<engine::Button> btnOpen, btnClaimX10, btnEquip, btnBuyGun;
    engine::Ref<engine::SceneObject> groupReward, groupButtons, equippedGO, imgGlow, posRewardBegin,
        posRewardEnd;
    engine::Ref<engine::Label> txtGunSkinName, txtAmount, txtReward10Boxes;
    engine::Ref<engine::CanvasGroup> groupTittle, groupRewardX10;
    engine::Ref<engine::CanvasParticles> appearFX;
    engine::ListOf<RewardCell> rewardsX10;
};

// ---- What the box can hold

class ELO_GachaBoxLevelUp : public View {
    DESCRIBED(View)
    void PreRender() override;
    void OnButtonClose();

    engine::Ref<engine::Label> txtLevelBeforeValue, txtLevelAfterValue;
    std::vector<engine::Ref<engine::Label>> txtProbabilityBefore, txtProbabilityAfter;  // by rarity
};

class ELO_GachaBoxProbability : public View {
    DESCRIBED(View)
    void PreRender() override;
    void OnButtonClose();

    engine::Ref<engine::Label> txtLevel;
    std::vector<engine::Ref<engine::Label>> txtProbability;  // by rarity
};

// A prize that the box can hold, and how likely it is.
class ELO_GachaBoxReward : public engine::Component {
    DESCRIBED(engine::Component)
public:
    engine::Ref<RewardCell> cell;
    engine::Ref<engine::Label> txtRate;
};

class ELO_GachaBoxRewardInfo : public View {
    DESCRIBED(View)
    void PreRender() override;
    void OnButtonClose();

    engine::ListOf<ELO_GachaBoxReward> gachaBoxRewards;
};

}  // namespace Orvale
