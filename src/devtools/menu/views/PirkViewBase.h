#pragma once

#include "devtools/menu/PirkValues.h"
#include "devtools/menu/ViewData.h"
#include "engine/Rectangle.h"
#include "engine/Routine.h"

namespace vellicor::devtools {

class PirkView;

// The base class of the menu's views, of which the host shows one at a time. It stands on the root of a template in
// assets/templates/devtools/views, beside a CanvasGroup.
class PirkViewBase : public Component {
public:
    static constexpr float UpdateInterval = 1;  // real seconds
    static constexpr float MinMenuAlpha = 0.1f;

    static void Describe(auto& fields) { fields.template Class<PirkViewBase, Component>(); }

    void Initialize(PirkView* host, Action dataChanged);
    void Show();
    void Hide();
    void Unload();  // destroys the view

    bool IsShown() const { return _isShown; }
    virtual bool IsLikeSingletone() const { return true; }  // false destroys the view when another one opens
    virtual bool UpdatePosition() { return false; }
    // Returns the rectangle that leaves a gap for the advert banner, or null for a floating view.
    virtual Rectangle* Rt() const { return GetRectangle(); }
    virtual void OnBackKey() {}  // only views that fill the screen get it

    void OpenMainView();
    void OpenTinyView();
    void OpenSmallView();

protected:
    virtual void OnInitialize() {}
    virtual void OnUnload() {}
    virtual void OnShow() {}
    virtual void OnHide() {}
    virtual void OnRefresh() {}  // called after OnShow, and then once in every update interval

    PirkView& Host() const;
    ViewData& Data() const;
    void DataChanged() const { Call(_dataChanged); }  // saves the view data

    void SetAlpha(float alpha, float minAlpha);
    void RefreshBannerSpace();
    // Returns true once for each change of the pages.
    bool TryConsumeItemsRevision();
    void AcceptItemsRevision() { TryConsumeItemsRevision(); }

private:
    Routine RefreshRegularly();
    void ApplyBannerSpace(bool hasBanner);

    Ref<PirkView> _host;
    Action _dataChanged;
    bool _isShown = false;
    int _itemsRevision = -1;
    std::shared_ptr<PirkExternalValue<bool>> _hasBanner;
    RoutineHandle _refreshing;
};

}  // namespace vellicor::devtools
