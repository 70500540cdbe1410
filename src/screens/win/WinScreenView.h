#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "engine/drawing/Particles.h"
#include "presentation/localization/LocalizedTmpTextField.h"
#include "screens/common/JexoButton.h"
#include "ui/windows/core/AbstractWindowView.h"

namespace vellicor::screens {

// Where the finished picture is shown.
class PicturePlace : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<PicturePlace, Component>(); }

    Event<> Resized;

    void OnResized() override { Resized(); }
};

class WinScreenView : public ui::AbstractWindowView {
public:
    static void Describe(auto& fields) {
        fields.template Class<WinScreenView, AbstractWindowView>();
        fields("levelPreviewPlace", &WinScreenView::_levelPreviewPlace);
        fields("shadow", &WinScreenView::_shadow);
        fields("title", &WinScreenView::_title);
        fields("buttons", &WinScreenView::_buttons);
        fields("nextButton", &WinScreenView::_nextButton);
        fields("nextText", &WinScreenView::_nextText);
        fields("confetti", &WinScreenView::_confetti);
        fields("cover", &WinScreenView::_cover);
    }

    PicturePlace& Place() const { return *_levelPreviewPlace; }
    Rectangle* LevelPreviewPlace() const { return Place().GetRectangle(); }
    JexoButton& NextButton() const { return *_nextButton; }
    void Initialize(const std::string& titleKey, const std::string& nextKey);
    void PlayAnimations();  // once, when the window first appears
    void ShowShadow();      // once the picture is in its place
    void PlayLeaving();     // while the picture shrinks

    void Init() override;

protected:
    void OnUnsubscribe() override { _nextButton->UnsubscribeAll(); }

private:
    Ref<PicturePlace> _levelPreviewPlace;
    Ref<CanvasGroup> _shadow, _buttons;
    Ref<presentation::LocalizedTmpTextFieldV2> _title, _nextText;
    Ref<JexoButton> _nextButton;
    Ref<Particles> _confetti;
    Ref<CanvasGroup> _cover;  // clear until the end
};

}  // namespace vellicor::screens
