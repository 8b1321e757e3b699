#pragma once

#include <vector>

#include "engine/animation/animator.h"
#include "engine/animation/clip_player.h"
#include "engine/render/sprite.h"
#include "engine/render/stage.h"
#include "engine/render/world_text.h"
#include "engine/scene/template.h"
#include "engine/ui/image.h"
#include "meta/boxes/box_item_data.h"

namespace Orvale {

struct GachaItemCardUIData;

// The card that comes out of a box.
class Card3D : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const GachaItemCardUIData& card);

    Orvale::CardRarity CardRarity = Orvale::CardRarity::Common;

private:
    void OnEndCardAnim();
    void OnCardAppear();

    engine::Ref<engine::WorldText> txtCardName, txtQuantity, txtRarity, txtNew;
    engine::Ref<engine::Sprite> imgBG, imgCard, imgRarityTag, imgTagNew, imgRays;
};

// A pack of cards of one rarity, in place of a box.
class CardGacha3D : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void Init(const engine::Ref<engine::Picture>& texture);

    engine::Ref<engine::ClipPlayer> animation;

private:
    std::vector<engine::Ref<engine::Visual>> meshRenderers;
};

struct BoxMap {
    DESCRIBED_RECORD()
    BoxType boxType = BoxType::NONE;
    engine::Ref<engine::ClipPlayer> animation;
};

struct CardMap {
    DESCRIBED_RECORD()
    CardRarity cardRarity = CardRarity::Common;
    engine::Ref<engine::Picture> texture;
};

// A stage on which a box drops, seen in a picture as large as the screen.
class BoxStage : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void ShowIn(engine::Image& view);  // each frame, as the window can change its shape
    void Hide() { Object().SetActive(false); }

protected:
    void Raise();  // shows it from its beginning
    void OnHitGround();

    engine::Ref<engine::Animator> animator;

private:
    std::vector<engine::Vec2> FoVMaps;  // the screen's aspect and the field of view, at both ends
    engine::Ref<engine::SceneObject> hitGroundParticle;
};

// The box drops, bursts, and gives up its cards one by one. The clips call back.
class BoxGacha3DController : public BoxStage {
    DESCRIBED(BoxStage)
public:
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, Reset = 1, Open = 2, End = 3)

    static engine::Ref<BoxGacha3DController> Instance();  // absent until the cards' bundle is there
    static void Create(const engine::Template& original);

    void Play(const BoxItemData* box);  // without one it only shows cards
    void OpenBox();
    void SetCard(int index, const GachaItemCardUIData& card);  // the first waits for the box to burst
    bool IsCardPlaying() const { return awaitsFirstCard || cardAnim->IsPlaying(); }
    void EndCardAnim();
    void ShowAllCard();

private:
    void SetBoxState(MyState state);
    void EndBoxAnim();
    void PlayCardAnim();

    std::vector<BoxMap> boxMaps;
    std::vector<CardMap> cardMaps;
    engine::Ref<CardGacha3D> cardGacha3D;
    engine::Ref<engine::ClipPlayer> cardAnim, boxAnim;
    engine::Ref<Card3D> card3D;
    engine::Ref<engine::Sprite> BGLegendary;
    bool awaitsFirstCard = false;
};

}  // namespace Orvale
