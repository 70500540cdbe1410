/*
 * Each of the three components takes a method name and a text argument in OnCall and turns them
 * into an action: playing sprites, changing a rectangle, or running a list of calls. OnCall
 * answers true once the name is its own, even when the argument matches nothing, and false for a
 * foreign name.
 */
#include "liveops/events/watersort/ui/WaterSortTemplateHelpers.h"

namespace vellicor::watersort {

void WaterSortAnimationSpriteSequence::PlaySequence() {
    // A rate below 1 counts as 1, which also keeps the division from hitting zero.
    const float frameTime = 1 / static_cast<float>(std::max(_frameRate, 1));
    SafeKill(_sequence);
    _sequence = Sequence::Make()->SetLink(this)->OnComplete(this, [this] { InvokeAll(_afterDone); });
    // Every sprite gets an interval, the last one too, so 3 sprites at 30 a second end after 0.1
    // s.
    for (int frame = 0; frame < std::ssize(_spriteSequence); ++frame) {
        _sequence->AppendCallback(this, [this, frame] { ShowFrame(frame); })->AppendInterval(frameTime);
    }
}

void WaterSortAnimationSpriteSequence::ShowFrame(int frame) {
    _targetImage->SetSprite(_spriteSequence[frame]);
    // Of several setups for the same frame, only the first runs.
    const auto setup = std::ranges::find(_callbacks, frame, &CallbackSetup::OnFrame);
    if (setup != _callbacks.end()) InvokeAll(setup->Calls);
}

bool WaterSortAnimationSpriteSequence::OnCall(std::string_view method, const std::string&) {
    if (method != "PlaySequence") return false;
    PlaySequence();
    return true;
}

void WaterSortRectVariantSetter::SetVariant(const std::string& key) {
    const auto variant = std::ranges::find(_variants, key, &Variant::Key);
    if (variant == _variants.end()) return;
    if (variant->SizeDelta) _rt->SetSizeDelta(*variant->SizeDelta);
    if (variant->AnchoredPosition) _rt->SetAnchoredPosition(*variant->AnchoredPosition);
    if (variant->Scale) _rt->GetNode()->SetScale(*variant->Scale);
}

bool WaterSortRectVariantSetter::OnCall(std::string_view method, const std::string& argument) {
    if (method != "SetVariant") return false;
    SetVariant(argument);
    return true;
}

bool WaterSortEditorEventsInvoker::OnCall(std::string_view method, const std::string& argument) {
    const bool isByIndex = method == "InvokeEventByIndex";
    if (!isByIndex && method != "InvokeEventByKey") return false;
    for (size_t i = 0; i < _events.size(); ++i) {
        // The index is compared as text: "1" finds the second list, "01" finds none.
        if (argument != (isByIndex ? std::to_string(i) : _events[i].Key)) continue;
        InvokeAll(_events[i].Calls);
        break;
    }
    return true;
}

}  // namespace vellicor::watersort
