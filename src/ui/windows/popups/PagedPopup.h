#pragma once

#include "engine/text/Text.h"
#include "ui/controls/PageDots.h"
#include "ui/controls/Pager.h"
#include "ui/windows/core/AbstractWindowViewController.h"
#include "ui/windows/popups/PopupStack.h"

namespace vellicor::ui {

// Base of the popups that lead through pages: a pager, its dots, and one button that reads "next" until the last page
// and closes the popup there. The back key goes a page back and never closes it. "ui/paged-popup" has these parts:
//
//     <Node template="ui/paged-popup">
//         <MyTutorial pager="#Pager" dots="#Dots" button="#Button" buttonText="#Button/Label"
//                     title="#Title" stack="#Panel"/>
class PagedPopup : public AbstractWindowViewController {
public:
    static void Describe(auto& fields) {
        fields.template Class<PagedPopup, AbstractWindowViewController>();
        fields("pager", &PagedPopup::_pager);
        fields("dots", &PagedPopup::_dots);
        fields("button", &PagedPopup::_button);
        fields("buttonText", &PagedPopup::_buttonText);
        fields("title", &PagedPopup::_title);
        fields("stack", &PagedPopup::_stack);
    }

    int CurrentPageIndex() const { return _pager->CurrentPageIndex(); }

protected:
    // ---- Hooks ----
    // At each showing, once the popup can be measured: gives the pager its pages and the panel its size. Returns the
    // page to begin with.
    virtual int BuildPages() = 0;
    virtual void ShowButtonText(Text& label, bool isLastPage) = 0;
    virtual void OnPagesShown() {}
    virtual void RequestButtonSound() = 0;         // for every change of the page, and for the closing press
    virtual void OnPageMoved(int from, int to) {}  // they are equal when a drag slides back
    virtual void OnNextPressed() {}
    virtual void OnDonePressed() {}
    virtual void OnPaginatorPressed() {}
    virtual void ClosePopUp() { _manager->Back(); }
    virtual void OnClosed() {}  // once, and not when another window only covers it

    void ShowLogic(Action onComplete) override;
    void OnSubscribe() override;
    void OnUnsubscribe() override;
    void AfterHide() override;

    Ref<Pager> _pager;
    Ref<Text> _title;  // these two are for the derived class, and optional
    Ref<PopupStack> _stack;

private:
    void ShowPage();
    void OnPagerMoved(int from, int to);
    void OnButtonClick();
    void OnPaginatorClick(bool isForward);

    Ref<PageDots> _dots;
    Ref<Button> _button;
    Ref<Text> _buttonText;
    bool _isOpen = false;
};

}  // namespace vellicor::ui
