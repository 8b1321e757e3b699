#include <algorithm>

#include "battle/fast_collider.h"
#include "core/list_extensions.h"
#include "core/state_machine.h"
#include "effects/effect_pool_manager.h"
#include "effects/sound_manager.h"
#include "engine/animation/animator.h"
#include "engine/core/random.h"
#include "engine/core/time.h"
#include "engine/render/camera.h"
#include "engine/render/solids.h"
#include "game/game_hub.h"
#include "player/player_controller.h"
#include "terms/effect_id.h"
#include "zombies/bosses/boss_frame.h"
#include "zombies/bosses/boss_look.h"
#include "zombies/bosses/played_state.h"
#include "zombies/classic/zombie_classic.h"
#include "zombies/first_blow.h"
#include "zombies/kinds/thrown_ring.h"

namespace Orvale {

using engine::Time, engine::Vec3;
using Phase = StateMachine::Phase;

class ZombieGiantSnake;

// One of the snake's heads. Its code only sets the animator's parameters, and the state machine follows the
// clip that the animator then plays.
//
// Before a head strikes, its neck glows and has a marker. Two hits on the neck stop the blow, and the head
// goes into cover. The first blow of the snake is harder to stop: it needs more hits, and the head dies only
// after the blow, even if it has no health left.
class ZombieGiantSnakeHead : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetState(ZombieState state);  // Idle lets the head rise, and ClimbDown sends it into cover
    void setAttack() { Play("Attack"); }
    void setBeHit() { Play("BeHit"); }
    void setDead();
    // The head's clips call this when a blow lands: "hit" is a bite, and "poison" spits at the player.
    void OnHit(const std::string& attackName);
    void UpdateSpeed();                           // lets the clips follow the snake's speed
    void Struck(ZombiePart part, double damage);  // a shot has hit this head
    bool Has(const ZombiePartDetectOnHit& detector) const;
    bool Has(ZombiePart part) const {
        return std::ranges::any_of(colliders, [part](const auto& own) { return own->part == part; });
    }
    const engine::Ref<ZombiePartDetectOnHit>& PartOf(ZombiePart part) const;  // the head must have this part
    bool IsIn(ZombieState state) const { return sm.IsCurrentState(state); }
    void Renew(double health);  // for a new fight

    engine::Ref<ZombieGiantSnake> snake;
    double hp = 0;  // the head's share of the snake's health
    StateMachine sm;
    ThrownRing poison;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override { poison.DestroyAll(); }

    bool StrikesFirst() const;  // whether no head of the living snake has struck yet
    void Play(std::string_view trigger);
    void RandomAnim();  // chooses one of two clips for the next states
    void setCollider(bool on);
    void StateHide(StateMachine&, Phase phase);
    void StateIdle(StateMachine&, Phase phase);
    void StateAttack(StateMachine&, Phase phase);
    void StateBeHit(StateMachine&, Phase phase);
    void StateDead(StateMachine&, Phase phase);

    engine::Ref<engine::Animator> anim;
    engine::Ref<engine::Solids> seam;  // the ring around its neck that glows before a blow
    std::vector<engine::Ref<ZombiePartDetectOnHit>> colliders;
    engine::Ref<engine::SceneObject> mark_point;  // the marker on its neck

    // How many hits on the neck stop a blow, and how many stop the snake's first one.
    static constexpr int kHits = 2, kHitsAtFirst = 12;
    int knockback = 0;       // how many more hits the current blow can take; below 0 the blow is stopped
    bool isFalling = false;  // whether the head is dying or dead
};

// The giant snake: many heads on long necks, which come out of one nest. Shots take health from the snake,
// and the same amount from the head that they hit. A head dies when its share is used up, and the snake when
// all of its health is.
//
// Some heads are out, and the others are in cover. Every three seconds one of those that are out strikes.
class ZombieGiantSnake final : public ZombieClassic {
    DESCRIBED(ZombieClassic)
public:
    static constexpr BossEnd kEnd{.blast = 1.5f, .removal = 6};   // seconds after its death
    static constexpr float ATTACK_TIMER = 3, kAppearSeconds = 2;  // seconds
    static constexpr int kHeadsAtFirst = 5;
    FirstBlow first;  // tells whether a head has struck in this fight

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::GiantSnake; }
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    void CacheStateManager() override {}
    void InitMeshes() override {}
    bool isImmune() override { return sm && sm->IsCurrentState(ZombieState::Appear); }
    ZombieState GetCurrentState() const override {
        return sm ? ZombieState{sm->cur_state()} : ZombieState::None;
    }
    PartRef OpenPart() const override;
    PartRef GetPart(ZombiePart part) const override;  // the part of the head that HeadThatIsOut gives
    void ListDetectExplosion() override;
    bool CheckAimablePart(const ZombiePartDetectOnHit& part) override { return &part == OpenPart().Get(); }
    void CheckAimablePart(std::vector<engine::Ref<FastCollider>>& colliders) override;

private:
    using Head = engine::Ref<ZombieGiantSnakeHead>;

    void PrepareStates() override;
    void ShowModel() override {}
    void Enter(AppearanceType) override;
    void OnFrame() override;

    void StateAppear(StateMachine&, Phase phase);
    void StateIdle(StateMachine&, Phase phase);
    void StateDead(StateMachine&, Phase phase);
    void InitHeads();
    void popHead();              // lets a head come out of its cover
    void UpdateHeadHp();         // takes the damage of skills from a head
    void UpdateHeadCollider();   // tells the rest of the game where the snake's head is
    Head HeadThatIsOut() const;  // the head that strikes, else a living head that is out, else null
    void OnHeadStateChanged(StateMachine& state);
    void OnPartHit(const ZombiePartDetectOnHit& part, double damage);

    std::optional<StateMachine> sm;
    float timer = 0;  // seconds until the entrance is over, and later until the next blow
    // `attackingHeads` are the living heads that are out. A dead head is only in `heads`.
    std::vector<Head> heads, hidingHeads, attackingHeads;
    Head lastHeadGotDam;  // the head that was hit last
};
DESCRIBE(ZombieGiantSnake)
DESCRIBE(ZombieGiantSnakeHead, anim, seam, poison, OnHit)

// ---- The snake

void ZombieGiantSnake::PrepareStates() {
    BossFrame::Join(*this);
    sm.emplace();
    sm->RegisterState(ZombieState::Appear, this, &ZombieGiantSnake::StateAppear);
    sm->RegisterState(ZombieState::Idle, this, &ZombieGiantSnake::StateIdle);
    sm->RegisterState(ZombieState::Dead, this, &ZombieGiantSnake::StateDead);
}

void ZombieGiantSnake::Enter(AppearanceType) {
    Appear(AnimAppearType::Jump);
    if (heads.empty()) {
        heads = Object().GetAllBelow<ZombieGiantSnakeHead>(/*withInactive=*/true);
        for (const Head& head : heads)
            head->sm.OnStateChanged.Add([this](StateMachine& state) { OnHeadStateChanged(state); });
        OnZombiePartHit.Add([this](ZombiePartDetectOnHit* part, double damage) {
            if (part) OnPartHit(*part, damage);
        });
    }
    // OnSpeedChanged loses its handlers at each death, so every life adds them again.
    for (const Head& head : heads) OnSpeedChanged.Add([head] { head->UpdateSpeed(); });
    SetMoveSpeed(originalSpeed);
    sm->SwitchState(ZombieState::Appear);
}

void ZombieGiantSnake::OnFrame() {
    if (!StepTowardsAction()) return;
    if (isDead()) sm->SwitchState(ZombieState::Dead);
    sm->Update(Time::Delta());
    UpdateHeadCollider();
    ZombieBase::OnFrame();
}

void ZombieGiantSnake::StateAppear(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) {
        timer = kAppearSeconds;
        Object().SetPlace(zombieStartPos, engine::Rotation::Euler(0, zombieRotateY, 0));
        BossFrame::Tread(*this);
        SoundManager::instance()->PlayAudio2D(EffectID::ButcherHowl);  // several bosses share this sound
        InitHeads();
        for (int i = 0; i < kHeadsAtFirst; ++i) popHead();
        // The five heads are chosen at random. But heads 1 and 2 always begin in cover, so only three to five
        // heads come out.
        for (const std::size_t hidden : {1, 2}) {
            const Head& head = heads.at(hidden);
            head->SetState(ZombieState::ClimbDown);
            const bool wasChosen = std::erase(attackingHeads, head) > 0;
            if (wasChosen) hidingHeads.push_back(head);
        }
    }
    if (phase != Phase::Update) return;
    timer -= machine.deltaTime();
    if (timer <= 0) machine.SwitchState(ZombieState::Idle);
}

void ZombieGiantSnake::StateIdle(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) timer = 0;
    if (phase != Phase::Update) return;
    UpdateHeadHp();
    timer -= machine.deltaTime();
    if (timer > 0) return;
    timer = ATTACK_TIMER;
    ListExtensions::Shuffle(attackingHeads);
    const auto idle =
        std::ranges::find_if(attackingHeads, [](const Head& head) { return head->IsIn(ZombieState::Idle); });
    if (idle != attackingHeads.end()) (*idle)->setAttack();
}

void ZombieGiantSnake::StateDead(StateMachine&, Phase phase) {
    if (phase != Phase::Enter) return;
    for (const Head& head : attackingHeads) head->hp = 0;
    BossFrame::Fall(*this, kEnd);
}

// ---- Its heads

void ZombieGiantSnake::InitHeads() {
    for (const Head& head : heads) head->Renew(totalHP / static_cast<double>(heads.size()));
    lastHeadGotDam = nullptr;
    attackingHeads.clear();
    hidingHeads = heads;
    ListExtensions::Shuffle(hidingHeads);
}

void ZombieGiantSnake::popHead() {
    if (hidingHeads.empty()) return;
    const Head head = hidingHeads.back();
    hidingHeads.pop_back();
    attackingHeads.push_back(head);
    head->SetState(ZombieState::Idle);
}

// A head that hides or dies is no longer out. If it was the last one, another comes out.
void ZombieGiantSnake::OnHeadStateChanged(StateMachine& state) {
    const auto found =
        std::ranges::find_if(attackingHeads, [&](const Head& head) { return &head->sm == &state; });
    const bool isHiding = state.IsCurrentState(ZombieState::ClimbDown);
    const bool isDying = state.IsCurrentState(ZombieState::Dead);
    if (found == attackingHeads.end() || (!isHiding && !isDying)) return;
    if (isHiding) hidingHeads.push_back(*found);
    attackingHeads.erase(found);
    if (attackingHeads.empty() && !isDeadAlready) popHead();
}

void ZombieGiantSnake::OnPartHit(const ZombiePartDetectOnHit& part, double damage) {
    const auto struck =
        std::ranges::find_if(attackingHeads, [&](const Head& head) { return head->Has(part); });
    if (struck == attackingHeads.end()) return;
    lastHeadGotDam = *struck;
    lastHeadGotDam->Struck(part.part, damage);
}

// Skills and explosions hurt the snake, but hit no head. The head that was hit last loses that health.
void ZombieGiantSnake::UpdateHeadHp() {
    double sum = 0;
    for (const Head& head : heads) sum += std::max(head->hp, 0.0);
    if (CurTotalHP() < sum && lastHeadGotDam)
        lastHeadGotDam->hp = std::max(lastHeadGotDam->hp - (sum - CurTotalHP()), 0.0);
}

// `headCollider` and `headPart` tell the rest of the game where the snake's head is. The collider belongs to
// the first living head, even if only heads in cover are left.
void ZombieGiantSnake::UpdateHeadCollider() {
    headCollider = nullptr;
    for (const auto* group : {&attackingHeads, &hidingHeads})
        for (const Head& head : *group)
            if (!headCollider && head->hp > 0) headCollider = head->PartOf(ZombiePart::Head)->fastCollider;
    if (const Head head = HeadThatIsOut()) headPart = head->PartOf(ZombiePart::Head);
}

ZombieGiantSnake::Head ZombieGiantSnake::HeadThatIsOut() const {
    for (const Head& head : attackingHeads)
        if (head->IsIn(ZombieState::Attack)) return head;
    const auto living = std::ranges::find_if(attackingHeads, [](const Head& head) { return head->hp > 0; });
    return living == attackingHeads.end() ? nullptr : *living;
}

// The best place to shoot at is the neck of a head that strikes (the part BodyBelow), else a head.
ZombieBase::PartRef ZombieGiantSnake::OpenPart() const {
    const Head head = HeadThatIsOut();
    if (!head) return ZombieClassic::OpenPart();
    return head->PartOf(head->IsIn(ZombieState::Attack) ? ZombiePart::BodyBelow : ZombiePart::Head);
}

ZombieBase::PartRef ZombieGiantSnake::GetPart(ZombiePart part) const {
    const Head head = HeadThatIsOut();
    return head && head->Has(part) ? head->PartOf(part) : ZombieClassic::GetPart(part);
}

// Lists the parts of all heads, so that explosions can reach them.
void ZombieGiantSnake::ListDetectExplosion() {
    for (const PartRef& part : Object().GetAllBelow<ZombiePartDetectOnHit>(/*withInactive=*/true))
        listDetectExplosion.push_back(part->Object());
}

void ZombieGiantSnake::CheckAimablePart(std::vector<engine::Ref<FastCollider>>& colliders) {
    if (const PartRef open = OpenPart()) colliders.push_back(open->fastCollider);
}

// ---- A head

void ZombieGiantSnakeHead::OnCreate() {
    snake = Object().GetAbove<ZombieGiantSnake>();
    colliders = Object().GetAllBelow<ZombiePartDetectOnHit>(/*withInactive=*/true);
    mark_point = engine::Template::Named("Prefab/Zombie/Zombie_MarkPoint")->Clone(&Object());
    mark_point->SetActive(false);
    sm.RegisterState(ZombieState::ClimbDown, this, &ZombieGiantSnakeHead::StateHide);
    sm.RegisterState(ZombieState::Idle, this, &ZombieGiantSnakeHead::StateIdle);
    sm.RegisterState(ZombieState::Dead, this, &ZombieGiantSnakeHead::StateDead);
    sm.RegisterState(ZombieState::Attack, this, &ZombieGiantSnakeHead::StateAttack);
    sm.RegisterState(ZombieState::BeHit, this, &ZombieGiantSnakeHead::StateBeHit);
}

void ZombieGiantSnakeHead::Renew(double health) {
    hp = health;
    isFalling = false;
    constexpr int kNoState = -1;
    for (const char* trigger : {"Attack", "BeHit", "Dead"}) anim->ResetTrigger(trigger);
    anim->CrossFade("Hidden", /*seconds=*/0);
    sm.SwitchState(kNoState);
    setCollider(false);
}

bool ZombieGiantSnakeHead::Has(const ZombiePartDetectOnHit& detector) const {
    return std::ranges::any_of(colliders, [&](const auto& own) { return own == &detector; });
}

const engine::Ref<ZombiePartDetectOnHit>& ZombieGiantSnakeHead::PartOf(ZombiePart part) const {
    return *std::ranges::find_if(colliders, [part](const auto& own) { return own->part == part; });
}

void ZombieGiantSnakeHead::setCollider(bool on) {
    for (const auto& detector : colliders) detector->fastCollider->isActive = on;
}

void ZombieGiantSnakeHead::Struck(ZombiePart part, double damage) {
    hp -= damage;
    if (part == ZombiePart::BodyBelow) --knockback;
}

bool ZombieGiantSnakeHead::StrikesFirst() const { return !snake->isDead() && snake->first.IsAhead(*snake); }

void ZombieGiantSnakeHead::UpdateSpeed() { anim->SetSpeed(snake->moveSpeed); }

// PrimaryAnim chooses how the head waits and dies, and SecondaryAnim whether it bites or spits.
void ZombieGiantSnakeHead::RandomAnim() {
    anim->SetInt("PrimaryAnim", engine::Random::Range(0, 2));
    anim->SetInt("SecondaryAnim", engine::Random::Range(0, 2));
}

void ZombieGiantSnakeHead::SetState(ZombieState state) {
    RandomAnim();
    anim->SetInt("State", engine::Index(state));
}

void ZombieGiantSnakeHead::Play(std::string_view trigger) {
    RandomAnim();
    anim->SetTrigger(trigger);
}

void ZombieGiantSnakeHead::setDead() {
    if (std::exchange(isFalling, true)) return;
    EffectPoolManager::instance()->SpawnEffAt("Effects/Ef_ZombieBoomExplosion_01",
                                              mark_point->Position() - Vec3::Up());
    Play("Dead");
}

void ZombieGiantSnakeHead::OnFrame() {
    constexpr Played<ZombieState> kPlaying[] = {
        {"Idle_1", ZombieState::Idle},     {"Idle_2", ZombieState::Idle}, {"Die_1", ZombieState::Dead},
        {"Die_2", ZombieState::Dead},      {"Behit", ZombieState::BeHit}, {"Pre-attack", ZombieState::Attack},
        {"GetOff", ZombieState::ClimbDown}};
    if (const auto state = PlayedState(*anim, kPlaying)) sm.SwitchState(*state);
    sm.Update(Time::Delta());
}

// Shots can't hit a head that is in cover.
void ZombieGiantSnakeHead::StateHide(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) setCollider(false);
    if (phase == Phase::Exit) setCollider(true);
}

void ZombieGiantSnakeHead::StateIdle(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) setCollider(true);
    if (phase == Phase::Update && hp <= 0) setDead();
}

// This is the time before a blow, in which the player can stop it.
void ZombieGiantSnakeHead::StateAttack(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) knockback = (StrikesFirst() ? kHitsAtFirst : kHits) - 1;
    mark_point->SetActive(phase != Phase::Exit);
    BossLook::LightSeam(*seam, phase != Phase::Exit);
    if (phase == Phase::Exit) return anim->ResetTrigger("BeHit");
    const auto& neck = PartOf(ZombiePart::BodyBelow)->fastCollider;
    mark_point->SetPlace(neck->colliderNodes.front().GetWorldCenter(),
                         engine::Rotation::Look(GameHub::instance()->player->mainCamera->Object().Forward()));
    if (phase == Phase::Enter) return;
    if (hp <= 0 && !StrikesFirst())
        setDead();
    else if (knockback < 0)
        setBeHit();
}

// A head whose blow was stopped goes into cover.
void ZombieGiantSnakeHead::StateBeHit(StateMachine&, Phase phase) {
    if (phase == Phase::Update && hp <= 0) setDead();
    if (phase == Phase::Exit) anim->SetInt("State", engine::Index(ZombieState::ClimbDown));
}

void ZombieGiantSnakeHead::StateDead(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) setCollider(false);
}

void ZombieGiantSnakeHead::OnHit(const std::string& attackName) {
    // When a blow is stopped, its clip goes on for a moment while the animator fades to the next clip.
    const bool isStopped = snake->isDead() || (hp <= 0 && !StrikesFirst()) || knockback < 0;
    if (isStopped) return;
    snake->first.Land(*snake);
    if (attackName == "hit") {
        BossFrame::SoundBlow();
        return snake->AttackDone();
    }
    poison.Take(*snake, std::trunc(snake->rightAimBoss));  // in spite of its name, the health of the poison
    SoundManager::instance()->PlayAudio2D(EffectID::fire_explosion);
    poison.Throw(*snake);
}

}  // namespace Orvale
