#pragma once

#include "engine/Rectangle.h"
#include "engine/tween/Tween.h"

namespace vellicor::ui {

// A bar whose fill, anchored at the left of the bar's own rectangle, grows with the progress.
class FillBar : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<FillBar, Component>();
        fields("fill", &FillBar::Fill);
        fields("minWidth", &FillBar::MinWidth);
        fields("endMargin", &FillBar::EndMargin);
        fields("hidesWhenEmpty", &FillBar::HidesWhenEmpty);
        fields("oneStepBehind", &FillBar::OneStepBehind);
        fields("fraction", &FillBar::_fraction);
    }

    Ref<Rectangle> Fill;
    float MinWidth = 0;   // keeps the round ends of a short fill whole
    float EndMargin = 0;  // what even a full bar leaves free
    bool HidesWhenEmpty = true;
    bool OneStepBehind = false;  // progress counts from 1, and the bar shows the steps that are done

    float Fraction() const { return _fraction; }
    void SetFraction(float fraction);
    float FractionOf(int progress, int target) const;
    void Configure(int progress, int target) { SetFraction(FractionOf(progress, target)); }
    // Starts from whatever the bar shows when the tween's time comes.
    std::shared_ptr<Tween> FillTo(float fraction, float seconds);

    void OnCreated() override { Show(); }
    void OnResized() override { Show(); }

private:
    void Show();

    float _fraction = 0;
};

}  // namespace vellicor::ui
