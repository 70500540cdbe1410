/*
 * Turns a change of the scene into one sequence, and folds the changes of several rewards into one
 * that can be animated the same way. The tweens of old items, new items and light are all inserted
 * at time 0, and their own delays spread them out. Effects are matched to items by index. The
 * final hiding is appended, so it waits for the longest of the tweens.
 */
#include "liveops/events/preparation/field/ItemChangesAnimation.h"

#include <algorithm>

namespace vellicor::preparation {

namespace {

// An id either cancels the opposite change, or becomes a change itself.
void MergeIds(const ItemIds& ids, ItemIds& same, ItemIds& opposite) {
    for (const uint32_t id : ids) {
        const auto cancelled = std::ranges::find(opposite, id);
        // Only the first match is erased. If 7 is in the opposite list, it leaves that list and is
        // not added to this one. The cast gives both branches the type void.
        cancelled == opposite.end() ? same.push_back(id) : void(opposite.erase(cancelled));
    }
}

// The effect may be null, as it is for a lighting item; the action then does nothing.
Action Playing(const EventPreparationParticleSystemsContainer::Effect& effect) {
    return [effect] {
        if (effect) effect->Play();
    };
}

}  // namespace

Sequence::Pointer AnimateItemChanges(const ItemChanges& changes, EventPreparationItemsContainer& scene,
                                     EventPreparationParticleSystemsContainer& particles,
                                     const std::shared_ptr<Material>& highlight) {
    constexpr float Stagger = 5.f / 60, ReplacementDelay = 55.f / 60;
    const bool replaces = !changes.HideItemIds.empty(), onlyHides = changes.ShowItemIds.empty();
    const FieldItems hiding = scene.GetItems(changes.HideItemIds), showing = scene.ShowItems(changes.ShowItemIds);
    // Effects lie over the new items if there are any, and over the old ones only when nothing new
    // comes. The list has an entry for each item, null or not, so an item's index fits its effect.
    const auto effects = particles.GetNewItemsParticleSystems(onlyHides ? hiding : showing);
    const Sequence::Pointer change = Sequence::Make();

    for (size_t i = 0; i < hiding.size(); ++i) {
        const Action burst = onlyHides ? Playing(effects[i]) : Action();
        change->Insert(0, hiding[i]->Animation().GetHideTween(Stagger * static_cast<float>(i), burst));
    }
    for (size_t i = 0; i < showing.size(); ++i) {
        const EventPreparationItemAnimationBase& animation = showing[i]->Animation();
        const float delay = Stagger * static_cast<float>(i);
        // The fade sets the alpha only after its delay, so without this the new item would be seen
        // while it waits.
        showing[i]->Picture->SetAlpha(0);
        // The 55 frames let the first old item dip, rise and begin to clear before the first new
        // one swells. The second new item follows at frame 60.
        change->Insert(0, replaces ? animation.GetReplaceTween(highlight, delay + ReplacementDelay, Playing(effects[i]))
                                   : animation.GetShowTween(highlight, delay, Playing(effects[i])));
    }

    // Where one lighting replaces another, the second tween alone leads from the old tint to the new one.
    Tween::Pointer light = scene.GetHideLightingTween(changes.HideItemIds);
    if (const Tween::Pointer newLight = scene.GetShowLightingTween(changes.ShowItemIds)) {
        SafeKill(std::exchange(light, newLight));
    }
    const auto hasLight = [](const FieldItems& items) {
        return std::ranges::any_of(items, [](const auto& item) { return item->IsLighting(); });
    };
    if (light || hasLight(hiding) || hasLight(showing)) change->InsertCallback(0, Playing(particles.NewLighting));
    if (light) change->Insert(0, light);

    // The ids are copied because the changes may be gone when the callback runs. The scene is held
    // by reference and must outlive the sequence.
    return change->AppendCallback(&scene, [&scene, last = changes.FinalHideItemIds] {
        scene.HideItems(last);
        scene.HideLighting(last);
    });
}

ItemChanges MergeItemChanges(const std::vector<RewardInfo>& steps) {
    ItemChanges merged;
    // Final hides are merged as plain hides, so the result's own FinalHideItemIds stays empty. If
    // one step shows 7 and a later one hides it, 7 is in neither list.
    for (const RewardInfo& step : steps) {
        MergeIds(step.HideItemIds, merged.HideItemIds, merged.ShowItemIds);
        MergeIds(step.FinalHideItemIds, merged.HideItemIds, merged.ShowItemIds);
        MergeIds(step.ShowItemIds, merged.ShowItemIds, merged.HideItemIds);
    }
    return merged;
}

}  // namespace vellicor::preparation
