#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "liveops/goals/uidata/TodaysGoalsUiDataProvider.h"

namespace vellicor::goals {

enum class TodaysGoalsWidgetPlacement : int32_t { Main = 0, Game = 1, Win = 2 };

// Returns a key's text with its number filled in, for a label with a LocalizedTmpTextFieldV2 that has no key. Arabic
// stays in the order of reading, so it wraps and takes tags like any other language.
std::string GoalsText(const std::string& key, std::optional<int> number = {});

// Reports a tap on the widget's button of this number.
void SendBannerActionEvent(int buttonNumber);

// One of the bodies between which a widget or a banner switches. Its node has a CanvasGroup.
class TodaysGoalsSection : public Component {
public:
    static constexpr float FadeDuration = 0.2f;

    static void Describe(auto& fields) { fields.template Class<TodaysGoalsSection, Component>(); }

    float Height() const { return GetRectangle()->Size().y; }
    void SetActive(bool isActive) { GetNode()->SetActive(isActive); }
    void SetRootAlpha(float alpha) { Get<CanvasGroup>()->SetAlpha(alpha); }
    Tween::Pointer FadeRoot(float alpha) { return Tween::FadeTo(Get<CanvasGroup>(), alpha, FadeDuration); }

    // Returns the sequence that fades this section out, and then the next one in.
    Sequence::Pointer CrossFadeTo(TodaysGoalsSection& next);
};

}  // namespace vellicor::goals
