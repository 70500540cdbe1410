#pragma once

#include "engine/drawing/CanvasGroup.h"
#include "retention/extra_pieces/ui/GiftAnimation.h"
#include "ui/cards/AbstractWidgetController.h"
#include "ui/cards/JexoWidgetButton.h"
#include "ui/controls/Countdown.h"
#include "ui/controls/FillBar.h"

namespace vellicor::retention {

struct ExtraPieceWinScreenWidgetData : ui::cards::JexoAbstractWidgetControllerData {
    ExtraPieceWinScreenWidgetData(core::JexoId id, ui::cards::JexoWidgetAdditionalData additionalData)
        : JexoAbstractWidgetControllerData(id, nullptr, additionalData) {}

    int LevelId = 0;                   // the index of the special level that is collected from now on
    int StartValue = 0, EndValue = 0;  // pieces before and after this win
    int MaxValue = 1;
    bool CompleteUnlocking = false;
    DateTime EndDate;
    int BonusPieces = 0;
};

// The event's card on the win screen. It names the bonus pieces, if any, and counts the new pieces up. If they unlock
// the special level, the bar makes room for a button that starts it.
class ExtraPieceWinScreenWidget : public ui::cards::AbstractWidgetController {
public:
    static void Describe(auto& fields) {
        using Self = ExtraPieceWinScreenWidget;
        fields.template Class<Self, AbstractWidgetController>();
        fields("group", &Self::_canvasGroup);
        fields("root", &Self::_root);
        fields("progressText", &Self::_progressText);
        fields("timer", &Self::_timer);
        fields("button", &Self::_button);
        fields("progressBar", &Self::_progressBar);
        fields("gift", &Self::_giftAnimation);
        fields("progressContent", &Self::_progressContent);
        fields("bonusArea", &Self::_bonusArea);
        fields("bonusHeader", &Self::_bonusHeaderText);
        fields("bonusDescription", &Self::_bonusDescriptionText);
    }

    CanvasGroup* Group() const override { return _canvasGroup.Get(); }
    Rectangle* ContentParent() const override { return _root.Get(); }
    bool HasAnimation() const override { return true; }
    bool GetWidgetStateOnShow() const override { return _data != nullptr; }

    void Initialize(std::shared_ptr<ui::cards::JexoAbstractWidgetControllerData> data) override;
    void Subscribe() override;
    void Unsubscribe() override { _button->Unsubscribe(); }
    void Show() override;
    void Hide() override;
    void LaunchAnimation(Action onComplete) override;
    void OnOrientationChanged() override {}

private:
    void ShowCount(float count);
    void ShowTexts();
    void AppendBonus(Sequence& sequence) const;
    void AppendUnlock(Sequence& sequence, float countStart) const;

    Ref<CanvasGroup> _canvasGroup, _progressContent, _bonusArea;
    Ref<Rectangle> _root;
    Ref<Text> _progressText, _bonusHeaderText, _bonusDescriptionText;
    Ref<ui::Countdown> _timer;
    Ref<ui::cards::JexoWidgetButton> _button;
    Ref<ui::FillBar> _progressBar;
    Ref<GiftAnimation> _giftAnimation;

    std::shared_ptr<ExtraPieceWinScreenWidgetData> _data;
    Sequence::Pointer _launch;
    int _shownCount = 0;
};

}  // namespace vellicor::retention
