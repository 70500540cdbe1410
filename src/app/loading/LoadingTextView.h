/*
 * Declares the view that fades in a level's title and description, together with the offsets that
 * place them. The offsets are optional and are applied at each Play() and again when the screen
 * turns. Reset() returns the view to its hidden state, from which a run starts.
 */
#pragma once

#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "ui/controls/SerializedValue.h"

namespace vellicor::app {

// Plain values for ApplyOffsets(). The side offset is shared by both labels, while each label has
// its own bottom offset, which becomes its anchored y.
struct LoadingTextOffsetValues {
    static void Describe(auto& fields) {
        fields.template Class<LoadingTextOffsetValues>();
        fields("side", &LoadingTextOffsetValues::SideOffset);
        fields("titleBottom", &LoadingTextOffsetValues::TitleBottomOffset);
        fields("descriptionBottom", &LoadingTextOffsetValues::DescriptionBottomOffset);
    }
    float SideOffset = 0;  // of both texts, from the edges of the screen
    float TitleBottomOffset = 0, DescriptionBottomOffset = 0;
};

// Gives the wrapped values a class of their own, which InstallLoadingClasses() registers.
class LoadingTextOffsets : public ui::SerializedValue<LoadingTextOffsetValues> {
public:
    static void Describe(auto& fields) {
        fields.template Class<LoadingTextOffsets, ui::SerializedValue<LoadingTextOffsetValues>>();
    }
};

// A title and a description that appear one after the other, and stand long enough to be read.
class LoadingTextView : public Component {
public:
    static constexpr float InitialDelay = 0.26666668f;
    static constexpr float FadeInDuration = 0.4f;
    // Counted from when both texts are fully visible. FadeInDuration is spent twice, so a run
    // takes about 0.27 + 0.4 + 0.4 + 1.5 = 2.57 seconds before onComplete.
    static constexpr float IdleDuration = 1.5f;

    static void Describe(auto& fields) {
        fields.template Class<LoadingTextView, Component>();
        fields("title", &LoadingTextView::_titleLabel);
        fields("description", &LoadingTextView::_descriptionLabel);
        fields("offsets", &LoadingTextView::_offsets);
    }

    void Reset();
    void Play(const std::string& title, const std::string& description, Action onComplete);
    void ApplyOffsets();
    void OnOrientationChanged() { ApplyOffsets(); }

    // Hides the labels from the start, so that nothing shows before the first Play().
    void OnCreated() override { Reset(); }

private:
    Ref<Text> _titleLabel, _descriptionLabel;
    std::shared_ptr<LoadingTextOffsets> _offsets;
    // Stays set after a run has finished, until the next Reset().
    std::shared_ptr<Sequence> _sequence;
};

}  // namespace vellicor::app
