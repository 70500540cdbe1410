#pragma once

#include <map>

#include "engine/assets/Template.h"
#include "ui/windows/popups/PagedPopup.h"

namespace vellicor::ui {

// Ready-made pages in the order of their showing. Each is as wide as its template's root.
class SlidedPages : public Asset {
public:
    struct TutorialPage {
        static void Describe(auto& fields) {
            fields.template Class<TutorialPage>();
            fields("id", &TutorialPage::Id);
            fields("page", &TutorialPage::Page);
        }
        int Id = 0;
        std::shared_ptr<Template> Page;
    };

    static void Describe(auto& fields) {
        fields.template Class<SlidedPages, Asset>();
        fields("pages", &SlidedPages::Pages);
    }

    std::vector<TutorialPage> Pages;
};

struct PagesSettings {
    std::shared_ptr<SlidedPages> Pages;
};

// What SlidedPopUpVc does for settings of any type. A page is kept between openings for as long as its id is listed.
class SlidedPopUpBase : public PagedPopup {
public:
    static void Describe(auto& fields) {
        fields.template Class<SlidedPopUpBase, PagedPopup>();
        fields("nextKey", &SlidedPopUpBase::_nextKey);
        fields("okKey", &SlidedPopUpBase::_okKey);
    }

protected:
    virtual const SlidedPages* ListedPages() const = 0;
    virtual void SendOnBoardingStep(int stepNumber, int fromPage) = 0;  // both count from 1

    int BuildPages() override;
    void ShowButtonText(Text& label, bool isLastPage) override;
    void OnPageMoved(int from, int to) override { SendOnBoardingStep(to + 1, from + 1); }

private:
    std::string _nextKey = "common_next", _okKey = "common_ok";
    std::map<int, Ref<Rectangle>> _activePages;
};

// Base of the tutorials whose pages are ready-made templates; T derives from PagesSettings. A derived class brings the
// screen id, the click sound and the analytics of each step.
template <class T>
class SlidedPopUpVc : public SlidedPopUpBase, public IOpen<T> {
public:
    void Open(T value) override {
        _settings = std::move(value);
        OnOpen();
    }

protected:
    virtual bool IsSettingsValid() const { return _settings.has_value(); }
    const T& Settings() const { return _settings.value(); }
    virtual void OnOpen() {}
    void OnClosed() override { _settings.reset(); }

private:
    const SlidedPages* ListedPages() const final { return _settings ? _settings->Pages.get() : nullptr; }

    std::optional<T> _settings;
};

}  // namespace vellicor::ui
