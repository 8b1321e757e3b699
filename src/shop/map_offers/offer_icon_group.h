#pragma once

#include <vector>

#include "config/tables/shop/config_promotion_packs.h"
#include "engine/ui/image.h"
#include "engine/ui/text_widget.h"
#include "shop/map_offers/map_offer_icon.h"

namespace Orvale {

// An icon on the map that offers a pack, and shows how long it is still on offer.
class OfferIconWorldMap : public MapOfferIcon {
    DESCRIBED(MapOfferIcon)
public:
    void SetPromotionOffer(const ConfigPromotionPacksRecord* pack) { promoPack = pack; }
    static std::string_view GetIcon(const ConfigPromotionPacksRecord& pack);  // the picture for this pack

private:
    bool CheckActive() override;
    void Refresh() override;
    void OnButtonIconClick() override;

    engine::Ref<engine::Image> iconOffer;
    engine::Ref<engine::SceneObject> groupRemainTime;
    engine::Ref<engine::Label> txtName, txtRemainTime;
    const ConfigPromotionPacksRecord* promoPack = nullptr;  // null hides the icon
};

// The icons for packs on the map. ConfigPromotionOfferOnMap says which of the packs that the shop sells now
// get an icon.
class OfferIconGroup : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Packs = std::vector<ConfigPromotionPacksRecord*>;
    static inline engine::Ref<OfferIconGroup> Instance;
    // Chooses from `packs` those that get an icon, at most `maxLength`.
    static Packs GetListOfferWorldMap(const Packs& packs, std::size_t maxLength);

    void Init();                // chooses the packs anew; the map calls this whenever it shows
    bool HasFreePlace() const;  // whether one of the icons is hidden, because it has no pack to show

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnEnable() override;
    void OnFrame() override;

    engine::Ref<engine::Image> imgBG;  // the background of the icons; hidden if there are none
    std::vector<engine::Ref<OfferIconWorldMap>> lstIcons;
};

}  // namespace Orvale
