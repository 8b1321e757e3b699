#pragma once

#include <vector>

#include "config/tables/shop/config_promotion_packs.h"
#include "engine/ui/image.h"
#include "engine/ui/text_widget.h"
#include "shop/map_offers/map_offer_icon.h"

namespace Orvale {

// A pack on the map, with the time that is left for it.
class OfferIconWorldMap : public MapOfferIcon {
    DESCRIBED(MapOfferIcon)
public:
    void SetPromotionOffer(const ConfigPromotionPacksRecord* pack) { promoPack = pack; }
    static std::string_view GetIcon(const ConfigPromotionPacksRecord& pack);

private:
    bool CheckActive() override;
    void Refresh() override;
    void OnButtonIconClick() override;

    engine::Ref<engine::Image> iconOffer;
    engine::Ref<engine::SceneObject> groupRemainTime;
    engine::Ref<engine::Label> txtName, txtRemainTime;
    const ConfigPromotionPacksRecord* promoPack = nullptr;
};

// The packs on the map: those that ConfigPromotionOfferOnMap ranks highest among what the store has now.
class OfferIconGroup : public engine::Component {
    DESCRIBED(engine::Component)
public:
    using Packs = std::vector<ConfigPromotionPacksRecord*>;
    static inline engine::Ref<OfferIconGroup> Instance;
    static Packs GetListOfferWorldMap(const Packs& packs, std::size_t maxLength);

    void Init();  // chooses anew, also whenever the map shows
    bool HasFreePlace() const;

private:
    void OnCreate() override;
    void OnDestroy() override;
    void OnEnable() override;
    void OnFrame() override;

    engine::Ref<engine::Image> imgBG;
    std::vector<engine::Ref<OfferIconWorldMap>> lstIcons;
};

}  // namespace Orvale
