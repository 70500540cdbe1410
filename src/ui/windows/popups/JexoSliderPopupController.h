#pragma once

#include "ui/windows/core/BrokenWindow.h"
#include "ui/windows/popups/JexoSliderPage.h"
#include "ui/windows/popups/PagedPopup.h"

namespace vellicor::ui {

// A short series of pages under one title, such as a tutorial or a list of rewards. Its data describes all of it.
class JexoSliderPopupController : public PagedPopup,
                                  public IOpen<std::shared_ptr<JexoSliderPopupData>>,
                                  public IOwesAnswer {
public:
    static void Describe(auto& fields) {
        fields.template Class<JexoSliderPopupController, PagedPopup>();
        fields("variants", &JexoSliderPopupController::_variants);
    }

    std::string ScreenId() const override { return _data ? _data->ScreenId : std::string(); }
    void Open(std::shared_ptr<JexoSliderPopupData> data) override { _data = std::move(data); }
    void AnswerAsClosed() override { OnDonePressed(); }

protected:
    int BuildPages() override;
    void ShowButtonText(Text& label, bool isLastPage) override;
    void OnPagesShown() override;
    void RequestButtonSound() override { Tell(&JexoSliderPopupData::SoundClick); }
    void OnPageMoved(int from, int to) override;
    void OnNextPressed() override { Tell(&JexoSliderPopupData::OnClickNext); }
    void OnDonePressed() override { Tell(&JexoSliderPopupData::OnClickDone); }
    void OnPaginatorPressed() override { Tell(&JexoSliderPopupData::OnClickPaginator); }
    void OnClosed() override;

private:
    float ShowPages();

    // The data is held for the length of the call, which may close the popup.
    template <class Callback, class... Args>
    void Tell(Callback JexoSliderPopupData::*callback, Args... args) {
        if (std::shared_ptr<JexoSliderPopupData> data = _data; data && *data.*callback) (*data.*callback)(args...);
    }

    std::shared_ptr<JexoSliderPageVcVariantsScriptable> _variants;
    std::shared_ptr<JexoSliderPopupData> _data;
    std::vector<Ref<JexoSliderPageVcBase>> _pages;
};

}  // namespace vellicor::ui
