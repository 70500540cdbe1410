/*
 * Plays what follows a solved level. The can swells over a dimmed screen and its bar rises by one
 * level; then the can either shrinks back or, at the end of a stage, waters the plant while the
 * ruler climbs. Each part is a sequence nested in a larger one, and the host supplies texts,
 * sounds, the banner and the interstitial. Initialize comes first, as the rest relies on its host
 * and figure. Kill handlers bring the screen to its resting state if the animation is cut short.
 */
#include "liveops/events/watersort/screen/WaterSortWateringCanSkeletonBehaviour.h"

#include <span>

#include "core/screen/ScreenUtils.h"
#include "ui/controls/Curves.h"

namespace vellicor::watersort {

namespace {

constexpr float DimInDuration = 0.6f, DimOutDuration = 0.3f;
constexpr float BarStepDuration = 0.3f;
constexpr float AdmiringPause = 1;
constexpr float CanStarsOnPhones = 1.4f, CanStarsOnTablets = 1.75f;

// The scale to reach, and the time it takes from the key before.
struct PopKey {
    Vec2 Scale;
    float Seconds;
    Ease Easing = Ease::InOutQuad;
};
// The can's clips "FillingUpIn" and "FillingUpOut" have the same keys, so that the bar stays on its belly.
constexpr PopKey PopIn[] = {
    {{1.16323f, 0.86984f}, 1 / 6.f},
    {{0.95516f, 1.23714f}, 0.1f},
    {{1, 1}, 2 / 15.f},
    {{1.39038f, 1.5f}, 0.2f, Ease::OutCubic},
    {{1.5f, 1.5f}, 7 / 30.f},
    {{1.45f, 1.45f}, 1 / 15.f},
    {{1.5f, 1.5f}, 0.1f},
};
// Sets out from the 1.5 at which PopIn ends and returns to 1. Both lists last one second in all.
constexpr PopKey PopOut[] = {
    {{2.12241f, 1.18421f}, 1 / 6.f},
    {{1.49393f, 1.98786f}, 2 / 15.f},
    {{0.92511f, 1.11981f}, 7 / 15.f},
    {{1.15229f, 0.79545f}, 2 / 15.f},
    {{1, 1}, 0.1f},
};

std::shared_ptr<Sequence> Pop(const Ref<Node>& node, std::span<const PopKey> keys) {
    auto pop = Sequence::Make();
    for (const PopKey& key : keys) pop->Append(Tween::ScaleTo(node, {key.Scale, 1}, key.Seconds)->SetEase(key.Easing));
    return pop;
}

// The stage that ends at the given entry starts where the one before it ended, or at 0 for the
// first. Past the last entry, Required is 0, which BarHeight() shows as a full bar.
StageRange RangeEndingAt(const std::vector<uint32_t>& ends, std::vector<uint32_t>::const_iterator end,
                         uint32_t solved) {
    if (end == ends.end()) return {0, solved, 0};
    return {end == ends.begin() ? 0 : end[-1], solved, *end};
}

}  // namespace

// The two differ only when a stage has just ended. With ends at 3 and 8 and 3 levels solved, Ahead
// gives the new stage, 3 to 8, and Behind the finished one, 0 to 3. Both searches need the ends in
// ascending order.
StageRange StageRange::Ahead(const std::vector<uint32_t>& stagesByLevels, uint32_t solved) {
    return RangeEndingAt(stagesByLevels, std::ranges::upper_bound(stagesByLevels, solved), solved);
}

StageRange StageRange::Behind(const std::vector<uint32_t>& stagesByLevels, uint32_t solved) {
    return RangeEndingAt(stagesByLevels, std::ranges::lower_bound(stagesByLevels, solved), solved);
}

void WaterSortWateringCanSkeletonBehaviour::Initialize(IGardenHost* host, std::shared_ptr<SkeletonData> figure) {
    _host = host;
    // The figure needs its data before Rest() starts the idle clip on it.
    _wateringCan->Figure->SetData(std::move(figure));
    Rest();
}

// Also the kill handler of the whole animation, so it has to undo whatever any of its parts may
// have left: the dim, both particle systems, the faded bars and their scale.
void WaterSortWateringCanSkeletonBehaviour::Rest() {
    _dim->SetAlpha(0);
    _dim->GetNode()->SetActive(false);
    _particles->Stop();
    _waterDropsParticleSystem->GetNode()->SetActive(false);
    _progressBarsCanvasGroup->SetAlpha(1);
    _progressBarAnimationRect->SetScale(1);
    _wateringCan->PlaySequenceByName("Idle");
}

float WaterSortWateringCanSkeletonBehaviour::BarHeight(const StageRange& range, uint32_t levels) const {
    const float full = _progressBarParent->Size().y;
    // Covers the range past the last stage, and keeps the division below from meeting a zero.
    if (range.Required <= range.Start) return full;
    // Converted before subtracting, so a count below the start turns negative instead of wrapping,
    // and is then raised to the least height. For a stage from 3 to 8 and a full height of 200, 5
    // levels give 2 / 5 of it, or 80.
    const float done = static_cast<float>(levels) - static_cast<float>(range.Start);
    return std::min(std::max(done / static_cast<float>(range.Required - range.Start) * full, _progressBarMinValue),
                    full);
}

void WaterSortWateringCanSkeletonBehaviour::UpdateProgress(const StageRange& range) {
    _progressText->SetText(_host->ProgressText(range.Current, range.Required));
    // At the very start of a stage the bar is hidden, since BarHeight() would still give it the
    // least height.
    _progressBarParent->GetNode()->SetActive(range.Start < range.Current);
    _progressBar->SetHeight(BarHeight(range, range.Current));
}

std::shared_ptr<Sequence> WaterSortWateringCanSkeletonBehaviour::GetProgressBarAnimationSequence(
    const SolvedLevel& level) {
    // This and the next line act while the sequence is being built, not when it plays, so build it
    // only when it is about to start.
    _host->HideBanner();
    _dim->GetNode()->SetActive(true);
    auto sparkle = [this] {
        _particles->SetScale(ScreenUtils::IsTablet() ? CanStarsOnTablets : CanStarsOnPhones);
        _particles->Play();
    };
    auto sequence = Sequence::Make()
                        ->Append(_wateringCan->PlaySequenceByName("FillingUpIn"))
                        ->Join(Pop(_progressBarAnimationRect, PopIn))
                        ->Join(Tween::FadeTo(_dim, 1, DimInDuration)->SetEase(ui::Curves::Default()))
                        ->AppendCallback(this, sparkle)
                        ->Append(BarStep(level.Range))
                        ->AppendInterval(AdmiringPause + _progressBarFillingFadeDuration);
    // At the end of a stage the bar keeps its large scale for now; the watering resets it while
    // the bar is faded out.
    if (!level.StageCompleted) {
        sequence->Append(Pop(_progressBarAnimationRect, PopOut))
            ->Join(_wateringCan->PlaySequenceByName("FillingUpOut"));
    }
    auto dimOut = Tween::FadeTo(_dim, 0, DimOutDuration)->SetEase(ui::Curves::Default());
    // The banner returns only once the dim has gone, and after the last level this sequence
    // doesn't bring it back.
    if (!level.EventCompleted) dimOut->OnComplete(_host, &IGardenHost::ShowBanner);
    sequence->Append(dimOut);
    if (level.StageCompleted) sequence->Append(WateringFlowerAnimation(level));
    return sequence->OnKill(this, &WaterSortWateringCanSkeletonBehaviour::Rest)->SetLink(this);
}

std::shared_ptr<Sequence> WaterSortWateringCanSkeletonBehaviour::BarStep(const StageRange& range) {
    auto begin = [this] {
        // The bar may still be hidden from the start of the stage.
        _progressBarParent->GetNode()->SetActive(true);
        _host->PlaySound(Sounds::WaterSortWateringCanBar, {});
    };
    // Rises from one level less to the current count. Taking at least 1 first keeps a count of 0
    // from wrapping.
    auto rise = Tween::Value(BarHeight(range, std::max(range.Current, 1u) - 1), BarHeight(range, range.Current),
                             BarStepDuration, [this](float height) { _progressBar->SetHeight(height); });
    return Sequence::Make()
        ->AppendCallback(_host, begin)
        ->Append(rise->SetEase(ui::Curves::Default()))
        ->InsertCallback(BarStepDuration / 2, _host, [this] { _host->PlaySound(Sounds::WaterSortWateringCan, {}); })
        ->OnComplete(_host, [this, range] { UpdateProgress(range); });
}

std::shared_ptr<Sequence> WaterSortWateringCanSkeletonBehaviour::WateringFlowerAnimation(const SolvedLevel& level) {
    const auto& times = _flower->Settings();
    const bool isLast = level.EventCompleted;
    const Ref<IGardenHost> host = _host;
    // Shared, because soundGrowth and catchUp each hold a copy of what they capture and must see
    // the same flag.
    auto hasSounded = std::make_shared<bool>(false);
    auto sprinkle = [this] {
        _waterDropsParticleSystem->GetNode()->SetActive(true);
        _waterDropsParticleSystem->Play();
    };
    // Like soundGrowth and catchUp, this holds the host and not the can, so it doesn't touch this
    // component.
    auto pour = [host] {
        host->UpdateWaterCanProgressBar();
        host->PlaySound(Sounds::WaterSortPouringFlower, {});
    };
    // The interstitial is handed to the sound as its callback. The flag tells catchUp that this
    // has been arranged, so that it isn't shown twice.
    auto soundGrowth = [host, hasSounded, isLast] {
        *hasSounded = true;
        host->PlaySound(isLast ? Sounds::WaterSortFinalFlowerGrow : Sounds::WaterSortFlowerGrow,
                        WhileAlive(host, &IGardenHost::ShowInterstitial));
    };
    // If the watering is killed early, the progress is still brought up to date, and the
    // interstitial still appears even though the growth never sounded.
    auto catchUp = [host, hasSounded, isLast] {
        if (!isLast) host->UpdateWaterCanProgressBar();
        if (!*hasSounded) host->ShowInterstitial();
    };

    // The appended parts follow one another, while the inserted ones count from the start of the
    // watering: by default the pouring at 1 second, the growth at 1.75 and its sound at 2.75. The
    // plant's state is the number of finished stages, so reaching stage 3 grows it into state 2,
    // but the end of the event uses the stage number itself.
    auto watering =
        Sequence::Make()
            ->AppendCallback(this, sprinkle)
            ->Append(Tween::FadeTo(_progressBarsCanvasGroup, 0, _progressBarWateringFadeDuration))
            ->Append(_wateringCan->PlaySequenceByName("Watering2"))
            ->Append(_wateringCan->PlaySequenceByName("Idle"))
            ->InsertCallback(times.DelayBeforeWateringFlowerStart, host, pour)
            ->Insert(times.DelayBeforeFlowerGrowStart,
                     _flower->AnimateFlowerGrow(isLast ? level.Stage : std::max(level.Stage, 1u) - 1, isLast))
            ->InsertCallback(times.DelayBeforeFlowerGrowSound, host, soundGrowth);
    // For the last stage the ruler fills up before the bars return; otherwise it climbs after
    // them.
    if (isLast) watering->Append(_ruler->UpdateValueAnimated(level.Stage, true));
    // The bars are still faded out here, so the jump from the large scale isn't seen.
    watering->AppendCallback(this, [this] { _progressBarAnimationRect->SetScale(1); })
        ->Append(Tween::FadeTo(_progressBarsCanvasGroup, 1, _progressBarWateringFadeDuration));
    if (!isLast) watering->Append(_ruler->UpdateValueAnimated(level.Stage, false));
    return watering->OnKill(host, catchUp);
}

}  // namespace vellicor::watersort
