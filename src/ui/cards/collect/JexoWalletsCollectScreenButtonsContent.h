#pragma once

#include "engine/tween/Sequence.h"
#include "ui/cards/collect/JexoWalletsCollectScreenButtonAds.h"

namespace vellicor::ui::cards {

// The buttons at the bottom of the collect screen. A killed sequence leaves them in its end state.
class JexoWalletsCollectScreenButtonsContentBase : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoWalletsCollectScreenButtonsContentBase, Component>();
        fields("collect", &JexoWalletsCollectScreenButtonsContentBase::ButtonCollect);
        fields("collectGroup", &JexoWalletsCollectScreenButtonsContentBase::CollectGroup);
    }

    Ref<Button> ButtonCollect;
    Ref<CanvasGroup> CollectGroup;
    float CollectButtonShowDelay = JexoWalletsWidgetAnimationSettings::DefaultCollectButtonShowDelay;

    // Replaces the callbacks of an earlier call.
    virtual void Subscribe(Action onCollect, Action onAds);
    virtual void Unsubscribe();
    virtual void SetButtonsWidth(float buttonWidth);
    virtual void SetAlpha(float alpha);
    virtual Sequence::Pointer ShowSequence() = 0;
    virtual Sequence::Pointer HideSequence(float duration);
};

// The collect button alone.
class JexoWalletsCollectScreenButtonsContentOneButton : public JexoWalletsCollectScreenButtonsContentBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoWalletsCollectScreenButtonsContentOneButton,
                              JexoWalletsCollectScreenButtonsContentBase>();
    }

    Sequence::Pointer ShowSequence() override;
};

// The boost button, and the collect button, which follows it after a delay.
class JexoWalletsCollectScreenButtonsContentTwoButtons : public JexoWalletsCollectScreenButtonsContentBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoWalletsCollectScreenButtonsContentTwoButtons,
                              JexoWalletsCollectScreenButtonsContentBase>();
        fields("ads", &JexoWalletsCollectScreenButtonsContentTwoButtons::ButtonAds);
    }

    Ref<JexoWalletsCollectScreenButtonAds> ButtonAds;

    void Subscribe(Action onCollect, Action onAds) override;
    void Unsubscribe() override;
    void SetButtonsWidth(float buttonWidth) override;
    void SetAlpha(float alpha) override;
    Sequence::Pointer ShowSequence() override;
    Sequence::Pointer HideSequence(float duration) override;
};

}  // namespace vellicor::ui::cards
