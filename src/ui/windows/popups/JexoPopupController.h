#pragma once

#include "ui/windows/core/AbstractWindowController.h"
#include "ui/windows/core/BrokenWindow.h"
#include "ui/windows/popups/JexoPopupView.h"

namespace vellicor::ui {

// The one message window of the game: a title, and what its data adds. While it is on top, another one can't be opened
// with other data: close it first.
class JexoPopupController : public AbstractWindowController<JexoPopupView>,
                            public IOpen<std::shared_ptr<JexoPopupData>>,
                            public IOwesAnswer {
public:
    std::string ScreenId() const override { return _data ? _data->ScreenId : std::string(); }
    void Open(std::shared_ptr<JexoPopupData> data) override;
    void AnswerAsClosed() override;

protected:
    void OnShow(bool playAnimation, Action onComplete) override;
    void OnHide(bool playAnimation, Action onComplete) override;
    void OnSubscribe() override;

private:
    void Fill();
    float PlaceCustomContent();

    std::shared_ptr<JexoPopupData> _data;
};

}  // namespace vellicor::ui
