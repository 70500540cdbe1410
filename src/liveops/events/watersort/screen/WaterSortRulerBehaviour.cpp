/*
 * Turns stage numbers into heights on the ruler, and those into a fill, a line and a badge.
 * Initialize decides whether the marks match the stages and keeps the host only if they do. The
 * null host then serves as the switch that makes later updates do nothing, so the marks are not
 * read when they don't fit.
 */
#include "liveops/events/watersort/screen/WaterSortRulerBehaviour.h"

#include "ui/controls/Curves.h"

namespace vellicor::watersort {

namespace {

constexpr float ClimbDuration = 0.7f;

}  // namespace

void WaterSortRulerBehaviour::Initialize(IGardenHost* host, const std::vector<uint32_t>& stagesByLevels,
                                         uint32_t currentStage) {
    // The equal sizes let the loop below index both lists, and the check for empty ensures that
    // there is a last mark to read later.
    const bool fits = !stagesByLevels.empty() && stagesByLevels.size() == _rulerScaleMarks.size();
    _host = fits ? host : nullptr;
    _rulerScaleParent->SetActive(fits);
    if (!fits) return;
    for (size_t i = 0; i < stagesByLevels.size(); ++i) {
        _rulerScaleMarks[i]->GetInChildren<Text>(true)->SetText(host->AmountText(stagesByLevels[i]));
    }
    UpdateValue(currentStage);
}

// Stage 1 stands at the first mark, and stage 0 at the bottom. A stage beyond the marks stays at
// the last one: with five marks, stage 7 reads index 4.
float WaterSortRulerBehaviour::MarkHeight(uint32_t stage) const {
    return stage == 0 ? 0
                      : _rulerScaleMarks[std::min<size_t>(stage, _rulerScaleMarks.size()) - 1]->AnchoredPosition().y;
}

void WaterSortRulerBehaviour::ShowHeights(float fill, float badge) {
    _rulerProgressBar->SetFillAmount(fill / _rulerBackground->Size().y);
    _rulerLine->GetNode()->SetActive(badge != 0);
    for (Rectangle* part : {_rulerLine.Get(), _stageBadge->Rect()}) {
        part->SetAnchoredPosition({part->AnchoredPosition().x, badge});
    }
}

void WaterSortRulerBehaviour::ShowStageText(uint32_t stage) {
    if (_host) _stageBadge->SetText(_host->StageText(stage, static_cast<uint32_t>(_rulerScaleMarks.size())));
}

void WaterSortRulerBehaviour::UpdateValue(uint32_t currentStage) {
    if (!_host) return;
    ShowHeights(MarkHeight(currentStage), MarkHeight(currentStage));
    ShowStageText(currentStage);
}

std::shared_ptr<Sequence> WaterSortRulerBehaviour::UpdateValueAnimated(uint32_t stage, bool eventCompleted) {
    auto climb = Sequence::Make()->SetLink(this);
    // The empty sequence can still be appended, so callers need not ask whether the ruler is in
    // use.
    if (!_host) return climb;
    const float lastMark = _rulerScaleMarks.back()->AnchoredPosition().y;
    // Taking at least 1 before subtracting keeps stage 0 from wrapping round; stages 0 and 1 both
    // start at the bottom.
    const float from = eventCompleted ? lastMark : MarkHeight(std::max(stage, 1u) - 1);
    const float to = eventCompleted ? _rulerBackground->Size().y : MarkHeight(stage);
    // In a completed event the fill goes on above the last mark, but the line and the badge stop
    // there.
    auto show = [this, lastMark](float height) { ShowHeights(height, std::min(height, lastMark)); };
    // Used for both the end and a kill, so that a climb cut short still shows its final height and
    // text.
    auto arrive = [this, show, to, stage] {
        show(to);
        ShowStageText(stage);
    };
    return climb->Append(Tween::Value(from, to, ClimbDuration, show)->SetEase(ui::Curves::Default()))
        ->OnComplete(this, arrive)
        ->OnKill(this, arrive);
}

}  // namespace vellicor::watersort
