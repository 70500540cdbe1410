/*
 * Wraps recurring tween and text steps so that callers share one way to tag, end and fade a
 * sequence and to align text. The text helpers take their direction from IsArabicLanguage, which
 * answers false while there is no localization controller.
 */
#include "ui/cards/CardTools.h"

#include "engine/drawing/CanvasGroup.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/localization/TextFieldExt.h"
#include "ui/controls/TextPill.h"

namespace vellicor::ui::cards {

bool IsArabicLanguage() {
    auto* texts = presentation::LocalizationControllerBase::Instance();
    return texts && texts->IsArabic();
}

Sequence::Pointer MakeTaggedSequence(const Component* owner) {
    return Sequence::Make()->SetLink(owner->GetNode())->SetId(owner->GetNode());
}

void OnEnd(Sequence& sequence, Action completed, Action cutShort) {
    // Both callbacks outlive this call, so the flag they share is on the heap. Completion sets it
    // before calling out, and the kill that follows then skips cutShort.
    auto isComplete = std::make_shared<bool>(false);
    sequence.OnComplete([isComplete, completed = std::move(completed)] {
        *isComplete = true;
        Call(completed);
    });
    sequence.OnKill([isComplete, cutShort = std::move(cutShort)] {
        if (!*isComplete) Call(cutShort);
    });
}

Sequence::Pointer FadeSequence(const Ref<CanvasGroup>& group, float alpha, float seconds, Easing easing) {
    return Sequence::Make()
        ->Append(Tween::FadeTo(group, alpha, seconds)->SetEase(easing))
        ->OnKill(group, [group, alpha] { group->SetAlpha(alpha); });
}

void ShowLeadingText(Text& label, const std::string& text, const Color& color) {
    PrepareFont(label);
    label.SetColor(color);
    label.SetText(text);
    label.SetAlignment(IsArabicLanguage() ? HorizontalAlignment::Right : HorizontalAlignment::Left);
}

void ShowWrappedText(Text& label, const std::string& text) {
    label.SetText(text);
    presentation::TextFieldExt::FixArabicLines(&label, IsArabicLanguage(), text);
}

}  // namespace vellicor::ui::cards
