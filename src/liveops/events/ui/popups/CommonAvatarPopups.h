#pragma once

#include "engine/text/Text.h"
#include "ui/windows/core/AbstractWindowViewController.h"
#include "ui/windows/popups/PopupStack.h"

// The frames of the two popups about an event's avatar. They lay out the texts that their labels have, and the back key
// closes them; a type that gives avatars derives from them and fills them.
namespace vellicor::events {

class CommonAvatarPopupBase : public ui::AbstractWindowViewController {
public:
    static void Describe(auto& fields) {
        fields.template Class<CommonAvatarPopupBase, ui::AbstractWindowViewController>();
        fields("stack", &CommonAvatarPopupBase::_stack);
        fields("title", &CommonAvatarPopupBase::_title);
        fields("avatar", &CommonAvatarPopupBase::_avatarRt);
        fields("text", &CommonAvatarPopupBase::_text);
    }

protected:
    static constexpr float HeightAvatar = 160;

    virtual void ConfigureHeight() = 0;

    void InitShowHideAnimations() override;
    void ShowLogic(Action onComplete) override;
    void OnSubscribe() override;

    Ref<ui::PopupStack> _stack;
    Ref<Rectangle> _title, _avatarRt, _text;
};

class CommonAvatarPromotionPopupVc : public CommonAvatarPopupBase {
public:
    static void Describe(auto& fields) {
        fields.template Class<CommonAvatarPromotionPopupVc, CommonAvatarPopupBase>();
        fields("timer", &CommonAvatarPromotionPopupVc::_timerRt);
    }

    std::string ScreenId() const override { return "events_avatar_promo"; }

protected:
    void ConfigureHeight() override;

    Ref<Rectangle> _timerRt;
};

class CommonAvatarRewardPopupVc : public CommonAvatarPopupBase {
public:
    static void Describe(auto& fields) { fields.template Class<CommonAvatarRewardPopupVc, CommonAvatarPopupBase>(); }

    std::string ScreenId() const override { return "events_avatar_reward"; }

protected:
    void ConfigureHeight() override;
};

}  // namespace vellicor::events
