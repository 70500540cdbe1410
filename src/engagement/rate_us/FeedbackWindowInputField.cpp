/*
 * Keeps the player's text through the loss of the keyboard and through pauses, and matches the
 * field's height, caret and scroll position to it. A change goes through OnTextChanged, which
 * saves or restores the text, resizes the field and then tells the subscriber. ResizeInput also
 * works out how many lines fit, and HandleScroll uses that number in each update while there is a
 * subscriber.
 */
#include "engagement/rate_us/FeedbackWindowInputField.h"

#include <algorithm>
#include <cmath>

#include "engagement/rate_us/RateUsTheme.h"
#include "engine/Application.h"
#include "engine/Rectangle.h"
#include "presentation/localization/ArabicFixer.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "presentation/themes/ThemeManager.h"

namespace vellicor::engagement::rate_us {

namespace {

// The field neither joins nor reorders letters, so it refuses Arabic and Thai.
char32_t ValidateTyped(const std::string&, int, char32_t typed) {
    constexpr std::pair<char32_t, char32_t> Refused[] = {{0x0600, 0x06FF}, {0x0750, 0x077F}, {0x08A0, 0x08FF},
                                                         {0x0E00, 0x0E7F}, {0xFB50, 0xFDFF}, {0xFE70, 0xFEFF}};
    auto holds = [typed](const auto& range) { return typed >= range.first && typed <= range.second; };
    // The ranges include both ends. The letter 0x0627 falls into the first and gives 0, while
    // 0x0061 lies in none and passes unchanged.
    return std::ranges::any_of(Refused, holds) ? 0 : typed;
}

// Returns the nearest line's if there is no such line.
int FirstCharacterOf(int line, const Text& text) {
    const int last = text.LineCount() - 1;
    return last < 0 ? 0 : text.Layout().Lines[static_cast<size_t>(std::clamp(line, 0, last))].FirstCharacter;
}

}  // namespace

void FeedbackWindowInputField::Init() {
    Color caret;
    if (presentation::ThemeManager::GetColorStatic(RateThemeColorsKey::RateFeedbackInputFieldCaretColor, caret)) {
        _inputField->SetCaretColor(caret);
    }
    App().PauseChanged.Add(this, &FeedbackWindowInputField::OnPauseChanged);
}

void FeedbackWindowInputField::SetLocalization(const presentation::LocalizationControllerBase& texts) {
    auto* placeholder = dynamic_cast<Text*>(_inputField->Placeholder());
    if (!placeholder) return;
    const bool isArabic = texts.IsArabic();
    const std::string hint = texts.GetActual() == "th" ? "" : texts.GetValueByKey("rate_us_feedback_placeholder");
    placeholder->SetText(presentation::FixIfArabic(texts, hint));
    placeholder->SetAlignment(isArabic ? HorizontalAlignment::Right : HorizontalAlignment::Left);
    GetNode()->SetScale({isArabic ? -1.0f : 1.0f, 1, 1});  // undoes the mirroring of the window
}

void FeedbackWindowInputField::Subscribe(Action onValueChanged) {
    _onValueChanged = std::move(onValueChanged);
    _inputField->Changed.Add(this, &FeedbackWindowInputField::OnTextChanged);
    _inputField->SetFilter(&ValidateTyped);
}

void FeedbackWindowInputField::Unsubscribe() {
    // Cleared first, so that a change raised by the end of editing no longer reaches the
    // subscriber. The field's own handler is removed after that, and can still restore the text.
    _onValueChanged = nullptr;
    _inputField->EndEditing();
    _inputField->Changed.RemoveAll(this);
    _inputField->SetFilter({});
}

// Only what is typed counts: a keyboard that is dismissed must not take the text with it.
void FeedbackWindowInputField::OnTextChanged(std::string text) {
    if (HasKeyboard()) {
        _savedText = std::move(text);
    } else {
        _inputField->SetTextQuietly(_savedText);
    }
    ResizeInput();
    Call(_onValueChanged);
}

void FeedbackWindowInputField::OnPauseChanged(bool isPaused) {
    if (!isPaused) return _inputField->SetText(_savedText);
    // The text is saved before the focus goes, and put back when the pause ends.
    _savedText = GetText();
    App().GetInput().Select(nullptr);
}

void FeedbackWindowInputField::ResizeInput() {
    const Text& label = *_inputField->Label();
    // The label is smaller than the field by its margins, so a size delta of -20 means margins of
    // 20.
    const float margins = -label.GetRectangle()->SizeDelta().y;
    // The lower limit of 1 keeps the divisions by the line height valid.
    const float lineHeight = std::max(label.PreferredSizeOf("Ag").y, 1.0f);
    const float textHeight = std::max(label.PreferredHeight(), lineHeight * static_cast<float>(label.LineCount()));
    const float viewport = _scrollRect->Viewport()->Size().y;
    // With a viewport of 120, margins of 20 and lines of 20, five lines fit and 4 are counted.
    _maxVisibleLinesCount = std::max(static_cast<int>((viewport - margins) / lineHeight) - 1, 0);
    GetRectangle()->SetHeight(std::max(textHeight + margins, viewport));
    // No caret has this position, so the next HandleScroll takes the caret as moved and brings it
    // into sight again.
    _caretPosition = -1;
}

void FeedbackWindowInputField::OnUpdate() {
    if (_onValueChanged) HandleScroll();
}

void FeedbackWindowInputField::HandleScroll() {
    const bool scrolls = _scrollBar->GetNode()->ActiveSelf();
    const int lines = scrolls ? std::max(_inputField->Label()->LineCount(), 1) : 1;
    // Steps is at least 1, which the divisions below need. Ten lines with 4 visible give 6 steps.
    const auto steps = static_cast<float>(lines > _maxVisibleLinesCount ? lines - _maxVisibleLinesCount : lines);
    if (_scrollBar->IsHeld()) {
        const auto line = static_cast<int>(std::nearbyint((1 - _scrollRect->Position().y) * steps));
        // Storing the position as well keeps the branch below from taking this as a move by the
        // player once the bar is released.
        _inputField->SetCaretPosition(_caretPosition = FirstCharacterOf(line, *_inputField->Label()));
    } else if (scrolls && HasKeyboard() && _caretPosition != _inputField->CaretPosition()) {
        // Only a caret that has moved is followed, so that the wheel can scroll while the field has the keyboard.
        _caretPosition = _inputField->CaretPosition();
        const auto linesAbove = static_cast<float>(_inputField->LineOf(_caretPosition));
        _scrollRect->SetVerticalPosition(std::max(1 - linesAbove / steps, 0.0f));
    }
    // A fade shows once the view is a third of a step away from its end, so tiny deviations do not
    // switch it on. With 6 steps that is about 0.056.
    const float position = _scrollRect->Position().y, edge = 1 / steps / 3;
    _topFade->SetActive(scrolls && position <= 1 - edge);
    _bottomFade->SetActive(scrolls && position >= edge);
}

}  // namespace vellicor::engagement::rate_us
