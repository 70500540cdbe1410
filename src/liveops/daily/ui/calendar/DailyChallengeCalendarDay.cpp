/*
 * Draws a calendar cell from its day's data, today's date and whether it is selected. Both SetData
 * and SetSelected end in the virtual UpdateState: the base draws the number and the ring, then a
 * derived class adds its look for a solved day, a star or a picture. IsShownAsCompleted is the
 * shared test that swaps the number for that look. The picture arrives through a callback, which
 * redraws the cell and reports that the selection mark may have to change.
 */
#include "liveops/daily/ui/calendar/DailyChallengeCalendarDay.h"

#include "liveops/daily/AnimationConstants.h"
#include "liveops/daily/Constants.h"
#include "liveops/daily/ui/DailyChallengeUiUtils.h"

namespace vellicor::daily {

void Pulse(const Tween::Pointer& tween) {
    // Two loops make one trip there and one back, so callers pass half of the time the whole pulse
    // should take.
    tween->SetLoops(2, LoopKind::Yoyo)->SetEase(AnimationConstants::DayShowAnimationEase);
}

// ---- Every day ----

void DailyChallengeCalendarDayAbstractBehaviour::OnCreated() {
    _button->Clicked.Add(this, &DailyChallengeCalendarDayAbstractBehaviour::OnButtonClick);
}

void DailyChallengeCalendarDayAbstractBehaviour::OnButtonClick() {
    if (!_isLocked && !_isSelected) OnClick(*this);
}

void DailyChallengeCalendarDayAbstractBehaviour::SetData(std::shared_ptr<DailyChallengeCalendarDayData> data,
                                                         const DateTime& today, bool isSelected) {
    _data = std::move(data);
    // The data and the lock must be in place before SetSelected, which redraws the cell from both.
    // Today itself is not locked.
    _isLocked = _data->Date > today;
    SetSelected(isSelected);
}

void DailyChallengeCalendarDayAbstractBehaviour::SetSelected(bool isSelected) {
    _isSelected = isSelected;
    UpdateState();
}

bool DailyChallengeCalendarDayAbstractBehaviour::IsShownAsCompleted() const {
    // The flag lets a solved day go on looking unsolved until its animation has been shown.
    return IsComplete(_data->Progress) && !_data->IgnoreProgressForAnimation && !_isLocked;
}

void DailyChallengeCalendarDayAbstractBehaviour::UpdateState() {
    using enum DailyThemeColorKey;
    _back->SetColor(ThemeColor(_isLocked ? day_progress_locked : day_progress_unlocked));
    ShowNumber();
    ShowProgress();
}

// Two digits meet at the centre, and move left if the second is the wider one.
void DailyChallengeCalendarDayAbstractBehaviour::ShowNumber() {
    const int day = _data->Date.Day();
    const bool hasTwoDigits = day >= 10;
    _num1->SetEnabled(!IsShownAsCompleted());
    _num2->SetEnabled(!IsShownAsCompleted() && hasTwoDigits);
    if (IsShownAsCompleted()) return;

    const auto& sprites = _isLocked ? _numberSprites->NumbersDefaultSprites : _numberSprites->NumbersBoldSprites;
    // Day 23 puts 2 in the first image and 3 in the second. Day 7 puts 7 in both, with the second
    // one disabled.
    _num1->SetSprite(sprites.at(hasTwoDigits ? day / 10 : day));
    _num2->SetSprite(sprites.at(day % 10));
    // A pivot of 1 puts the right edge of the tens at the centre, and 0.5 centres a single digit.
    _num1->GetRectangle()->SetPivot({hasTwoDigits ? 1 : 0.5f, 0.5f});
    // Widths 10 and 14 give a shift of -4, and 14 and 10 give 0. A single digit is compared with
    // itself, so it stays centred.
    const float shift = std::min(_num1->PreferredWidth() - _num2->PreferredWidth(), 0.f);
    const DailyChallengeCalendarDayColorConfig& colors = *_data->ColorConfig;
    const Color color = _isSelected ? colors.ColorDaySelected
                        : _isLocked ? colors.ColorDayLocked
                                    : colors.ColorDayUnlocked;
    for (Image* digit : {_num1.Get(), _num2.Get()}) {
        digit->SetNativeSize();
        digit->GetRectangle()->SetAnchoredPosition({shift, 0});
        digit->SetColor(color);
    }
}

void DailyChallengeCalendarDayAbstractBehaviour::ShowProgress() {
    // A solved day whose star is held back is complete here too, so it shows its number without a
    // ring.
    const bool isInProgress = _data->Progress > 0 && !IsComplete(_data->Progress) && !_isLocked;
    // The ring is created when a day first needs it and then reused, since the same cell can be
    // given other days.
    if (isInProgress && !_progressBar) _progressBar = _progressBarTemplate->Instantiate<ui::ProgressRing>(GetNode());
    if (_progressBar) _progressBar->GetNode()->SetActive(isInProgress);
    if (!isInProgress) return;
    const DailyChallengeCalendarDayColorConfig& colors = *_data->ColorConfig;
    _progressBar->SetColor(_isSelected ? colors.ColorProgressBarBackSelected : colors.ColorProgressBarBackDefault,
                           false);
    _progressBar->SetColor(_isSelected ? colors.ColorProgressBarSelected : colors.ColorProgressBarDefault, true);
    _progressBar->SetProgressValue(std::min(_data->Progress, Constants::ProgressBarMaxProgressValue));
}

// ---- With a star ----

void DailyChallengeCalendarDayStarBehaviour::UpdateState() {
    DailyChallengeCalendarDayAbstractBehaviour::UpdateState();
    if (IsShownAsCompleted() && !_completedDay) {
        _completedDay = _completedDayTemplate->Instantiate<DailyChallengeCompletedDayBehaviour>(GetNode());
        _completedDay->Star->SetColor(_colorCompletedStar);
    }
    if (_completedDay) _completedDay->GetNode()->SetActive(IsShownAsCompleted());
}

void DailyChallengeCalendarDayStarBehaviour::ShowWinAnimation(float duration) {
    // Without the star's view this day has not yet been shown as completed, and there is nothing
    // to pulse.
    if (!_completedDay) return;
    const Ref<Image> glow = _completedDay->Glow;
    glow->SetEnabled(true);
    Pulse(Tween::SizeTo(_completedDay->Background, _winAnimationDaySize, duration / 2));
    // The glow is enabled for the pulse alone and disabled again when its fade has come back to
    // zero.
    Pulse(Tween::FadeTo(glow, 1, duration / 2)->From(0.f)->OnComplete(this, [glow] { glow->SetEnabled(false); }));
}

// ---- With a picture ----

void DailyChallengeCalendarDayImageBehaviour::SetData(std::shared_ptr<DailyChallengeCalendarDayData> data,
                                                      const DateTime& today, bool isSelected) {
    // The old picture is unloaded by its date, so this must happen before the base class replaces
    // the data. With the same date the picture is kept and not requested again.
    if (HasData() && Data().Date != data->Date) ReleasePicture();
    DailyChallengeCalendarDayAbstractBehaviour::SetData(std::move(data), today, isSelected);
    if (IsShownAsCompleted() && !_isSpriteSet) LoadPicture();
}

// The cell may show another month by the time the picture arrives.
void DailyChallengeCalendarDayImageBehaviour::LoadPicture() {
    const auto provider = DailyChallengeContext::GetInstance<IDailyChallengeLevelPreviewProvider>();
    if (!provider) return;
    const auto show = [this, date = Data().Date](const std::shared_ptr<Sprite>& sprite) {
        if (!sprite || date != Data().Date) return;
        _imageCompleted->SetSprite(sprite);
        _isSpriteSet = true;
        UpdateState();
        // The picture turns UseDefaultSelection from true to false, so the mark on a selected day
        // has to move from behind the day to its frame.
        if (IsSelected()) OnUpdateSelection(*this);
    };
    provider->GetCalendarDayLevelPreview(Data().Date, WhileAlive(this, show));
}

void DailyChallengeCalendarDayImageBehaviour::ReleasePicture() {
    const auto provider = DailyChallengeContext::GetInstance<IDailyChallengeLevelPreviewProvider>();
    // The flag is cleared even if no provider is left, so a released cell no longer counts as
    // having a picture.
    if (std::exchange(_isSpriteSet, false) && provider && _imageCompleted) {
        provider->UnloadSprite(Data().Date, *_imageCompleted);
    }
}

void DailyChallengeCalendarDayImageBehaviour::UpdateState() {
    DailyChallengeCalendarDayAbstractBehaviour::UpdateState();
    _imageCompleted->GetNode()->SetActive(ShowsPicture());
    _starPreview->SetActive(IsShownAsCompleted() && !_isSpriteSet);
    _imageSelectionBackCenter->GetNode()->SetActive(!ShowsPicture());
    const DailyChallengeCalendarDayColorConfig& colors = *Data().ColorConfig;
    const Color centre = IsSelected() ? colors.ColorProgressBarDefault : colors.ColorCalendarBackground;
    // The running fade is stopped before the colours are compared, so that it can't carry the
    // centre on to an outdated colour.
    SafeKill(_centerTween);
    if (_imageSelectionBackCenter->GetColor() == centre) return;
    _centerTween = Tween::ColorTo(_imageSelectionBackCenter, centre, AnimationConstants::DaySelectedDayFadeDuration)
                       ->SetEase(AnimationConstants::DaySelectedDayFadeEase);
}

void DailyChallengeCalendarDayImageBehaviour::ShowWinAnimation(float duration) {
    Pulse(Tween::SizeTo(_imageCompleted, _winAnimationDaySelectSize, duration / 2));
}

}  // namespace vellicor::daily
