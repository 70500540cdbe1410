/*
 * Defines what a row needs from its avatar, and the default version of it. The row calls Init with
 * a placeholder each time it is filled, and SetAvatar later if the user's own picture arrives, so
 * a view has to look complete after Init alone.
 */
#pragma once

#include "engine/Rectangle.h"
#include "engine/drawing/Image.h"

namespace vellicor::tournaments {

// The base class of the avatar in a row. The host chooses the template.
class PlayerAvatarView : public Component {
public:
    static void Describe(auto& fields) { fields.template Class<PlayerAvatarView, Component>(); }

    // The empty bodies let a subclass override only what it needs. The same view gets Init again
    // for other users, so an override must replace the earlier look.
    virtual void Init(int stage, const std::shared_ptr<Sprite>& defaultAvatar, bool isPlayer) {}
    virtual void SetAvatar(const std::shared_ptr<Sprite>& avatar, bool isPlayer) {}
    virtual void OnHide() {}
};

// The template "tournaments/avatar".
class PlayerAvatarViewDefault : public PlayerAvatarView {
public:
    static void Describe(auto& fields) {
        using Self = PlayerAvatarViewDefault;
        fields.template Class<Self, PlayerAvatarView>();
        fields("content", &Self::_content);
        fields("avatarImage", &Self::_avatarImage);
        fields("innerBackgroundImage", &Self::_innerBackgroundImage);
    }

    void Init(int stage, const std::shared_ptr<Sprite>& defaultAvatar, bool isPlayer) override;
    void SetAvatar(const std::shared_ptr<Sprite>& avatar, bool isPlayer) override;

private:
    void Show(const std::shared_ptr<Sprite>& sprite, bool isEmpty, bool isPlayer);

    Ref<Rectangle> _content;
    Ref<Image> _avatarImage, _innerBackgroundImage;
};

}  // namespace vellicor::tournaments
