/*
 * Runs the pages of the reward popup: the base keeps the page's data, and the default page opens a
 * box and sets its particles moving. Initialize stores the data before it calls OnInit, where a
 * page fills its images and texts. The start animation ends by starting an endless particle loop,
 * and both are kept in one list that is emptied before the page changes or the animation is played
 * again.
 */
#include "liveops/goals/ui/popups/TodaysGoalsRewardPages.h"

#include "engine/Rectangle.h"

namespace vellicor::goals {

namespace {

// After its pause a particle takes this scale, or this angle from the one that it began with, or both.
struct ParticleStep {
    float Pause = 0;
    // An unset value leaves that property alone, while an angle of 0 turns the particle back to
    // where it began.
    std::optional<float> Scale{}, Angle{};
    // From -90 to 120 the shortest turn is 150 degrees backwards, not 210 forwards.
    Tween::Turn Turn = Tween::Turn::Shortest;
};

constexpr float ParticleAnimationDuration = 0.6f, ParticleLoopDuration = 3;

// The position in this array is that of the particle. Each list ends on scale 1 and angle 0 for
// what it changes, so that a particle of scale 1 repeats without a jump. The longest lists take
// 2.8 seconds; one above ParticleLoopDuration would lengthen the round for all particles.
const std::vector<ParticleStep> ParticleLoops[] = {
    // the two rings
    {{.Pause = 0.2f, .Scale = 0.6f}, {.Pause = 0.2f, .Scale = 1}},
    {{.Scale = 0.454f}, {.Pause = 0.6f, .Scale = 1}},
    // the two discs
    {{.Scale = 0.666f}, {.Pause = 0.8f, .Scale = 1}},
    {{.Pause = 0.2f, .Scale = 0.5f}, {.Pause = 0.2f, .Scale = 1}},
    // the two crosses
    {{.Pause = 0.2f, .Scale = 1.6f, .Angle = -135}, {.Pause = 0.2f, .Scale = 1, .Angle = 0}},
    {{.Pause = 0.4f, .Angle = -50},
     {.Pause = 0.2f, .Scale = 1.8f, .Angle = 50},
     {.Pause = 0.2f, .Scale = 1, .Angle = 0}},
    // the triangle
    {{.Angle = -90}, {.Pause = 0.8f, .Angle = 120}, {.Pause = 0.2f, .Angle = 0, .Turn = Tween::Turn::Full}},
    // the two points
    {{.Pause = 0.4f, .Scale = 2}, {.Pause = 0.4f, .Scale = 3}, {.Pause = 0.2f, .Scale = 1}},
    {{.Scale = 3}, {.Pause = 0.6f, .Scale = 2.5f}, {.Pause = 0.2f, .Scale = 1}},
};

Sequence::Pointer CreateOneParticleAnimation(const std::vector<ParticleStep>& steps, Node* particle) {
    const Sequence::Pointer loop = Sequence::Make();
    // The angles count from this one, so the particle must have finished its move to the target
    // before the loop is built.
    const float startAngle = particle->Euler().z;
    float time = 0;
    for (const ParticleStep& step : steps) {
        // For the first ring the steps run from 0.2 to 0.8 and from 1.0 to 1.6 seconds, as each
        // pause counts from the end of the step before.
        time += step.Pause;
        if (step.Scale) loop->Insert(time, Tween::ScaleTo(particle, *step.Scale, ParticleAnimationDuration));
        if (step.Angle) {
            const Vec3 euler{0, 0, startAngle + *step.Angle};
            loop->Insert(time, Tween::RotateTo(particle, euler, ParticleAnimationDuration, step.Turn));
        }
        time += ParticleAnimationDuration;
    }
    return loop;
}

}  // namespace

void TodaysGoalsRewardPageBase::Initialize(TodaysGoalsRewardPopupPageData data) {
    Data = std::move(data);
    OnInit();
}

void TodaysGoalsRewardPageBase::UpdateMultipliedState(bool wasAllMultiplied, bool wasMultiplied) {
    Data.WasAllMultiplied = wasAllMultiplied;
    Data.WasMultiplied = wasMultiplied;
    UpdateCountWithMultipliers();
}

Sequence::Pointer TodaysGoalsAnimatedObject::MoveToTarget(float seconds) {
    return Sequence::Make()
        ->Append(Tween::MoveTo(this, Target->Position(), seconds))
        ->Join(Tween::ScaleTo(this, Target->Scale(), seconds))
        ->Join(Tween::RotateTo(this, Target->Euler(), seconds));
}

// ---- The default page ----

void TodaysGoalsRewardPageDefault::OnInit() {
    _itemImage->SetSprite(Data.PageSettings.ItemIcon);
    _flyingItemImage->SetSprite(Data.PageSettings.ItemFlyingIcon);
    _itemsCircleBackground->SetActive(Data.PageSettings.IsCountable);
    _itemsCounter->SetActive(Data.PageSettings.IsCountable);
    UpdateCountWithMultipliers();
}

void TodaysGoalsRewardPageDefault::UpdateCountWithMultipliers() {
    // The factor applies once even if both flags are set: 5 items with a multiplier of 2 show
    // "+10". It works from the item's own count, so repeated updates don't add up.
    const int64_t factor = Data.WasAllMultiplied || Data.WasMultiplied ? Data.Multiplier : 1;
    _countText->SetText("+" + std::to_string(Data.RewardItem.Count * factor));
}

void TodaysGoalsRewardPageDefault::PlayStartAnimation(Action onFinish) {
    StopSequences();  // the popup plays it again when it gets its input back
    const Sequence::Pointer start = Sequence::Make()->SetLink(this);
    // The particles move from 0.2 to 0.7 seconds, after the circle and the cover have set off. As
    // the last to arrive they decide when the appended callback starts the loop.
    for (const auto& particle : _particles) start->Insert(0.2f, particle->MoveToTarget(0.5f));
    start->Insert(0, _itemsCircle->MoveToTarget(0.3f))
        ->Insert(0, _boxCover->MoveToTarget(0.5f))
        ->InsertCallback(0.5f, this, [this] { _boxCoverShadow->SetActive(true); })
        ->AppendCallback(this, &TodaysGoalsRewardPageDefault::StartParticleLoop)
        ->OnComplete(std::move(onFinish));
    _sequences.push_back(start);
}

void TodaysGoalsRewardPageDefault::StartParticleLoop() {
    const Sequence::Pointer loop = Sequence::Make()->AppendInterval(ParticleLoopDuration);
    // Particles beyond the list of loops stay still, and loops without a particle are left out.
    for (size_t i = 0; i < std::min(_particles.size(), std::size(ParticleLoops)); ++i)
        loop->Insert(0, CreateOneParticleAnimation(ParticleLoops[i], _particles[i]->GetNode()));
    _sequences.push_back(loop->SetLoops(-1)->SetLink(this));
}

void TodaysGoalsRewardPageDefault::PlayClaimAnimation(Action onFinish) {
    // This sequence is not put into _sequences, so StopSequences doesn't end a flight that is
    // under way.
    Sequence::Make()->Append(GetItemsFlightAnimation())->SetLink(this)->OnComplete(std::move(onFinish));
}

void TodaysGoalsRewardPageDefault::BeforePageChanging() {
    _flyingItemImage->SetMaskable(true);
    StopSequences();
}

void TodaysGoalsRewardPageDefault::StopSequences() {
    for (const Tween::Pointer& sequence : std::exchange(_sequences, {})) sequence->Kill();
}

}  // namespace vellicor::goals
