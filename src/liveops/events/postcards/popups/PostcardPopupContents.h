#pragma once

#include "liveops/events/kit/stages/StageEvent.h"
#include "liveops/events/kit/ui/EventUiAssets.h"
#include "liveops/events/postcards/popups/AwardCrown.h"
#include "liveops/events/ui/BindToEvent.h"
#include "liveops/events/ui/components/AwardPicture.h"
#include "liveops/events/ui/popups/CommonPopupContent.h"
#include "liveops/events/ui/popups/CommonSliderPages.h"

// What postcard events put into the finish and reward popups. Contents that only show pictures and colours need no
// class of their own.
namespace vellicor::postcards {

// The award of one stage. It hides if the event has no such stage.
class PostcardAwardView : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<PostcardAwardView, Component>();
        fields("picture", &PostcardAwardView::_picture);
        fields("crown", &PostcardAwardView::_crown);
        fields("stageId", &PostcardAwardView::_stageId);
        fields("fromPackage", &PostcardAwardView::_isFromPackage);
    }

    void TryShowAward(events::StageEvent& event);

private:
    Ref<events::AwardPicture> _picture;
    Ref<AwardCrown> _crown;  // may be null
    uint32_t _stageId = 0;
    bool _isFromPackage = false;  // it shows the stage's postcard instead of asking the awards for a picture
};

// All awards of an event that was won.
class PostcardFinishPopupContentWin : public events::CommonPopupContentBase, public events::IEventBound {
public:
    static void Describe(auto& fields) {
        fields.template Class<PostcardFinishPopupContentWin, events::CommonPopupContentBase>();
        fields("awardViews", &PostcardFinishPopupContentWin::_awardViews);
        fields("height", &PostcardFinishPopupContentWin::_height);
    }

    void EventInitialize(uint32_t eventType, uint32_t) override { _eventType = eventType; }
    float ShowAndGetHeight() override;

private:
    std::vector<Ref<PostcardAwardView>> _awardViews;
    float _height = 156;
    uint32_t _eventType = 0;
};

struct PostcardAwardPageData {
    uint32_t AwardId = 0;
    StagePlace Place;
};

// The page of a finished postcard. Its data is a PostcardAwardPageData.
class PostcardEventRewardSliderPageAward : public events::CommonSliderPage {
public:
    static void Describe(auto& fields) {
        fields.template Class<PostcardEventRewardSliderPageAward, events::CommonSliderPage>();
        fields("award", &PostcardEventRewardSliderPageAward::_award);
        fields("crown", &PostcardEventRewardSliderPageAward::_crown);
    }

private:
    void Show(const std::any& specificData) override;

    Ref<events::AwardPicture> _award;
    Ref<AwardCrown> _crown;  // may be null
};

// Gives the reward page on its node another text while its event has stages left.
class PostcardInProcessText : public Component, public events::IEventBound {
public:
    static void Describe(auto& fields) {
        fields.template Class<PostcardInProcessText, Component>();
        fields("key", &PostcardInProcessText::_localizationKeyInProcess);
    }

    void EventInitialize(uint32_t eventType, uint32_t eventId) override;

private:
    std::string _localizationKeyInProcess;
};

// The packages of postcards call their reward pages by this name.
class PostcardEventRewardsSliderPagesScriptable : public events::EventRewardsSliderPagesScriptable {
public:
    static void Describe(auto& fields) {
        fields.template Class<PostcardEventRewardsSliderPagesScriptable, events::EventRewardsSliderPagesScriptable>();
    }
};

}  // namespace vellicor::postcards
