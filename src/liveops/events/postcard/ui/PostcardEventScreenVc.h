#pragma once

#include "liveops/events/postcard/PostcardEvent.h"
#include "liveops/events/postcards/screen/PostcardScreen.h"
#include "liveops/events/ui/components/CommonAvatarBadge.h"

namespace vellicor::postcard {

// The screen of the postcard event. It adds the badge of the avatar that is to be won, and the last chance: a player
// who is here when the time runs out may still play one level.
class PostcardEventScreenVc : public postcards::PostcardScreen,
                              public ui::IOpen<postcards::PostcardEventScreenSettings> {
public:
    static void Describe(auto& fields) {
        fields.template Class<PostcardEventScreenVc, postcards::PostcardScreen>();
        fields("avatarBadge", &PostcardEventScreenVc::_avatarBadge);
    }

    void Open(postcards::PostcardEventScreenSettings settings) override { OpenWith(std::move(settings)); }

private:
    const postcards::PostcardScreenRules& Rules() const override;
    std::shared_ptr<events::ILevelPreviewController> LevelPreviewOfHost() const override;
    void OnInit() override;
    void OnShowing() override;
    void OnLevelChosen(const events::StageLevel& level) override { Own().Progress().SetSelectedLevel(level); }
    void OnIntroduced() override;
    void HideLogic(Action onComplete) override;

    PostcardEvent& Own() const { return Ev().As<PostcardEvent>(); }
    void OnEventStateChanged();
    bool IsAvatarPromotionDue() const;
    void ShowAvatarBadge();
    void OnAvatarBadgeClick();

    Ref<events::CommonAvatarBadge> _avatarBadge;  // may be null
};

}  // namespace vellicor::postcard
