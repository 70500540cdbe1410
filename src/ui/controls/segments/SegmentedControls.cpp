/*
 * Builds a row of segments from templates and moves the selection between them. Init creates the
 * items, puts a separator between neighbours and measures the marker's width; SelectControl then
 * flips the two affected items, fades the separators and brings the marker to the chosen item. The
 * items only swap their own titles and show a counter, while the selected index, the separators
 * and the marker belong to the strip. A click is passed on to the owner's callback and selects
 * nothing by itself.
 */
#include "ui/controls/segments/SegmentedControls.h"

#include "engine/Application.h"
#include "engine/ui/Layout.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"

namespace vellicor::ui {

void SegmentedControlsItem::Init(const std::string& title, int counterValue, Action onClick) {
    SetupTitles(title, false, std::move(onClick));
    SetCounter(counterValue);
}

void SegmentedControlsItem::SetSelection(bool isSelected, float seconds, Ease ease) {
    // Asking for the state it already has leaves a running fade alone.
    if (std::exchange(_selectionIsOn, isSelected) == isSelected) return;
    if (seconds <= 0) return ShowSelection();
    SafeKill(_sequence, true);
    FadeToSelection(seconds, nullptr)->SetEase(ease);
}

void SegmentedControlsItem::SetCounter(int count) {
    _counterObject->SetActive(count != 0);
    std::string text = std::to_string(count);
    auto* texts = presentation::LocalizationControllerBase::Instance();
    if (texts) text = presentation::FixIfArabic(*texts, text);
    _counterText->SetText(std::move(text));
}

void SegmentedControls::Init(const SegmentedControlsSetup& settings) {
    for (const auto& item : std::exchange(_controls, {})) item->GetNode()->DestroyNow();
    for (const auto& separator : std::exchange(_separators, {})) separator->GetNode()->DestroyNow();
    _selectedIndex = -1;

    for (const auto& [title, counter] : settings.Segments) {
        int index = static_cast<int>(_controls.size());
        if (index > 0) {
            _separators.push_back(_separatorPrefab->Instantiate<Image>(&*_parentSeparators));
            // Read from a fresh copy, before a fade touches it, so this is the opacity that
            // separators come back to.
            _separatorAlpha = _separators.back()->Alpha();
        }
        _controls.push_back(_itemPrefab->Instantiate<SegmentedControlsItem>(_layoutGroup->GetNode()));
        _controls.back()->Init(title, counter, [onClick = settings.OnClick, index] {
            if (onClick) onClick(index);
        });
    }
    if (_controls.empty()) return;
    // The new items have to be placed now: the width is read just below, and SelectControl takes
    // the marker's x from their positions.
    App().GetLayout().RebuildNow(_layoutGroup->GetNode());
    const Padding& insets = _layoutGroup->GetPadding();
    float room = _layoutGroup->GetRectangle()->Size().x - insets.Left - insets.Right;
    // A group 320 wide with insets of 10 on both sides and three segments gives a marker of 300 /
    // 3 = 100.
    _selectionRT->SetWidth(room / static_cast<float>(_controls.size()));
}

void SegmentedControls::SelectControl(int index, bool animated) {
    if (index == _selectedIndex || !Has(index)) return;
    float seconds = animated ? _changeSelectionDuration : 0;
    if (Has(_selectedIndex)) _controls[_selectedIndex]->SetSelection(false, seconds, _selectionEase);
    _selectedIndex = index;
    _controls[index]->SetSelection(true, seconds, _selectionEase);
    FadeSeparators(seconds);

    Node* marker = _selectionRT->GetNode();
    float x = _controls[index]->GetNode()->Position().x;
    Tween::KillAll(_selectionRT);
    if (!animated) return marker->SetPosition({x, marker->Position().y});
    // The tween's target is the node, so it carries the rectangle as its id for the KillAll above
    // to find it.
    Tween::MoveXTo(marker, x, seconds)->SetEase(_selectionEase)->SetId(_selectionRT);
}

void SegmentedControls::FadeSeparators(float seconds) {
    for (int i = 0; i < std::ssize(_separators); ++i) {
        // Separator i stands between items i and i + 1: with item 1 selected both separators 0 and
        // 1 vanish, with item 0 only separator 0 does.
        float alpha = i == _selectedIndex || i + 1 == _selectedIndex ? 0 : _separatorAlpha;
        Tween::KillAll(_separators[i]);
        if (seconds > 0) {
            Tween::FadeTo(_separators[i], alpha, seconds)->SetEase(_selectionEase);
        } else {
            _separators[i]->SetAlpha(alpha);
        }
    }
}

// The separator on an item's left goes with it; the first item takes the one on its right.
void SegmentedControls::SetControlsItemState(int index, bool isOn) {
    if (!Has(index)) return;
    _controls[index]->GetNode()->SetActive(isOn);
    if (!_separators.empty()) _separators[std::max(index - 1, 0)]->GetNode()->SetActive(isOn);
}

void SegmentedControls::SetControlsItemCount(int index, int count) {
    if (Has(index)) _controls[index]->SetCounter(count);
}

}  // namespace vellicor::ui
