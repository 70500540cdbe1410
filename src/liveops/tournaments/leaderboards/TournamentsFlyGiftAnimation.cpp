/*
 * Builds a sequence in which copies of an avatar grow out of one stack, leave it one after another
 * and reach their gifts together. CreateFlyAnimation makes the copies and works out their timing,
 * and CreateFlight builds the nested sequence for one copy, including the gift's own animations.
 * The copies live under this node until the closing callback destroys them.
 */
#include "liveops/tournaments/leaderboards/TournamentsFlyGiftAnimation.h"

#include "ui/controls/Curves.h"

namespace vellicor::tournaments {

Sequence::Pointer TournamentsFlyGiftAnimation::CreateFlyAnimation(const std::vector<LeaderboardPlayerEntryGift*>& gifts,
                                                                  int sortingOrder) {
    constexpr float StartDelay = 0.3f, GrowSeconds = 0.3f, ShortestFlight = 0.3f, Stagger = 0.1f, GrownSize = 97;
    const Sequence::Pointer sequence = Sequence::Make();
    const int count = static_cast<int>(gifts.size());
    std::vector<Ref<Node>> items;
    for (int index = count - 1; index >= 0; --index) {
        LeaderboardPlayerEntryGift& gift = *gifts[static_cast<size_t>(index)];
        auto* item = _itemTemplate->Instantiate<TournamentsFlyGiftAnimationItem>(GetNode());
        const Ref canvas = item->Get<Canvas>();
        canvas->SetOverrideSorting(sortingOrder >= 0);
        canvas->SetSortingOrder(sortingOrder + index);
        item->Shadow->SetActive(items.empty());  // the copies start as one stack
        item->GiftImage->SetSprite(gift.GetAvatarSprite());
        items.push_back(item->GetNode());

        // A copy that leaves later flies for a shorter time, so delay plus seconds is equal for
        // all of them. With three gifts, index 2 gets 0 + 0.5, index 1 gets 0.1 + 0.4 and index 0
        // gets 0.2 + 0.3, which is 0.5 seconds after StartDelay each time.
        const float delay = static_cast<float>(count - 1 - index) * Stagger;
        const float seconds = ShortestFlight + static_cast<float>(index) * Stagger;
        sequence->Insert(StartDelay,
                         Tween::SizeTo(item, {GrownSize, GrownSize}, GrowSeconds)->SetEase(ui::Curves::ListDefault()));
        sequence->Insert(StartDelay, CreateFlight(*item->GetNode(), gift, delay, seconds));
    }
    return sequence->AppendCallback([items] {
        for (const Ref<Node>& item : items) {
            if (item) item->Destroy();
        }
    });
}

Tween::Pointer TournamentsFlyGiftAnimation::CreateFlight(Node& item, LeaderboardPlayerEntryGift& gift, float delay,
                                                         float seconds) {
    constexpr float LandedScale = 0.2f, FadeSeconds = 0.1f;
    const Curve& curve = ui::Curves::ListDefault();
    // The target is computed once, here, so a row that moves afterwards is not followed.
    const Vec3 target = gift.GetNode()->ToWorld(gift.GetRectangle()->Local().Center());
    // The fade and the gift's animations share the last 0.1 seconds of the flight, so the copy
    // vanishes as it arrives.
    const float landing = delay + seconds - FadeSeconds;
    return Sequence::Make()
        ->Insert(delay, Tween::MoveTo(&item, target, seconds, Tween::Space::World)->SetEase(curve))
        ->Insert(delay, Tween::ScaleTo(&item, LandedScale, seconds)->SetEase(curve))
        ->Insert(landing, Tween::FadeTo(Ref(item.Get<CanvasGroup>()), 0, FadeSeconds)->SetEase(curve))
        ->Insert(landing, gift.CreateGiftStateAnimation(true, true))
        ->Insert(landing, gift.CreateGiftScaleAnimation());
}

}  // namespace vellicor::tournaments
