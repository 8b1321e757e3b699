#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/ui/widgets.h"
#include "terms/rarity.h"

namespace Orvale {

struct Prize;

// A prize as a tile of the kit ("use": "RewardCell"): its picture, how much of it, and a colour for how rare
// it is. A tap tells what it is.
class RewardCell : public engine::Component {
    DESCRIBED(engine::Component)
public:
    enum class Mark { None, Claimed, Locked };

    // Its colour is that of WorthOf(prize), or of the `rarity` by which a box draws it.
    void Show(const Prize& prize, std::optional<Rarity> rarity = {});
    void ShowUnknownSkin(Rarity rarity);  // one of many
    void SetMark(Mark mark);
    void SetScale(float scale) { Picture->Object().SetLocalScale(engine::Vec3::One() * scale); }

    // ---- For screens that show a prize in another way
    static void ShowPicture(engine::Image& image, const Prize& prize);
    static std::string NameOf(const Prize& prize);    // of a skin, a gun, a box, or the sort of thing
    static std::string AmountOf(const Prize& prize);  // "16,000"; empty for a single skin, gun or box
    static Rarity WorthOf(const Prize& prize);
    static engine::Colour ColourOf(Rarity rarity);
    // From the press of a touch area.
    static void ShowTip(engine::SceneObject& cell, const Prize& prize);

private:
    void Begin(const Prize& prize, Rarity rarity);
    void OnPress();

    engine::Ref<engine::Image> Picture;
    engine::Ref<engine::Label> Text;
    engine::Ref<engine::SceneObject> Claimed, Locked;
    std::shared_ptr<const Prize> shown;
};

}  // namespace Orvale
