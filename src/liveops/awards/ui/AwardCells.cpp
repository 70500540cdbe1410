/*
 * Fills the cells of the awards' shelves in two stages. SetData keeps the award, hides the labels
 * and gives the award to the icon view; when the view reports its picture, OnSpriteSet resets the
 * colour, shows the labels and lets ShowAward of the derived cell write the texts. Deactivate
 * clears the award, so a cell needs SetData before it can be used again.
 */
#include "liveops/awards/ui/AwardCells.h"

#include "core/di/ProjectContext.h"
#include "liveops/awards/AwardTexts.h"
#include "liveops/awards/AwardsManager.h"
#include "liveops/awards/ui/AwardsTheme.h"
#include "presentation/localization/TextFieldExt.h"

namespace vellicor::awards {

// A cell can be filled while its window is still inactive, which is before OnCreated.
void AwardsCellAbstract::Initialize() {
    // _manager doubles as the mark of a finished set-up, so the handlers are added once though
    // each SetData comes through here.
    if (_manager) return;
    _manager = ProjectContext::GetInstance<AwardsManager>();
    _iconView->OnSpriteSet.Add(this, &AwardsCellAbstract::OnSpriteSet);
    if (_button) _button->Clicked.Add(this, &AwardsCellAbstract::OnAwardClick);
    for (auto* font : _labels->GetAllInChildren<presentation::LocalizedTmpComponent>(true)) font->OnFirstActivated();
}

void AwardsCellAbstract::SetData(std::shared_ptr<AbstractAwardModel> award) {
    Initialize();
    _award = std::move(award);
    // This has to come before SetPooledData: if the picture arrived during that call, hiding
    // afterwards would leave the labels off.
    _labels->SetActive(false);
    GetNode()->SetActive(true);
    _iconView->SetPooledData(*_award, _iconHeight);
}

void AwardsCellAbstract::Deactivate() {
    _award = nullptr;
    _iconView->Deactivate();
    _labels->SetActive(false);
    GetNode()->SetActive(false);
}

void AwardsCellAbstract::OnSpriteSet() {
    _iconView->ActiveView()->Picture().SetColor(Color());  // the layout may have held a cup that is not won yet
    _labels->SetActive(true);
    ShowAward();
}

// ---- Cups ----

void ChallengeCellView::ShowAward() {
    // A cast to a reference throws on another kind of award, so only challenge awards may be set
    // on this cell.
    const auto& cup = dynamic_cast<const AwardChallengeModel&>(*Award());
    const AwardTexts& texts = _manager->Texts();
    const bool isComplete = cup.IsComplete();
    _textTitle->SetText(texts.GetMonthLocalized(_manager->Tabs().GetMonthParam(cup.AwardId), true, true));
    _textProgress->SetText(isComplete ? texts.GetDcCompleted() : texts.GetProgressTextLocalized(cup));
    _textProgress->GetRectangle()->SetAnchoredPosition(isComplete ? _anchoredPosDone : _anchoredPosInProgress);
    _completedIcon->SetActive(isComplete);
    _progressBar->GetNode()->SetActive(!isComplete);
    if (isComplete) return;
    _progressBar->HidesWhenEmpty = !_manager->Settings().ShowProgressOnZero;
    _progressBar->Configure(cup.CurrentValue, cup.RequiredValue);
    IconView().ActiveView()->Picture().SetColor(Palette::Of(AwardsThemeColorsKey::awards_dc_locked_cup));
}

// Opening the calendar hides this cell.
void ChallengeCellView::OnAwardClick() {
    if (!IconView().HasPicture()) return;
    // Both are copied first, as Deactivate clears the award and the cell may be out of use when
    // OpenCalendar returns.
    const Ref<AwardsManager> manager = _manager;
    const uint32_t id = Award()->AwardId;
    if (!manager->AdapterChallenges().OpenCalendar(manager->Tabs().GetYearParam(id), manager->Tabs().GetMonthParam(id)))
        return;
    manager->PlaySoundClick();
    Analytics::Action(AwardsActions::dc_calendar);
}

// ---- Medals ----

void EventCellView::ShowAward() {
    const AwardTexts& texts = _manager->Texts();
    // 0 stands for an unknown date, and the time label is hidden then.
    const uint64_t received = Award()->ReceivedTimestamp;
    _textTitle->SetText(texts.GetAwardLocalized(*Award()));
    presentation::TextFieldExt::FixArabicLines(_textTitle.Get(), texts.IsArabic(), {});
    _textTime->SetText(received != 0 ? texts.GetCollectedDateTextLocalized(received) : "");
    _textTime->GetNode()->SetActive(received != 0);
}

void EventCellView::OnAwardClick() {
    const auto medal = std::dynamic_pointer_cast<AwardEventModel>(Award());
    // A tap that the tab does not handle is not counted.
    if (medal && _manager->Tabs().TryHandleAwardClick(*medal)) Analytics::AwardClick(medal->AwardId);
}

}  // namespace vellicor::awards
