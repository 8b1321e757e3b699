#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/ui/widgets.h"
#include "terms/rarity.h"

namespace Orvale {

struct Prize;

// A tile of the kit (docs/ui.md) that shows a prize: its picture, its amount, and a colour for its rarity. A
// template adds it with "use": "RewardCell". A tap opens a tooltip that describes the prize.
class RewardCell : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class Mark { None, Claimed, Locked };

    // The tile has the colour of `rarity`. Without a rarity, it has that of WorthOf(prize).
    void Show(const Prize& prize, std::optional<Rarity> rarity = {});
    void ShowUnknownSkin(Rarity rarity);  // a picture that stands for any gun or skin
    void SetMark(Mark mark);
    // Only scales the picture.
    void SetScale(float scale) { Picture->Object().SetLocalScale(engine::Vec3::One() * scale); }

    // ---- For screens that show a prize in another way
    static void ShowPicture(engine::Image& image, const Prize& prize);
    static std::string NameOf(const Prize& prize);
    static std::string AmountOf(const Prize& prize);  // "16,000"; empty for a single skin, gun or box
    static Rarity WorthOf(const Prize& prize);        // how precious a prize of this kind looks
    static engine::Colour ColourOf(Rarity rarity);
    // Opens the tooltip. Call it when the player presses the cell: the tooltip closes when he lets go.
    static void ShowTip(engine::SceneObject& cell, const Prize& prize);

private:
    void Begin(const Prize& prize, Rarity rarity);
    void OnPress();

    engine::Ref<engine::Image> Picture;
    engine::Ref<engine::Label> Text;
    engine::Ref<engine::SceneObject> Claimed, Locked;
    std::shared_ptr<const Prize> shown;  // the prize
};

}  // namespace Orvale
