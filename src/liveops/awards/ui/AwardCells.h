#pragma once

#include "engine/ui/Button.h"
#include "liveops/awards/ui/AwardIconView.h"
#include "ui/controls/FillBar.h"

namespace vellicor::awards {

// One place on a shelf. Its labels stay hidden until the picture has arrived.
class AwardsCellAbstract : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<AwardsCellAbstract, Component>();
        fields("iconView", &AwardsCellAbstract::_iconView);
        fields("labels", &AwardsCellAbstract::_labels);
        fields("title", &AwardsCellAbstract::_textTitle);
        fields("button", &AwardsCellAbstract::_button);
        fields("iconHeight", &AwardsCellAbstract::_iconHeight);
    }

    void SetData(std::shared_ptr<AbstractAwardModel> award);
    void Deactivate();
    const std::shared_ptr<AbstractAwardModel>& Award() const { return _award; }
    AwardIconView& IconView() const { return *_iconView; }

protected:
    virtual void ShowAward() = 0;  // called when the picture is there and the labels are shown
    virtual void OnAwardClick() = 0;

    Ref<AwardsManager> _manager;
    Ref<Text> _textTitle;

private:
    void Initialize();
    void OnSpriteSet();

    Ref<AwardIconView> _iconView;
    Ref<Node> _labels;
    Ref<Button> _button;  // optional
    float _iconHeight = 0;

    std::shared_ptr<AbstractAwardModel> _award;
};

// A month's cup, with the days that are done or the mark of a whole month. A tap opens the calendar at that month.
class ChallengeCellView : public AwardsCellAbstract {
public:
    static void Describe(auto& fields) {
        fields.template Class<ChallengeCellView, AwardsCellAbstract>();
        fields("progressBar", &ChallengeCellView::_progressBar);
        fields("textProgress", &ChallengeCellView::_textProgress);
        fields("completedIcon", &ChallengeCellView::_completedIcon);
        fields("anchoredPosInProgress", &ChallengeCellView::_anchoredPosInProgress);
        fields("anchoredPosDone", &ChallengeCellView::_anchoredPosDone);
    }

private:
    void ShowAward() override;
    void OnAwardClick() override;

    Ref<ui::FillBar> _progressBar;
    Ref<Text> _textProgress;
    Ref<Node> _completedIcon;
    Vec2 _anchoredPosInProgress{0, -46}, _anchoredPosDone{0, -24};
};

// A medal with its title and the day on which it was won.
class EventCellView : public AwardsCellAbstract {
public:
    static void Describe(auto& fields) {
        fields.template Class<EventCellView, AwardsCellAbstract>();
        fields("textTime", &EventCellView::_textTime);
    }

private:
    void ShowAward() override;
    void OnAwardClick() override;

    Ref<Text> _textTime;
};

}  // namespace vellicor::awards
