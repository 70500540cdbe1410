/*
 * Builds one sequence in which copies of an icon spring out of the source, rest in a formation and
 * fly on to their targets. Fly plans all of it up front: a birth and a leg for each fly of the
 * formation, then only a leg for the extras. The hooks choose the path, the scaling and the target
 * of a leg. The counter methods add their steps to the sequence that Fly returned, so they come
 * after it.
 */
#include "liveops/events/kit/ui/SpendFlight.h"

#include "liveops/events/kit/ui/IncomeFlight.h"

namespace vellicor::events {

SpendFlight::Flight SpendFlight::Fly(const Payment& payment) {
    constexpr size_t TargetsOfFormation = 3, ExtrasForEach = 2;
    const Formation formation = FormationOf(payment);
    // With three flies and the default times the last birth starts at 0.1 * 2 = 0.2 s, and the
    // stage at 0.2 + 0.5 + 0 = 0.7 s. The max keeps the unsigned size from wrapping below zero
    // when a formation is empty.
    const float lastBirth = CreationDelay * static_cast<float>(std::max<size_t>(formation.size(), 1) - 1);
    Flight flight{Sequence::Make()->SetLink(this), lastBirth + CreationFlyDuration + FlyStageDelay};

    std::vector<Ref<Image>> flies;
    const auto launch = [&](const FlyPoint& point, size_t target, bool isExtra) {
        const auto& picture = payment.Picture ? payment.Picture : payment.Source->GetSprite();
        Image& fly = *flies.emplace_back(CreateFly(*GetNode(), picture, *point.Place, payment.IsMirrored));
        const Leg leg{*point.Place, payment.Targets.at(target)->WorldPosition(), payment.IsMirrored, isExtra};
        // The leg is built before the birth, because ScaleOf reads the full scale of the fly and
        // AddBirth then sets it to zero. The other way round, the target scale would be zero too.
        const Sequence::Pointer way = FlyLeg(fly, leg);
        // An extra has no birth. It goes beneath the other flies and fades in during its leg.
        isExtra ? fly.GetNode()->SetAsFirstSibling() : AddBirth(*flight.Whole, fly, point, payment);

        const float start = flight.StageStart + FlyDelay * static_cast<float>(point.FlyOrder);
        flight.Whole->Insert(isExtra ? start + ExtrasDelay : start, way);
        // Only the flies of the formation count as landings. With a stage start of 0.7 s, a
        // FlyOrder of 2 starts at 0.8 s and lands at 1.6 s.
        if (!isExtra) flight.LastLanding = std::max(flight.LastLanding, start + FlyDuration);
    };

    for (size_t i = 0; i < formation.size(); ++i) launch(formation[i], TargetOf(i, payment.Targets.size()), false);
    // Two extras go to each target from the fourth on. With five targets, i = 0 and 1 give target
    // 3, i = 2 and 3 give target 4, and i = 4 ends the loop.
    for (size_t i = 0; TargetsOfFormation + i / ExtrasForEach < payment.Targets.size(); ++i) {
        if (const FlyPoint* point = ExtraPoint(i)) launch(*point, TargetsOfFormation + i / ExtrasForEach, true);
    }

    // The caller's own callbacks go on the whole sequence, so the flies are cleared away by a part of it.
    flight.Whole->Insert(0, Sequence::Make()->AppendInterval(flight.Whole->Duration())->OnKill(DestroyFlies(flies)));
    return flight;
}

// The one that is born first is created last, so that it lies on top.
SpendFlight::Formation SpendFlight::FormationOf(const Payment& payment) const {
    // A batch wins over the amount, and from three on a larger amount does not change the
    // formation.
    Formation formation = payment.IsBatch       ? _multiple
                          : payment.Amount == 1 ? _one
                          : payment.Amount == 2 ? _two
                                                : _three;
    std::ranges::sort(formation, std::greater(), &FlyPoint::CreateOrder);
    return formation;
}

void SpendFlight::AddBirth(Sequence& flight, Image& fly, const FlyPoint& point, const Payment& payment) const {
    Node* node = fly.GetNode();
    const float at = CreationDelay * static_cast<float>(point.CreateOrder);
    // These tweens take the current scale and position as their goals, so they must be made before
    // the fly is moved onto the source and shrunk.
    flight.Insert(at, Tween::ScaleTo(node, node->Scale(), CreationFlyDuration)->SetEase(DefaultCurve))
        ->Insert(at, Tween::MoveTo(node, node->Position(), CreationFlyDuration)->SetEase(DefaultCurve));
    node->SetWorldPosition(payment.Source->GetNode()->WorldPosition());
    node->SetScale({0, 0, 1});
    fly.SetAlpha(1);
}

Sequence::Pointer SpendFlight::FlyLeg(Image& fly, const Leg& leg) const {
    const Tween::PathOptions cubic{.Kind = Tween::PathKind::Cubic, .In = Tween::Space::World};
    const Sequence::Pointer way = Sequence::Make();
    way->Append(Tween::PathTo(fly.GetNode(), PathOf(leg), FlyDuration, cubic)->SetEase(PathEase));
    if (leg.IsExtra) way->Insert(0, Tween::FadeTo(Ref(&fly), 1, ExtrasFadeDuration)->SetEase(DefaultCurve));
    // By default the fade ends at 0.65 + 0.15 = 0.8 s, just as the path does, so the fly vanishes
    // on arrival.
    return way->Insert(FlyScaleDelay, ScaleOf(*fly.GetNode(), leg))
        ->Insert(FlyFadeDelay, Tween::FadeTo(Ref(&fly), 0, FlyFadeDuration)->SetEase(DefaultCurve));
}

// ---- The counter ----

void SpendFlight::CountDown(Sequence& flight, uint32_t from, uint32_t to, const ShowBalance& show) const {
    // It counts what is still owed, since a large balance does not fit into a float.
    const auto showOwed = [to, show](float owed) { show(to + static_cast<uint32_t>(RoundToInt(owed))); };
    // From 12 to 10 the value runs from 2 to 0, and 1.4 shows 11. The difference is unsigned, so
    // from must not be below to.
    flight.Insert(0, Tween::Value(static_cast<float>(from - to), 0.f, FlyDuration, showOwed));
}

void SpendFlight::CountDownByOnes(Sequence& flight, uint32_t from, uint32_t to, float start, float step,
                                  const ShowBalance& show) {
    // From 5 to 3 this shows 4 at start and 3 one step later. Nothing is added if from is not
    // above to.
    for (uint32_t balance = from; balance > to; --balance) {
        flight.InsertCallback(start + step * static_cast<float>(from - balance), [=] { show(balance - 1); });
    }
}

// ---- What a type may change ----

std::vector<Vec3> SpendFlight::PathOf(const Leg& leg) const {
    constexpr size_t TopLeft = 1, TopRight = 2;
    const Vec3 corner = leg.From.WorldCorners()[leg.IsMirrored ? TopLeft : TopRight];
    const Vec3 outwards = (leg.From.GetNode()->WorldPosition() + corner) / 2;
    // The abs puts this point to the right of the corner on either side of the target: with the
    // corner at x = 100, targets at 300 and at -100 both give 200.
    const Vec3 onwards = corner + Vec3(std::abs(corner.x - leg.Target.x) / 2, 0, 0);
    return {corner, outwards, {outwards.x, corner.y, corner.z}, leg.Target, onwards, (corner + leg.Target) / 2};
}

Tween::Pointer SpendFlight::ScaleOf(Node& fly, const Leg& leg) const {
    static const Curve gentler = CreateCurve(0.6f, -0.5f, 0.85f, 1);
    return Tween::ScaleTo(&fly, fly.Scale() * FlyTargetScale, FlyScaleDuration)
        ->SetEase(leg.IsExtra ? gentler : ScaleEase);
}

size_t SpendFlight::TargetOf(size_t fly, size_t targets) const {
    // With three or more targets, flies 0 to 2 take the first, 3 and 4 the second, and the rest
    // the third. With two, the fourth fly and later ones take the last; with one, all meet there.
    if (targets >= 3) return fly < 3 ? 0 : fly < 5 ? 1 : 2;
    return fly < 3 ? 0 : targets - 1;
}

const SpendFlight::FlyPoint* SpendFlight::ExtraPoint(size_t index) const {
    // Two places serve indexes 0 to 3 as 0, 1, 0, 1. The check for an empty list also guards the
    // modulo against zero.
    return _extras.empty() ? nullptr : &_extras[index % _extras.size()];
}

}  // namespace vellicor::events
