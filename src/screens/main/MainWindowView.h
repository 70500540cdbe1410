#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Slider.h"
#include "screens/common/JexoButton.h"
#include "screens/main/LevelPicture.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::screens {

// Either the next picture with a button to play it, or all the finished ones.
class MainWindowView : public ui::AbstractWindowView {
public:
    static void Describe(auto& fields) {
        fields.template Class<MainWindowView, AbstractWindowView>();
        fields("next", &MainWindowView::_next);
        fields("nextPicture", &MainWindowView::_nextPicture);
        fields("nextNumber", &MainWindowView::_nextNumber);
        fields("progress", &MainWindowView::_progress);
        fields("playButton", &MainWindowView::_playButton);
        fields("pictureButton", &MainWindowView::_pictureButton);
        fields("finished", &MainWindowView::_finished);
        fields("finishedList", &MainWindowView::_finishedList);
        fields("finishedPicture", &MainWindowView::_finishedPicture);
    }

    using Pointer = std::shared_ptr<levels::LevelModel>;

    void ShowNext(levels::LevelModel& level);
    void ShowFinished(const std::vector<Pointer>& levels, const std::function<void(Pointer)>& onClick);
    void Subscribe(const Action& onPlay);
    using AbstractWindowView::Subscribe;

protected:
    void OnUnsubscribe() override;

private:
    Ref<Node> _next, _finished;  // one of the two is shown
    Ref<LevelPicture> _nextPicture;
    Ref<Text> _nextNumber;
    Ref<Slider> _progress;
    Ref<JexoButton> _playButton, _pictureButton;
    Ref<Rectangle> _finishedList;
    std::shared_ptr<Template> _finishedPicture;  // a LevelPicture with a JexoButton
};

}  // namespace vellicor::screens
