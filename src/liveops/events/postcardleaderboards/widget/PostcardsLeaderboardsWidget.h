#pragma once

#include "liveops/events/postcardleaderboards/widget/PostcardsLeaderboardsWidgetContent.h"
#include "ui/cards/JexoBaseWidgetController.h"
#include "ui/controls/TextPill.h"

namespace vellicor::postcardleaderboards {

// The leaderboard of one stage as a card, for the event's screen and the win screen. This class is its header: a title,
// and a button that leads on or tries the server again. Its data is a PostcardsLeaderboardsWidgetData.
class PostcardsLeaderboardsWidget : public ui::cards::JexoBaseWidgetController {
public:
    static void Describe(auto& fields) {
        using Self = PostcardsLeaderboardsWidget;
        fields.template Class<Self, JexoBaseWidgetController>();
        fields("content", &Self::_content);
        fields("topContentParent", &Self::_topContentParent);
        fields("title", &Self::_title);
        fields("buttonIcon", &Self::_buttonIcon);
        fields("openSprite", &Self::_openSprite);
        fields("retrySprite", &Self::_retrySprite);
        fields("buttonRetrySize", &Self::_buttonRetrySize);
        fields("buttonTitleSpace", &Self::_buttonTitleSpace);
    }

    PostcardsLeaderboardsWidgetContent& Body() const { return *_content; }

    void Initialize(std::shared_ptr<ui::cards::JexoAbstractWidgetControllerData> data) override;
    void Show() override;
    void OnResized() override { FitHeader(); }

private:
    void ShowState(WidgetState state);
    void FitHeader();
    std::string GetButtonLocalizedText() const;
    void OnSeeAllClick();
    void Retry();
    void OpenMore();

    Ref<PostcardsLeaderboardsWidgetContent> _content;
    Ref<Rectangle> _topContentParent;  // the room of the title and the button
    Ref<ui::TextPill> _title;
    Ref<Image> _buttonIcon;  // takes the place of the button's text if that doesn't fit
    std::shared_ptr<Sprite> _openSprite, _retrySprite;
    float _buttonRetrySize = 72, _buttonTitleSpace = 16;

    WidgetSubject _subject;
};

}  // namespace vellicor::postcardleaderboards
