/*
 * Chooses a layout template from an award's parameters and supplies instances of it, either fresh
 * or pooled. A pooled layout is listed in _checkedOut while in use, and on its return moves to the
 * queue of its template in _pools. Both are keyed by the template's address. Free layouts wait
 * under an inactive node on the persistent root, so they outlast the windows that showed them.
 */
#include "liveops/awards/ui/AwardIcons.h"

#include "engine/Scenes.h"
#include "liveops/awards/records/AwardsDataManager.h"
#include "liveops/awards/ui/AwardIconLayout.h"

namespace vellicor::awards {

AwardIconLayoutVariant AwardIconSettings::FindVariant(const AwardParams& additionalParams) const {
    for (const AwardIconLayoutVariant& variant : Layouts) {
        // The order of the list is the priority. A variant with Type 3 and SubType 1 matches if
        // parameter 3 exists and equals 1; a missing parameter never matches, even for SubType 0.
        const uint32_t* value = additionalParams.Find(variant.Type);
        if (value && *value == variant.SubType) return variant;
    }
    return Layouts.empty() ? AwardIconLayoutVariant{} : Layouts.front();
}

AwardIconViewDataPair AwardIcons::GetAwardIconDataPair(uint32_t awardId, AwardType type, AwardParams additionalParams) {
    const auto owned = _dataManager->GetLocalAwardById(awardId);
    // Parameters given by the caller win over those of the owned award.
    if (additionalParams.size() == 0 && owned) additionalParams = owned->Params();
    return {_settings.Get() ? _settings.Get()->View : nullptr,
            {awardId, type, GetIconLayoutInstance(additionalParams, false)}};
}

AwardIconLayout* AwardIcons::GetIconLayoutInstance(const AwardParams& additionalParams, bool fromPool) {
    const auto source = _settings.Get() ? _settings.Get()->FindVariant(additionalParams).Layout : nullptr;
    if (!source) return nullptr;
    AwardIconLayout* layout = fromPool ? TakeFree(*source) : nullptr;
    // One that is not pooled starts in the scene, so that it goes with the scene if its caller never shows it.
    if (!layout) layout = source->Instantiate<AwardIconLayout>(fromPool ? Holder() : nullptr);
    if (fromPool) {
        // Layouts destroyed along with their window are never released, so their entries are
        // dropped here to keep the list from growing.
        std::erase_if(_checkedOut, [](const CheckedOut& out) { return !out.Layout; });
        _checkedOut.push_back({layout, source.get()});
    }
    layout->ProceedAdditionalParams(additionalParams);
    return layout;
}

void AwardIcons::ReleaseIconLayoutInstance(AwardIconLayout* layout) {
    const auto out = std::ranges::find(_checkedOut, layout, [](const CheckedOut& out) { return out.Layout.Get(); });
    // Null needs its own test, since it would equal the entry of a destroyed layout. A second
    // release finds no entry and is ignored, so no layout can wait in a queue twice.
    if (!layout || out == _checkedOut.end()) return;
    _pools[out->Source].push_back(layout);
    _checkedOut.erase(out);
    layout->GetNode()->SetActive(false);
    layout->GetNode()->SetParent(Holder(), false);
}

AwardIconLayout* AwardIcons::TakeFree(const Template& source) {
    auto& waiting = _pools[&source];
    if (waiting.empty()) return nullptr;
    AwardIconLayout* layout = waiting.front().Get();
    waiting.pop_front();
    return layout;
}

Node* AwardIcons::Holder() {
    if (!_holder) {
        _holder = App().GetScenes().PersistentRoot()->AddChild("[AwardIconLayoutPool]");
        _holder->SetActive(false);
    }
    return _holder.Get();
}

}  // namespace vellicor::awards
