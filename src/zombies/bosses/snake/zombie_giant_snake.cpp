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

// One of the snake's heads. Its animator plays, and its state machine follows what is playing: a head that
// strikes can be hit at the marked neck, and goes into cover after two such hits; the snake's first one takes
// more, and dies only after its blow.
class ZombieGiantSnakeHead : public engine::Component {
    DESCRIBED(engine::Component)
public:
    void SetState(ZombieState state);
    void setAttack() { Play("Attack"); }
    void setBeHit() { Play("BeHit"); }
    void setDead();
    void OnHit(const std::string& attackName);  // called by its clips: "hit" or "poison"
    void UpdateSpeed();
    void Struck(ZombiePart part, double damage);
    bool Has(const ZombiePartDetectOnHit& detector) const;
    bool Has(ZombiePart part) const {
        return std::ranges::any_of(colliders, [part](const auto& own) { return own->part == part; });
    }
    const engine::Ref<ZombiePartDetectOnHit>& PartOf(ZombiePart part) const;
    bool IsIn(ZombieState state) const { return sm.IsCurrentState(state); }
    void Renew(double health);

    engine::Ref<ZombieGiantSnake> snake;
    double hp = 0;
    StateMachine sm;
    ThrownRing poison;

private:
    void OnCreate() override;
    void OnFrame() override;
    void OnDestroy() override { poison.DestroyAll(); }

    bool StrikesFirst() const;  // no head of the snake has struck yet in this life
    void Play(std::string_view trigger);
    void RandomAnim();
    void setCollider(bool on);
    void StateHide(StateMachine&, Phase phase);
    void StateIdle(StateMachine&, Phase phase);
    void StateAttack(StateMachine&, Phase phase);
    void StateBeHit(StateMachine&, Phase phase);
    void StateDead(StateMachine&, Phase phase);

    engine::Ref<engine::Animator> anim;
    engine::Ref<engine::Solids> seam;
    std::vector<engine::Ref<ZombiePartDetectOnHit>> colliders;
    engine::Ref<engine::SceneObject> mark_point;

    static constexpr int kHits = 2, kHitsAtFirst = 12;  // that end a blow
    int knockback = 0;
    bool isFalling = false;
};

// The giant snake: many necks out of one nest. It has health of its own; each head dies with its share of it.
class ZombieGiantSnake final : public ZombieClassic {
    DESCRIBED(ZombieClassic)
public:
    static constexpr BossEnd kEnd{.blast = 1.5f, .removal = 6};
    static constexpr float ATTACK_TIMER = 3, kAppearSeconds = 2;
    static constexpr int kHeadsAtFirst = 5;
    FirstBlow first;

    ZombieModel ZOMBIE_TYPE() const override { return ZombieModel::GiantSnake; }
    RagdollBoneType GetRagDollBoneType() const override { return RagdollBoneType::None; }
    void CacheStateManager() override {}
    void InitMeshes() override {}
    bool isImmune() override { return sm && sm->IsCurrentState(ZombieState::Appear); }
    ZombieState GetCurrentState() const override {
        return sm ? ZombieState{sm->cur_state()} : ZombieState::None;
    }
    PartRef OpenPart() const override;
    PartRef GetPart(ZombiePart part) const override;  // of the head that strikes, or of another that is out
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
    void popHead();
    void UpdateHeadHp();
    void UpdateHeadCollider();
    Head HeadThatIsOut() const;
    void OnHeadStateChanged(StateMachine& state);
    void OnPartHit(const ZombiePartDetectOnHit& part, double damage);

    std::optional<StateMachine> sm;
    float timer = 0;
    std::vector<Head> heads, hidingHeads, attackingHeads;
    Head lastHeadGotDam;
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
        heads = Object().GetAllBelow<ZombieGiantSnakeHead>(true);
        for (const Head& head : heads)
            head->sm.OnStateChanged.Add([this](StateMachine& state) { OnHeadStateChanged(state); });
        OnZombiePartHit.Add([this](ZombiePartDetectOnHit* part, double damage) {
            if (part) OnPartHit(*part, damage);
        });
    }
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
        SoundManager::instance()->PlayAudio2D(EffectID::ButcherHowl);
        InitHeads();
        for (int i = 0; i < kHeadsAtFirst; ++i) popHead();
        for (const std::size_t hidden : {1, 2}) {  // they have not risen yet
            const Head& head = heads.at(hidden);
            head->SetState(ZombieState::ClimbDown);
            if (std::erase(attackingHeads, head) > 0) hidingHeads.push_back(head);
        }
    }
    if (phase == Phase::Update && (timer -= machine.deltaTime()) <= 0) machine.SwitchState(ZombieState::Idle);
}

void ZombieGiantSnake::StateIdle(StateMachine& machine, Phase phase) {
    if (phase == Phase::Enter) timer = 0;
    if (phase != Phase::Update) return;
    UpdateHeadHp();
    if ((timer -= machine.deltaTime()) > 0) return;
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

void ZombieGiantSnake::OnHeadStateChanged(StateMachine& state) {
    const auto found =
        std::ranges::find_if(attackingHeads, [&](const Head& head) { return &head->sm == &state; });
    const bool isHiding = state.IsCurrentState(ZombieState::ClimbDown);
    if (found == attackingHeads.end() || (!isHiding && !state.IsCurrentState(ZombieState::Dead))) return;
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

// Damage that came in other ways is charged to the head that was hit last.
void ZombieGiantSnake::UpdateHeadHp() {
    double sum = 0;
    for (const Head& head : heads) sum += std::max(head->hp, 0.0);
    if (CurTotalHP() < sum && lastHeadGotDam)
        lastHeadGotDam->hp = std::max(lastHeadGotDam->hp - (sum - CurTotalHP()), 0.0);
}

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

ZombieBase::PartRef ZombieGiantSnake::OpenPart() const {
    const Head head = HeadThatIsOut();
    return head ? head->PartOf(head->IsIn(ZombieState::Attack) ? ZombiePart::BodyBelow : ZombiePart::Head)
                : ZombieClassic::OpenPart();
}

ZombieBase::PartRef ZombieGiantSnake::GetPart(ZombiePart part) const {
    const Head head = HeadThatIsOut();
    return head && head->Has(part) ? head->PartOf(part) : ZombieClassic::GetPart(part);
}

void ZombieGiantSnake::ListDetectExplosion() {
    for (const PartRef& part : Object().GetAllBelow<ZombiePartDetectOnHit>(true))
        listDetectExplosion.push_back(part->Object());
}

void ZombieGiantSnake::CheckAimablePart(std::vector<engine::Ref<FastCollider>>& colliders) {
    if (const PartRef open = OpenPart()) colliders.push_back(open->fastCollider);
}

// ---- A head

void ZombieGiantSnakeHead::OnCreate() {
    snake = Object().GetAbove<ZombieGiantSnake>();
    colliders = Object().GetAllBelow<ZombiePartDetectOnHit>(true);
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
    for (const char* trigger : {"Attack", "BeHit", "Dead"}) anim->ResetTrigger(trigger);
    anim->CrossFade("Hidden", 0);
    sm.SwitchState(-1);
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

void ZombieGiantSnakeHead::StateHide(StateMachine&, Phase phase) {
    if (phase != Phase::Update) setCollider(phase == Phase::Exit);
}

void ZombieGiantSnakeHead::StateIdle(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) setCollider(true);
    if (phase == Phase::Update && hp <= 0) setDead();
}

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

// Into cover.
void ZombieGiantSnakeHead::StateBeHit(StateMachine&, Phase phase) {
    if (phase == Phase::Update && hp <= 0) setDead();
    if (phase == Phase::Exit) anim->SetInt("State", engine::Index(ZombieState::ClimbDown));
}

void ZombieGiantSnakeHead::StateDead(StateMachine&, Phase phase) {
    if (phase == Phase::Enter) setCollider(false);
}

void ZombieGiantSnakeHead::OnHit(const std::string& attackName) {
    if (snake->isDead() || (hp <= 0 && !StrikesFirst()) || knockback < 0)
        return;  // its clip goes on while it fades
    snake->first.Land(*snake);
    if (attackName == "hit") {
        BossFrame::SoundBlow();
        return snake->AttackDone();
    }
    poison.Take(*snake, std::trunc(snake->rightAimBoss));
    SoundManager::instance()->PlayAudio2D(EffectID::fire_explosion);
    poison.Throw(*snake);
}

}  // namespace Orvale
