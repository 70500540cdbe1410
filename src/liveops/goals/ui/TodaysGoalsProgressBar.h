#pragma once

#include "engine/ui/Button.h"
#include "liveops/goals/ui/GoalsViewTools.h"
#include "ui/controls/DragListener.h"
#include "ui/controls/FillBar.h"

namespace vellicor::goals {

// Says what the bar leads to. A tap anywhere closes it, and so do five seconds. Its node has a CanvasGroup.
class TodaysGoalsProgressBarPopOver : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsProgressBarPopOver, Component>();
        fields("closeButton", &TodaysGoalsProgressBarPopOver::_closeButton);
    }

    bool IsShown() const { return _isShown; }
    void Show();
    void Hide();

    void OnCreated() override { _closeButton->Clicked.Add(this, &TodaysGoalsProgressBarPopOver::Hide); }

private:
    Sequence::Pointer FadeTo(bool isShown);

    Ref<Button> _closeButton;

    Sequence::Pointer _animation;
    bool _isShown = false;
};

// The progress of the whole day, in blocks, with a gift at its end. It remembers what it showed last, and animates only
// what is new to the player.
class TodaysGoalsProgressBar : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<TodaysGoalsProgressBar, Component>();
        fields("bar", &TodaysGoalsProgressBar::_bar);
        fields("separatorTemplate", &TodaysGoalsProgressBar::_separatorTemplate);
        fields("progressText", &TodaysGoalsProgressBar::_progressText);
        fields("giftBox", &TodaysGoalsProgressBar::_giftBox);
        fields("popOverButtons", &TodaysGoalsProgressBar::_popOverButtons);
        fields("popOver", &TodaysGoalsProgressBar::_popOver);
        fields("eventHandler", &TodaysGoalsProgressBar::_eventHandler);
    }

    void Initialize(Ref<TodaysGoalsWidgetDataController> widgetDataController);
    void Subscribe();
    void Unsubscribe();
    void SetInitialState();  // undoes the hide animation
    void ConfigureSeparators(const std::vector<float>& percents);

    void SetActualValue();  // shows the value that was shown last
    void SetValue(float progress);
    void SaveProgressFromGoals(const TodaysGoalsUiGoals& goals);

    // Leads from the value shown last to that of the goals, which is stored at once. Returns null if it has not grown.
    Tween::Pointer CreateFullProgressBarAnimation(const TodaysGoalsUiGoals& goals);
    Tween::Pointer CreateProgressBarAnimation(float from, float to);
    Sequence::Pointer CreateGiftBoxAnimation();
    Sequence::Pointer CreateBarHideAnimation();  // the bar shrinks into the gift

private:
    void TogglePopOver(std::optional<int> buttonNumber);

    Ref<ui::FillBar> _bar;  // its node has the image of the track, and stretches over its parent
    Ref<Rectangle> _separatorTemplate;
    Ref<Text> _progressText;
    Ref<Node> _giftBox;
    std::vector<Ref<Button>> _popOverButtons;
    Ref<TodaysGoalsProgressBarPopOver> _popOver;  // a bar in a banner has neither of these two
    Ref<ui::DragListener> _eventHandler;

    Ref<TodaysGoalsWidgetDataController> _widgetDataController;
    std::vector<Ref<Rectangle>> _separators;
    std::optional<Color> _progressParentInitialColor;
    int _cachedProgressForText = -1;
};

}  // namespace vellicor::goals
