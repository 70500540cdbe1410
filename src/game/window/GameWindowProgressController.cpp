/*
 * Shows how far a level has come, with a slider in the navigation bars and a text that counts
 * pieces. Initialize sets the starting values and fetches the events that Subscribe needs, so it
 * must run first. After that, changes of group progress move the slider and CompleteEvent hides
 * the display, while the count changes only when UpdatePiecesCount is called.
 */
#include "game/window/GameWindowProgressController.h"

#include "core/di/ProjectContext.h"
#include "engine/assets/TemplatePlace.h"
#include "game/events/PieceEvents.h"
#include "game/window/GameWindowNavBarsController.h"
#include "levels/model/LevelModel.h"

namespace vellicor::game {

void GameWindowProgressController::Initialize(std::shared_ptr<levels::LevelModel> level, int progressTextIndex,
                                              int totalPiecesCount) {
    _pieceEvents = ProjectContext::GetInstance<PieceEvents>();
    _level = std::move(level);
    _totalPiecesCount = totalPiecesCount;
    SelectProgressText(progressTextIndex);
    // Set without animation, so the opened level shows its progress at once; later changes are
    // animated.
    _navBars->UpdateSliderValue(_level->Data->CurrentGroupProgress(), false);
    UpdatePiecesCount();
    // A finished level opens with the display hidden, while one at 0.99 still shows it.
    if (_level->Data->Progress() >= 1) {
        Hide();
    } else {
        Show();
        _navBars->SetProgressBarSize();
    }
    // Removed in UnInitialize, not in Unsubscribe, so the slider keeps following the progress
    // between the two.
    _level->Data->OnCurrentGroupProgressChanged.Add(this, &GameWindowProgressController::OnGroupProgressChanged);
}

void GameWindowProgressController::UnInitialize() {
    if (_level) _level->Data->OnCurrentGroupProgressChanged.RemoveAll(this);
}

void GameWindowProgressController::Subscribe() {
    _pieceEvents->CompleteEvent.Add(this, &GameWindowProgressController::Hide);
}

void GameWindowProgressController::Unsubscribe() {
    // Null until Initialize has run; the test lets Unsubscribe be called even then.
    if (_pieceEvents) _pieceEvents->CompleteEvent.Remove(this, &GameWindowProgressController::Hide);
}

void GameWindowProgressController::SelectProgressText(int index) {
    // With three texts, both -1 and 3 are reported and then replaced by 0. If the list is empty,
    // the loop below does nothing and no text is selected.
    if (index < 0 || index >= static_cast<int>(_progressTexts.size())) {
        ReportMissingPlace(*this, "texts[" + std::to_string(index) + "]");
        index = 0;
    }
    for (int i = 0; i < static_cast<int>(_progressTexts.size()); ++i) {
        _progressTexts[i]->GetNode()->SetActive(i == index);
        if (i == index) _selectedText = _progressTexts[i];
    }
}

void GameWindowProgressController::UpdatePiecesCount() {
    if (!_selectedText || !_level) return;
    // With 12 of 48 pieces matched the text reads "12/48".
    _selectedText->SetText(std::to_string(_level->Data->IdsOfMatchedPieces().size()) + "/" +
                           std::to_string(_totalPiecesCount));
}

void GameWindowProgressController::Show() {
    _navBars->SetProgressBarVisible();
    // Text and background may each be missing, so they are tested separately.
    if (_selectedText) _selectedText->GetNode()->SetActive(true);
    if (_scrollBackground) _scrollBackground->SetActive(true);
}

void GameWindowProgressController::Hide() {
    _navBars->SetActive(false);
    if (_selectedText) _selectedText->GetNode()->SetActive(false);
    if (_scrollBackground) _scrollBackground->SetActive(false);
}

void GameWindowProgressController::OnGroupProgressChanged(float progress) {
    _navBars->UpdateSliderValue(progress, true);
}

}  // namespace vellicor::game
