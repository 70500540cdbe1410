#include "screens/main/MainWindowView.h"

#include "levels/model/LevelModel.h"

namespace vellicor::screens {

void MainWindowView::ShowNext(levels::LevelModel& level) {
    _finished->SetActive(false);
    _next->SetActive(true);
    _nextPicture->Show(level, false);
    _nextNumber->SetText(level.Data->LevelNumForAnalytics);
    const float progress = level.Data->Progress();
    _progress->GetNode()->SetActive(level.Data->IsInProcess() && progress > 0);
    _progress->SetValue(progress);
}

void MainWindowView::ShowFinished(const std::vector<Pointer>& levels, const std::function<void(Pointer)>& onClick) {
    _next->SetActive(false);
    _finished->SetActive(true);
    for (const auto& old : std::vector(_finishedList->GetNode()->Children())) old->Destroy();
    for (const Pointer& level : levels) {
        auto* picture = _finishedPicture->Instantiate<LevelPicture>(_finishedList->GetNode());
        picture->Show(*level, true);
        picture->Get<JexoButton>()->Subscribe([onClick, level] { onClick(level); });
    }
}

void MainWindowView::Subscribe(const Action& onPlay) {
    _playButton->Subscribe(onPlay);
    _pictureButton->Subscribe(onPlay);
}

void MainWindowView::OnUnsubscribe() {
    _playButton->UnsubscribeAll();
    _pictureButton->UnsubscribeAll();
}

}  // namespace vellicor::screens
