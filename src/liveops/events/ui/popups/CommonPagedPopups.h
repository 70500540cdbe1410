#pragma once

#include "liveops/events/ui/popups/CommonEventCorePopupVcBase.h"
#include "liveops/events/ui/popups/CommonSliderPages.h"
#include "ui/windows/popups/PagedPopup.h"

namespace vellicor::events {

struct SliderPage {
    std::shared_ptr<Template> PageTemplate;  // with a CommonSliderPage on its root
    std::any SpecificData = {};
};

struct CommonPagedPopupSettings : CommonPopupSettings {
    std::string LocalizedButtonNext, LocalizedButtonDone;
    std::vector<SliderPage> Pages;
    std::function<std::string(const std::string& key)> Translator;  // returns a page's text, ready to show
    int StartIndex = 0;
    std::function<void(int page)> OnPageChanged;  // also for the first page, and when a drag slides back
};

// Leads through pages that an event supplies. The reward and tutorial popups differ only in their heights.
class CommonPagedPopup : public CommonEventCorePopupVcBase<ui::PagedPopup>, public ui::IOpen<CommonPagedPopupSettings> {
public:
    static void Describe(auto& fields) { fields.template Class<CommonPagedPopup, ui::PagedPopup>(); }

    void Open(CommonPagedPopupSettings settings) override;

protected:
    static constexpr float HeightBeforeTitle = 32;
    static constexpr float HeightBeforePages = 32;
    static constexpr float OffsetWithPaginator = 134;  // the room below the pages
    static constexpr float OffsetWithoutPaginator = 98;

    virtual void ConfigureHeight(float pagesHeight) = 0;

    const CommonPagedPopupSettings& Common() const override { return _settings; }
    std::string AnalyticsPlacement() const override;
    void OnRealClose() override { ClearPages(); }

    int BuildPages() override;
    void ShowButtonText(Text& label, bool isLastPage) override;
    void OnPagesShown() override { OnPageMoved(0, CurrentPageIndex()); }
    void RequestButtonSound() override { Call(_settings.SoundClick); }
    void OnPageMoved(int from, int to) override;
    void OnNextPressed() override { ReportAction(ContinueAction); }
    void OnDonePressed() override { ReportAction(ScreenActionType::ok); }

private:
    float AddPage(const SliderPage& page);  // returns its height
    void ClearPages();

    CommonPagedPopupSettings _settings;
    std::vector<Ref<Node>> _pages;
};

// Shows what an event gives, one page for each reward.
class CommonRewardPopupVc : public CommonPagedPopup {
public:
    static void Describe(auto& fields) { fields.template Class<CommonRewardPopupVc, CommonPagedPopup>(); }

    std::string ScreenId() const override { return ScreenIdOr("events_reward_common"); }

protected:
    void ConfigureHeight(float pagesHeight) override;
};

// Explains an event page by page.
class CommonTutorialPopupVc : public CommonPagedPopup {
public:
    static void Describe(auto& fields) { fields.template Class<CommonTutorialPopupVc, CommonPagedPopup>(); }

    std::string ScreenId() const override { return ScreenIdOr("events_tutorial_common"); }

protected:
    void ConfigureHeight(float pagesHeight) override;
};

}  // namespace vellicor::events
