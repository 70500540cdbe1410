#pragma once

#include <string>

#include "engine/tween/Sequence.h"
#include "ui/cards/AnimationConstants.h"

namespace vellicor::engine {
class CanvasGroup;
class Text;
}  // namespace vellicor::engine

// Small steps that the cards and the collect screen share.
namespace vellicor::ui::cards {

bool IsArabicLanguage();

// Returns a sequence that ends with the component, and that KillAll finds by the component's node.
Sequence::Pointer MakeTaggedSequence(const Component* owner);

// Runs exactly one of the two callbacks. A sequence's kill callback alone can't tell them apart: it also runs after
// the sequence has completed.
void OnEnd(Sequence& sequence, Action completed, Action cutShort);

// Returns a fade that also reaches its end when it is killed.
Sequence::Pointer FadeSequence(const Ref<CanvasGroup>& group, float alpha, float seconds, Easing easing);

// Shows a text that is already in display order, aligned to the side on which reading starts.
void ShowLeadingText(Text& label, const std::string& text, const Color& color);
// Shows another such text, and puts the lines of a wrapped Arabic one in order.
void ShowWrappedText(Text& label, const std::string& text);

}  // namespace vellicor::ui::cards
