/*
 * Lays out a strip of equally wide tabs by arithmetic on the parents' widths and animates its
 * marker and separators. Init stores the settings first, because Count and everything built
 * afterwards read them, then resolves the colours, fills the pools of separators and items and
 * ends in OnRotate for the positions. SelectControl later changes only the index, the titles, the
 * separators and the marker. A tap goes through OnClick to the owner, and the selection moves when
 * the owner answers with SelectControl.
 */
#include "ui/controls/segments/SegmentedControlsV2.h"

#include "ui/controls/Curves.h"

namespace vellicor::ui {

void SegmentedControlsV2::Init(SegmentedControlsSetupV2 settings) {
    _settings = std::move(settings);
    _selectedIndex = _settings.Selection;
    _colorSetup.Apply();
    BuildSeparators();
    BuildItems();
    OnRotate();
}

void SegmentedControlsV2::BuildItems() {
    // The pool grows but doesn't shrink: going from five segments to three leaves two items
    // inactive, ready for a later Init.
    while (std::ssize(_items) < Count()) {
        _items.push_back(_itemPrefab->Instantiate<SegmentedControlsV2Item>(_itemParent->GetNode()));
    }
    for (int i = 0; i < std::ssize(_items); ++i) {
        _items[i]->GetNode()->SetActive(i < Count());
        if (i >= Count()) continue;
        _items[i]->Init({.IsOn = i == _selectedIndex,
                         .OnClick = WhileAlive(this, [this, i] { OnClick(i); }),
                         .Text = _settings.Segments[i].Title,
                         .BadgeValue = _settings.Segments[i].Badge,
                         .SelectionDuration = _changeSelectionDuration,
                         .SelectionDurationIn = _changeSelectionDurationIn,
                         .Colors = _colorSetup});
    }
}

// Between two segments a separator would always touch the selected one, so there is none.
void SegmentedControlsV2::BuildSeparators() {
    int count = Count() > 2 ? Count() - 1 : 0;
    while (std::ssize(_separators) < count) {
        _separators.push_back(_separatorPrefab->Instantiate<Image>(_separatorParent->GetNode()));
    }
    for (int i = 0; i < std::ssize(_separators); ++i) {
        _separators[i]->SetEnabled(i < count);
        // The colour brings its own alpha, so ShowSeparators has to come afterwards to hide the
        // ones beside the selection again.
        _separators[i]->SetColor(_colorSetup.SeparatorColor);
    }
    ShowSeparators(false);
}

void SegmentedControlsV2::OnRotate() {
    // Without segments the shares below would divide by zero.
    if (Count() == 0) return;
    auto share = [&](const Rectangle& parent) { return parent.Size().x / static_cast<float>(Count()); };
    for (int i = 0; i < Count(); ++i) {
        _items[i]->GetRectangle()->SetAnchoredPosition({share(*_itemParent) * static_cast<float>(i), 0});
        _items[i]->GetRectangle()->SetSizeDelta({share(*_itemParent), 0});
    }
    for (int i = 0; i < std::ssize(_separators); ++i) {
        // Separator i sits on the right edge of segment i: in a strip 300 wide with three segments
        // they land at 100 and 200.
        _separators[i]->GetRectangle()->SetAnchoredPosition({share(*_separatorParent) * static_cast<float>(i + 1), 0});
    }
    // MoveSelection multiplies this width by the index, so it has to be set first.
    _selection->SetSizeDelta({share(*_selection->GetNode()->Parent()->GetRectangle()), 0});
    MoveSelection(false);
}

void SegmentedControlsV2::SelectControl(int index, bool animated) {
    if (index == _selectedIndex || index < 0 || index >= Count()) return;
    _selectedIndex = index;
    ShowSeparators(animated);
    // Every tab in use is told, but those whose state stays the same return at once.
    for (int i = 0; i < Count(); ++i) _items[i]->SetSelection(i == index, animated);
    MoveSelection(animated);
}

void SegmentedControlsV2::ShowSeparators(bool animated) {
    for (int i = 0; i < std::ssize(_separators); ++i) {
        bool touchesSelection = i == _selectedIndex || i + 1 == _selectedIndex;
        float alpha = touchesSelection ? 0 : _colorSetup.SeparatorColor.a;
        Tween::KillAll(_separators[i]);
        if (animated) {
            Tween::FadeTo(_separators[i], alpha, _changeSelectionDuration)->SetEase(Curves::Default());
        } else {
            _separators[i]->SetAlpha(alpha);
        }
    }
}

void SegmentedControlsV2::MoveSelection(bool animated) {
    Tween::KillAll(_selection);
    // With a marker 100 wide, index 2 gives x = 200.
    float x = _selection->SizeDelta().x * static_cast<float>(_selectedIndex);
    if (!animated) return _selection->SetAnchoredPosition({x, 0});
    Tween::AnchoredXTo(_selection, x, _changeSelectionDuration)->SetEase(Curves::Default())->SetId(_selection);
}

void SegmentedControlsV2::SetControlBadge(int index, const std::optional<std::string>& value) {
    if (index >= 0 && index < Count()) _items[index]->SetBadge(value);
}

void SegmentedControlsV2::OnClick(int index) {
    // The owner may call Init from its callback, which replaces the stored one.
    if (auto onClick = _settings.OnClick; onClick && _settings.Subscribed) onClick(index);
}

}  // namespace vellicor::ui
