#pragma once

#include <any>

#include "engine/assets/Template.h"
#include "engine/text/Text.h"
#include "liveops/events/ui/components/AwardPicture.h"
#include "ui/controls/TextPill.h"

namespace vellicor::events {

// A page of a tutorial or of a list of rewards: a picture above a text of the event ("events/popups/page").
class CommonSliderPage : public Component {
public:
    static void Describe(auto& fields) {
        fields.template Class<CommonSliderPage, Component>();
        fields("key", &CommonSliderPage::LocalizationKey);
        fields("description", &CommonSliderPage::_description);
        fields("additionalHeight", &CommonSliderPage::_additionalHeight);
    }

    std::string LocalizationKey;

    virtual void SetEventId(uint32_t eventId) { EventId = eventId; }
    void SetText(std::string text);  // the page must have its width
    // The data may be empty. A page ignores data of a kind that it does not know.
    float ShowAndGetHeight(const std::any& specificData);

protected:
    virtual void Show(const std::any& specificData) {}

    uint32_t EventId = 0;

private:
    Ref<Text> _description;
    float _additionalHeight = 0;  // of the picture and the margins
};

// Its data is the id of an award, a uint32_t.
class CommonRewardSliderPageAward : public CommonSliderPage {
public:
    static void Describe(auto& fields) {
        fields.template Class<CommonRewardSliderPageAward, CommonSliderPage>();
        fields("award", &CommonRewardSliderPageAward::_award);
    }

protected:
    void Show(const std::any& specificData) override;

private:
    Ref<AwardPicture> _award;
};

// Its data is the text of its counter, a std::string.
class CommonRewardSliderPageCounted : public CommonSliderPage {
public:
    static void Describe(auto& fields) {
        fields.template Class<CommonRewardSliderPageCounted, CommonSliderPage>();
        fields("counter", &CommonRewardSliderPageCounted::_counter);
    }

protected:
    void Show(const std::any& specificData) override;

private:
    Ref<ui::TextPill> _counter;
};

class CommonTutorialSliderPagesScriptable : public Asset {
public:
    static void Describe(auto& fields) {
        fields.template Class<CommonTutorialSliderPagesScriptable, Asset>();
        fields("pages", &CommonTutorialSliderPagesScriptable::TutorialPages);
    }

    std::vector<std::shared_ptr<Template>> TutorialPages;
};

}  // namespace vellicor::events
