/*
 * Plays a win's progress on a card. Initialize keeps the data and hides the button, Show starts
 * the timer and the gift, and LaunchAnimation builds one sequence: the bonus if there is one, then
 * the count, then the button if the level was unlocked. During the count ShowCount moves the bar
 * and the text together. Show and LaunchAnimation read the data without a check, so they need an
 * Initialize that accepted it.
 */
#include "retention/extra_pieces/ui/ExtraPieceWinScreenWidget.h"

#include <cmath>

#include "app/common/OptionalService.h"
#include "app/sound/ISoundManager.h"
#include "engine/text/Text.h"
#include "presentation/localization/LocalizationControllerBase.h"
#include "retention/extra_pieces/ExtraPieceController.h"
#include "retention/extra_pieces/ExtraPiecesWrapper.h"
#include "retention/extra_pieces/ui/ExtraPieceTexts.h"
#include "ui/controls/Curves.h"

namespace vellicor::retention {

namespace {

constexpr float BonusFadeDuration = 0.2f, BonusHoldDuration = 1.5f;
constexpr float ProgressDuration = 0.6f;
constexpr float ShrunkBarWidth = 171, ShrinkBarDuration = 0.3f;
constexpr float ButtonAppearDelay = 0.75f, ButtonAppearDuration = 0.5f;

}  // namespace

void ExtraPieceWinScreenWidget::Initialize(std::shared_ptr<ui::cards::JexoAbstractWidgetControllerData> data) {
    // Data of another type gives a null pointer here. The rest of the setup is then skipped, and
    // GetWidgetStateOnShow answers false.
    _data = std::dynamic_pointer_cast<ExtraPieceWinScreenWidgetData>(std::move(data));
    if (!_data) return;
    _timer->Initialize(std::make_shared<ExtraPieceTimeFormatter>());
    auto button = std::make_shared<ui::cards::JexoWidgetButtonData>();
    button->GetText = [] { return LocalizedCount("special_level_play_button"); };
    button->Click = [](ui::cards::JexoAbstractWidgetControllerData&) {
        app::OptionalService<app::ISoundManager>().PlayButtonClick();
        ExtraPieces().StartLastUnlockedLevel();
    };
    _button->Initialize(std::move(button), _data);
    _button->GetNode()->SetActive(false);
    _button->ButtonCanvasGroup->SetAlpha(0);
    _bonusArea->SetAlpha(0);
    // The shown count begins at 0, so on a new card a start value of 0 moves the bar but writes no
    // text here. Show writes the texts in any case.
    ShowCount(static_cast<float>(_data->StartValue));
    presentation::LocalizationControllerBase::Instance()->OnLanguageChange.Add(this,
                                                                               &ExtraPieceWinScreenWidget::ShowTexts);
}

void ExtraPieceWinScreenWidget::Subscribe() {
    // Without an unlock the button stays inactive for the whole life of the card, so it gets no
    // subscription.
    if (_data->CompleteUnlocking) _button->Subscribe();
}

void ExtraPieceWinScreenWidget::Show() {
    ShowTexts();
    _timer->StartTimer(_data->EndDate, ui::CountdownEnd::Zeros);
    _giftAnimation->Play();
    OnShow();
}

void ExtraPieceWinScreenWidget::Hide() {
    // The handle is emptied before the call, so a second Hide cannot complete the same sequence
    // again.
    if (const auto launch = std::exchange(_launch, nullptr)) launch->Complete();
    _timer->StopTimer(false);
    _giftAnimation->Pause();
    OnHide();
}

void ExtraPieceWinScreenWidget::ShowCount(float count) {
    _progressBar->SetFraction(count / static_cast<float>(_data->MaxValue));
    const int rounded = static_cast<int>(std::nearbyint(count));
    // The bar follows the fraction, but the text is rebuilt only when the rounded count changes:
    // 2.6 and 3.4 both read 3. This spares a localization lookup on most frames of the count.
    if (std::exchange(_shownCount, rounded) != rounded) ShowTexts();
}

void ExtraPieceWinScreenWidget::ShowTexts() {
    _progressText->SetText(LocalizedCount("awards_challenges_progress", _shownCount, _data->MaxValue));
    const int bonus = _data->BonusPieces;
    if (bonus < 1) return;
    // One piece has a text of its own. The header names the bonus alone, the description the whole
    // gain: a count from 7 to 12 with 2 bonus pieces gives 2 and 5.
    _bonusHeaderText->SetText(LocalizedCount(bonus == 1 ? "special_got_pieces_one" : "special_got_pieces", bonus));
    _bonusDescriptionText->SetText(LocalizedCount("special_got_total", _data->EndValue - _data->StartValue));
}

void ExtraPieceWinScreenWidget::LaunchAnimation(Action onComplete) {
    _launch = Sequence::Make()->SetLink(this);
    if (_data->BonusPieces > 0) AppendBonus(*_launch);
    // Taken before the count is appended, this is the time at which the count begins: 0.2 + 1.5 +
    // 0.2 = 1.9 seconds after a bonus, or 0 without one.
    const float countStart = _launch->Duration();
    _launch->Append(Tween::Value(static_cast<float>(_data->StartValue), static_cast<float>(_data->EndValue),
                                 ProgressDuration, [this](float count) { ShowCount(count); })
                        ->SetEase(ui::Curves::Default()));
    if (!_data->CompleteUnlocking) return Call(onComplete);  // the next card need not wait for a mere count
    AppendUnlock(*_launch, countStart);
    _launch->OnComplete([onComplete = std::move(onComplete)] { Call(onComplete); });
}

void ExtraPieceWinScreenWidget::AppendBonus(Sequence& sequence) const {
    sequence.Append(Tween::FadeTo(_progressContent, 0, BonusFadeDuration))
        ->Join(Tween::FadeTo(_bonusArea, 1, BonusFadeDuration))
        ->AppendInterval(BonusHoldDuration)
        ->Append(Tween::FadeTo(_bonusArea, 0, BonusFadeDuration))
        ->Join(Tween::FadeTo(_progressContent, 1, BonusFadeDuration));
}

void ExtraPieceWinScreenWidget::AppendUnlock(Sequence& sequence, float countStart) const {
    const float buttonStart = countStart + ButtonAppearDelay;
    sequence.Append(Tween::WidthTo(_progressBar, ShrunkBarWidth, ShrinkBarDuration)->SetEase(ui::Curves::Default()))
        ->InsertCallback(buttonStart,
                         [button = _button] {
                             button->GetNode()->SetActive(true);
                             button->UpdateText();
                         })
        ->Insert(buttonStart,
                 Tween::FadeTo(_button->ButtonCanvasGroup, 1, ButtonAppearDuration)->SetEase(ui::Curves::Overshoot()));
}

}  // namespace vellicor::retention
