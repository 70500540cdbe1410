#pragma once

#include "engine/text/Text.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Button.h"

namespace vellicor::ui {

// Base of a segment: a button with its title twice, one over the other, in the selected and the deselected style.
class SegmentTitles : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<SegmentTitles, Component>();
        fields("selectedText", &SegmentTitles::_selectedText);
        fields("deselectedText", &SegmentTitles::_deselectedText);
        fields("button", &SegmentTitles::_button);
    }

    bool IsSelected() const { return _selectionIsOn; }

protected:
    // The opacity that the titles have now counts as their full one.
    void SetupTitles(const std::string& title, bool isSelected, Action onClick);
    void ShowSelection();
    // Cross-fades to the selection; the caller may add to the sequence.
    std::shared_ptr<Sequence> FadeToSelection(float seconds, const Curve* curve);

    Ref<Text> _selectedText, _deselectedText;
    bool _selectionIsOn = false;
    std::shared_ptr<Sequence> _sequence;

private:
    Ref<Button> _button;
    float _selectionAlpha = 1, _deselectionAlpha = 1;
};

}  // namespace vellicor::ui
