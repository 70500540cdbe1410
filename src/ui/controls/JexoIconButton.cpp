/*
 * Runs the press, badge and layout behaviour that the booster and toggle buttons share. Selection
 * changes and pointer events both end in TransitionTo, which scales the body, lets the derived
 * class join its colours and has UpdateStyle settle them at the end. The badge has a sequence of
 * its own, so a press and a badge change can run side by side. Derived classes build badge changes
 * from StartBadgeChange, JoinSlide and Place.
 */
#include "ui/controls/JexoIconButton.h"

#include "presentation/localization/LocalizedTmpComponent.h"
#include "presentation/themes/ThemeManager.h"
#include "ui/controls/Curves.h"
#include "ui/controls/TextPill.h"

namespace vellicor::ui {

void JexoIconButton::OnCreated() {
    presentation::ThemeManager::OnThemeChanged().Add(this, &JexoIconButton::OnThemeChanged);
    // A localized caption can change its text later, and its box then has to be measured again. A
    // caption without that component is measured here and on later calls of UpdateLayout.
    if (auto* caption = Text->Get<presentation::LocalizedTmpComponent>()) {
        caption->Changed.Add(this, &JexoIconButton::UpdateLayout);
    }
    UpdateLayout();
    UpdateStyle();
}

void JexoIconButton::OnThemeChanged() {
    KillPressAnimations();  // or the press would end in the old theme's colours
    UpdateStyle();
}

JexoIconButton::ButtonColors JexoIconButton::GetButtonColors(PressState state) const {
    // If a state is described twice, the first description counts.
    auto keys = std::ranges::find(ColorsDescriptions, state, &ColorsDescription::State);
    if (keys == ColorsDescriptions.end()) return {};
    auto colorOf = &presentation::ThemeManager::ColorOf<UiElementsThemeColorKey>;
    return {colorOf(keys->AccentColor), colorOf(keys->BackgroundColor), colorOf(keys->Text), colorOf(keys->TextBadge),
            colorOf(keys->DisabledColor)};
}

// ---- Layout ----

void JexoIconButton::OnResized() {
    float width = GetRectangle()->Size().x;
    // The exchange stores the new width and hands back the old one for the comparison. A change of
    // height alone doesn't cause a new layout.
    if (!Approximately(std::exchange(_width, width), width)) UpdateLayout();
}

void JexoIconButton::UpdateLayout() {
    PrepareFont(*Text);
    Text->GetRectangle()->SetWidth(Text->PreferredWidth());
}

float JexoIconButton::BadgeWidthFor(float textWidth) const {
    // Never narrower than it is high. With a padding of 3.5 and a height of 20, a text of 10 would
    // need 17 and gets 20, while a text of 30 gets 37.
    return std::max(textWidth + 2 * BadgePadding, BadgeRect->Size().y);
}

void JexoIconButton::FitBadge(engine::Text& first, engine::Text& second) {
    PrepareFont(first);
    PrepareFont(second);
    // Both labels share the wider width, so the badge fits either of them and needn't change size
    // when they swap.
    float width = std::max(first.PreferredWidth(), second.PreferredWidth());
    first.GetRectangle()->SetWidth(width);
    second.GetRectangle()->SetWidth(width);
    BadgeRect->SetWidth(BadgeWidthFor(width));
}

float JexoIconButton::HiddenOffset(const engine::Text& label) const {
    // With both centred, a badge of 20 and a label of 16 give 18: the label's near edge then lies
    // 10 from the centre, just at the badge's edge.
    return (BadgeRect->Size().y + label.GetRectangle()->Size().y) / 2;
}

void JexoIconButton::Place(engine::Text& label, float y, float alpha) {
    label.GetRectangle()->SetAnchoredPosition({0, y});
    label.SetAlpha(alpha);
}

// ---- Animations ----

std::shared_ptr<Sequence> JexoIconButton::StartSequence() {
    return Sequence::Make()->SetLink(GetNode())->SetId(GetNode());
}

std::shared_ptr<Sequence> JexoIconButton::StartBadgeChange(engine::Text& first, engine::Text& second) {
    float width = std::max(first.PreferredWidth(), second.PreferredWidth());
    float seconds = Animation.BadgeSizeChangeDuration;
    // Replaces the stored sequence without stopping it, so callers run KillUpdateBadgeAnimations
    // first; otherwise the old one would go on with nothing left here to end it.
    _sequenceBadge = StartSequence();
    return _sequenceBadge->Append(Tween::WidthTo(BadgeRect, BadgeWidthFor(width), seconds)->SetEase(Curves::Default()))
        ->Join(Tween::WidthTo(&first, width, seconds)->SetEase(Curves::Default()))
        ->Join(Tween::WidthTo(&second, width, seconds)->SetEase(Curves::Default()));
}

void JexoIconButton::JoinSlide(Sequence& sequence, engine::Text& label, float y, float alpha, float seconds) {
    sequence.Join(Tween::AnchoredYTo(&label, y, seconds)->SetEase(Curves::Default()));
    sequence.Join(Tween::FadeTo(&label, alpha, seconds)->SetEase(Curves::Default()));
}

void JexoIconButton::TransitionTo(PressState state, bool instant) {
    bool isPress = state == PressState::Pressed;
    // A repeated press passes and starts anew; other repeats are dropped. With
    // EnableScaleAnimations off nothing passes, so _pressState and the colours don't follow the
    // press either.
    if (!EnableScaleAnimations || (state == _pressState && !isPress)) return;
    // Must come before _pressState changes: the old sequence's OnKill calls UpdateStyle, which
    // would otherwise paint the new state's colours at once and leave nothing to blend.
    KillPressAnimations();
    _pressState = state;

    Node* body = AnimationRect->GetNode();
    float size = isPress ? Animation.PressedScale : 1;
    Vec3 scale{body->Scale().x > 0 ? size : -size, size, 1};
    if (instant) {
        body->SetScale(scale);
        return UpdateStyle();
    }
    // Disabling takes the press-down time, as only the way to Normal uses the longer one.
    float seconds = state == PressState::Normal ? Animation.PressUpDuration : Animation.PressDownDuration;
    _sequencePress = StartSequence()->Append(Tween::ScaleTo(body, scale, seconds)->SetEase(Curves::Default()));
    JoinColors(*_sequencePress, GetButtonColors(state), seconds);
    // UpdateStyle is needed even after a full run, because JoinColors may leave parts out, as the
    // toggle does with its badge labels. The size is forced only for the states at full size.
    _sequencePress->OnKill(this, [this, isPress, scale] {
        if (!isPress) AnimationRect->GetNode()->SetScale(scale);
        UpdateStyle();
    });
}

// A finger's press and release are answered by the pointer handlers below.
void JexoIconButton::OnTransition(SelectionState state, bool instant) {
    // Normal without `instant` counts only when it ends Disabled. After a press such a change is
    // ignored here, and Highlighted or OnPointerExit brings the button back.
    bool isBack = state == SelectionState::Normal && (instant || _pressState == PressState::Disabled);
    if (isBack || state == SelectionState::Highlighted) TransitionTo(PressState::Normal, instant);
    if (state == SelectionState::Pressed && instant) TransitionTo(PressState::Pressed, true);
    if (state == SelectionState::Disabled) TransitionTo(PressState::Disabled, instant);
}

// A press that closed its window isn't told of the finger's leaving.
void JexoIconButton::OnEnabled() {
    Button::OnEnabled();
    if (_pressState == PressState::Pressed) TransitionTo(PressState::Normal, true);
}

void JexoIconButton::OnPointerDown(PointerEvent& event) {
    // The base isn't told of a touch on a button that can't be used.
    if (!IsInteractable()) return;
    TransitionTo(PressState::Pressed, false);
    Button::OnPointerDown(event);
}

void JexoIconButton::OnPointerExit(PointerEvent& event) {
    // The base hears of the exit in any case, but a button that was disabled during the press
    // keeps its disabled look.
    if (IsInteractable()) TransitionTo(PressState::Normal, false);
    Button::OnPointerExit(event);
}

}  // namespace vellicor::ui
