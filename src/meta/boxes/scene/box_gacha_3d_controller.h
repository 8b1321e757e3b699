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
    // The animation clips of the card call these two functions.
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

// The model for a type of box. `animation` plays the clips of this model.
struct BoxMap {
    DESCRIBED_RECORD()
    BoxType boxType = BoxType::NONE;
    engine::Ref<engine::ClipPlayer> animation;
};

// The picture on a pack of cards of this rarity.
struct CardMap {
    DESCRIBED_RECORD()
    CardRarity cardRarity = CardRarity::Common;
    engine::Ref<engine::Picture> texture;
};

// A small scene of its own in which a box drops to the ground. Its camera draws into a picture, which a popup
// shows over the whole screen.
class BoxStage : public engine::Component {
    DESCRIBED(engine::Component)
public:
    // Has to be called in every frame, because the window's size can change.
    void ShowIn(engine::Image& view);
    void Hide() { Object().SetActive(false); }

protected:
    void Raise();        // shows the stage from the beginning
    void OnHitGround();  // called by the clip in which the box drops

    engine::Ref<engine::Animator> animator;

private:
    // Two pairs for different screens: x is the width divided by the height, and y the field of view in
    // degrees. Between them, the field of view changes evenly.
    std::vector<engine::Vec2> FoVMaps;
    engine::Ref<engine::SceneObject> hitGroundParticle;
};

// Shows the opening of a box of cards. The box drops, bursts, and its cards appear one after another. Some of
// these functions are called by the animation clips, at certain moments.
class BoxGacha3DController : public BoxStage {
    DESCRIBED(BoxStage)
public:
    // What the box does. These are also the names of its clips.
    DESCRIBED_NESTED_ENUM(MyState, int, None = 0, Reset = 1, Open = 2, End = 3)

    // Null until the bundle with the cards is downloaded.
    static engine::Ref<BoxGacha3DController> Instance();
    static void Create(const engine::Template& original);

    void Play(const BoxItemData* box);  // without a box, the stage only shows cards
    void OpenBox();                     // lets the box burst
    // Shows this card. The first card (`index` 0) appears only when the box has burst.
    void SetCard(int index, const GachaItemCardUIData& card);
    bool IsCardPlaying() const { return awaitsFirstCard || cardAnim->IsPlaying(); }
    void EndCardAnim();  // shows the card at rest, even if its animation has not ended yet
    void ShowAllCard();  // hides the box and the card; not used, because the popup hides the whole stage

private:
    void SetBoxState(MyState state);  // plays the box's clip of this name
    void EndBoxAnim();                // removes the box
    void PlayCardAnim();

    std::vector<BoxMap> boxMaps;
    std::vector<CardMap> cardMaps;
    engine::Ref<CardGacha3D> cardGacha3D;
    engine::Ref<engine::ClipPlayer> cardAnim;
    engine::Ref<engine::ClipPlayer> boxAnim;  // moves the current box; null while no box is shown
    engine::Ref<Card3D> card3D;
    engine::Ref<engine::Sprite> BGLegendary;  // lies behind a legendary card
    bool awaitsFirstCard = false;             // whether the box is opening and has not burst yet
};

}  // namespace Orvale
