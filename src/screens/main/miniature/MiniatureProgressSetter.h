#pragma once

#include "engine/text/Text.h"
#include "engine/ui/Slider.h"

namespace vellicor::screens {

// The label that says how much of a level is done (the template "main/miniature/Progress").
class MiniatureProgressSetter : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<MiniatureProgressSetter, Component>();
        fields("progressLabel", &MiniatureProgressSetter::_progressLabel);
        fields("progressText", &MiniatureProgressSetter::_progressText);
        fields("bar", &MiniatureProgressSetter::_bar);
    }

    void Clear() { _progressLabel->SetActive(false); }
    // Takes a percentage. Nothing shows for 0, nor for 100 of a completed level.
    void SetProgress(int progress, bool isCompleted) {
        if (progress <= 0 || (progress >= 100 && isCompleted)) return Clear();
        _progressLabel->SetActive(true);
        _progressText->SetText(std::to_string(progress) + "%");
        _bar->SetValue(static_cast<float>(progress) / 100);
    }

private:
    Ref<Node> _progressLabel;
    Ref<Text> _progressText;
    Ref<Slider> _bar;
};

}  // namespace vellicor::screens
