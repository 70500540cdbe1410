#pragma once

#include "engagement/rewarded/RewardedManager.h"
#include "engine/text/Text.h"
#include "engine/ui/Button.h"

namespace vellicor::engagement {

// Closes the rewarded popup: a button with a caption, or the cross of a bottom popup.
class RewardedCancelButton : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<RewardedCancelButton, Component>();
        fields("button", &RewardedCancelButton::_button);
        fields("text", &RewardedCancelButton::_text);
    }

    void Show(bool isNoAd, RewardedManager* manager, bool isCross);
    virtual void Subscribe(Action onClick, Action onClickCross);
    virtual void Unsubscribe();
    virtual void SetInteractable(bool interactable) { _button->SetInteractable(interactable); }

protected:
    virtual void OnShow() {}
    virtual void ConfigureText();
    virtual void OnClick();

    Ref<RewardedManager> Manager;
    bool IsNoAd = false;

private:
    Ref<Button> _button;
    Ref<Text> _text;  // may be null
    Action _onClick, _onClickCross;
    bool _isCross = false;
};

}  // namespace vellicor::engagement
