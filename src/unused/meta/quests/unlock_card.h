#pragma once

#include <string_view>

#include "engine/ui/widgets.h"

namespace Orvale {

// One thing that the next level brings, on the quest screen's strip. Its two kinds differ in where their
// pictures come from and in how they write a count.
class UnlockCard : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowGun(std::string_view picName);
    void ShowpArmor();
    void ShowpMoney(std::string_view sprite, int amount);
    void ShowBoost(std::string_view sprite, int count, std::string_view caption);

protected:
    virtual void ShowPicture(engine::Image& icon, std::string_view atlas, std::string_view sprite) = 0;
    virtual void FitArmor() = 0;
    virtual void ShowCount(int count) = 0;

    engine::Ref<engine::Image> iconGun, iconItem;
    engine::Ref<engine::Label> lbNum, lbInfo, lbX;

private:
    void Fill(engine::Image& icon, std::string_view atlas, std::string_view sprite, std::string_view info);
};

// The older kind: pictures at their own size, and the "x" in a label of its own.
class UnlockItemControl : public UnlockCard {
    DESCRIBED(UnlockCard)
private:
    void ShowPicture(engine::Image& icon, std::string_view atlas, std::string_view sprite) override;
    void FitArmor() override { iconGun->Box().SetSize({200, 200}); }
    void ShowCount(int count) override;
};

class QuestUnlockItem : public UnlockCard {
    DESCRIBED(UnlockCard)
private:
    void ShowPicture(engine::Image& icon, std::string_view atlas, std::string_view sprite) override;
    void FitArmor() override { iconGun->Object().SetLocalScale(engine::Vec3::One() * 0.5f); }
    void ShowCount(int count) override { lbNum->SetText("x {0}", count); }
};

}  // namespace Orvale
