/*
 * Keeps two overlaid titles in step with one selection flag, either at once or by a cross-fade.
 * SetupTitles has to run first, since it records the full opacities that the other two methods
 * return to. Callers change _selectionIsOn themselves and then call ShowSelection or
 * FadeToSelection; both end whatever fade is running, so the latest call wins.
 */
#include "ui/controls/segments/SegmentTitles.h"

#include "ui/controls/TextPill.h"

namespace vellicor::ui {

void SegmentTitles::SetupTitles(const std::string& title, bool isSelected, Action onClick) {
    _selectionAlpha = _selectedText->Alpha();
    _deselectionAlpha = _deselectedText->Alpha();
    for (const Ref<Text>& text : {_selectedText, _deselectedText}) {
        PrepareFont(*text);
        text->SetText(title);
    }
    _selectionIsOn = isSelected;
    ShowSelection();
    // Dropping the former call first lets a segment be set up again without one click being
    // reported twice.
    _button->Clicked.RemoveAll(this);
    _button->Clicked.AddCall(this, std::move(onClick));
}

void SegmentTitles::ShowSelection() {
    SafeKill(_sequence);
    _selectedText->GetNode()->SetActive(_selectionIsOn);
    _deselectedText->GetNode()->SetActive(!_selectionIsOn);
    _selectedText->SetAlpha(_selectionIsOn ? _selectionAlpha : 0);
    _deselectedText->SetAlpha(_selectionIsOn ? 0 : _deselectionAlpha);
}

std::shared_ptr<Sequence> SegmentTitles::FadeToSelection(float seconds, const Curve* curve) {
    SafeKill(_sequence);
    _sequence = Sequence::Make()->SetLink(GetNode());
    auto join = [&](Text* text, float alpha) {
        // A title that is hidden may have had its colour set by the theme meanwhile.
        if (!text->GetNode()->ActiveSelf()) {
            text->GetNode()->SetActive(true);
            text->SetAlpha(0);
        }
        std::shared_ptr<Tween> fade = Tween::FadeTo(text, alpha, seconds);
        _sequence->Join(curve ? fade->SetEase(*curve) : fade);
    };
    join(&*_selectedText, _selectionIsOn ? _selectionAlpha : 0);
    join(&*_deselectedText, _selectionIsOn ? 0 : _deselectionAlpha);
    // Captured by value, so that the callback hides the title that was leaving when this fade
    // began, even if the flag has changed since.
    Ref<Text> leaving = _selectionIsOn ? _deselectedText : _selectedText;
    return _sequence->OnComplete(leaving, [leaving] { leaving->GetNode()->SetActive(false); });
}

}  // namespace vellicor::ui
