/*
 * Cuts an amount into fragments and flies one picture per fragment from one rectangle to another.
 * ShowFlies creates the pictures at once, transparent, and puts their flights on one timeline with
 * staggered starts; each flight shows its picture, moves and resizes it, hides it and reports its
 * amount. The pictures stay until the sequence is killed, which destroys them together.
 */
#include "liveops/events/kit/ui/IncomeFlight.h"

namespace vellicor::events {

std::vector<uint32_t> GetFragments(uint32_t totalAmount, uint32_t fragmentsLimit) {
    // A limit of 0 counts as 1, and no fragment is ever 0: 10 in 3 gives 3, 3, 4, but 2 in 3 gives
    // 1, 1. An amount of 0 gives no fragments.
    const uint32_t count = std::min(totalAmount, std::max(fragmentsLimit, 1u));
    if (count == 0) return {};
    std::vector<uint32_t> fragments(count, totalAmount / count);
    fragments.back() += totalAmount % count;
    return fragments;
}

Image* CreateFly(Node& parent, std::shared_ptr<Sprite> picture, const Rectangle& at, bool isMirrored) {
    Node* node = parent.AddChild("Fly");
    node->Add<Rectangle>()->SetSizeDelta(at.Size());
    node->SetWorldPosition(at.GetNode()->WorldPosition());
    node->SetScale({isMirrored ? -1.f : 1.f, 1, 1});

    auto* image = node->Add<Image>();
    image->SetSprite(std::move(picture));
    image->SetPreserveAspect(true);
    image->SetRaycastTarget(false);
    image->SetAlpha(0);
    return image;
}

Action DestroyFlies(std::vector<Ref<Image>> flies) {
    return [flies = std::move(flies)] {
        for (const Ref<Image>& fly : flies) {
            if (fly) fly->GetNode()->Destroy();
        }
    };
}

namespace {

// Returns the end and the two control points of one cubic segment.
std::vector<Vec3> IncomePath(Vec3 start, Vec3 end, IncomeFlightSettings::Bend bend) {
    if (bend == IncomeFlightSettings::Bend::Sideways) {
        // From (0, 0) to (200, 300), half is 100, so the control points are (100, 0) and (200,
        // 200).
        const float half = (end.x - start.x) / 2;
        return {end, start + Vec3(half, 0, 0), end - Vec3(0, half, 0)};
    }
    // From (0, 0) to (0, 200), bow is 70, so the control points are (-70, 70) and (-70, 130).
    const float bow = 0.35f * (end.y - start.y);
    return {end, start + Vec3(-bow, bow, 0), end - Vec3(bow, bow, 0)};
}

Sequence::Pointer FlyFragment(const IncomeFlight& flight, const IncomeFlightSettings& settings, Ref<Image> fly,
                              int index) {
    // The amount and the callbacks are copied, since the sequence can outlive the flight it was
    // built from.
    const auto tell = [index, amount = flight.Fragments[index]](const IncomeFlight::FragmentCallback& callback) {
        if (callback) callback(amount, index);
    };
    const std::vector<Vec3> path =
        IncomePath(flight.Start->GetNode()->WorldPosition(), flight.End->GetNode()->WorldPosition(), settings.Bends);
    const Tween::PathOptions cubic{.Kind = Tween::PathKind::Cubic, .In = Tween::Space::World};

    return Sequence::Make()
        ->AppendCallback([=, onStart = flight.OnStartSpent] {
            fly->SetAlpha(1);
            tell(onStart);
        })
        ->Append(Tween::PathTo(fly, path, settings.FlyStepDuration, cubic)->SetEase(settings.FlyStepEase))
        ->Join(Tween::SizeTo(fly, flight.End->Size(), settings.FlyStepDuration)->SetEase(settings.FlyStepEase))
        ->AppendCallback([=, onFinish = flight.OnFinishSpent] {
            fly->SetAlpha(0);
            tell(onFinish);
        });
}

Sequence::Pointer PulseLandingPlace(Node* icon, const IncomeFlightSettings& settings) {
    const Vec3 rest = icon->Scale();
    const auto scaleTo = [&](Vec3 scale) {
        return Tween::ScaleTo(icon, scale, settings.IconScaleDuration)->SetEase(settings.DefaultCurve);
    };
    return Sequence::Make()->Append(scaleTo(rest * settings.IconScale))->Append(scaleTo(rest));
}

}  // namespace

Sequence::Pointer IncomeFlight::ShowFlies(const IncomeFlightSettings& settings) const {
    const Sequence::Pointer sequence = Sequence::Make()->SetLink(Start.Get());
    if (Counter) {
        Counter->SetAlpha(1);
        sequence->Insert(settings.CounterHideDelay,
                         Tween::FadeTo(Counter, 0, settings.CounterHideDuration)->SetEase(settings.DefaultCurve));
    }

    std::vector<Ref<Image>> flies;
    for (int i = 0; i < std::ssize(Fragments); ++i) {
        const auto place = static_cast<float>(i);
        flies.push_back(CreateFly(*Parent, Picture, *Start, IsMirrored));
        // With the default settings the first three fragments start at 0.6, 0.8 and 1.0 seconds
        // and each flies for 0.3, so neighbours overlap.
        sequence->Insert(settings.StackShowDuration + place * settings.FlyStepDelay,
                         FlyFragment(*this, settings, flies.back(), i));
        if (settings.IconScale <= 1) continue;
        // A pulse takes twice IconScaleDuration, so each starts as the one before ends: at 0.3,
        // 0.9 and 1.5 seconds with the default times. The resting scale is read now, before the
        // first pulse has begun.
        sequence->Insert(settings.IconScaleDelay + 2 * place * settings.IconScaleDuration,
                         PulseLandingPlace(End->GetNode(), settings));
    }

    return sequence->OnComplete([onComplete = OnComplete] { Call(onComplete); })->OnKill(DestroyFlies(flies));
}

}  // namespace vellicor::events
