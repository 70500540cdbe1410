/*
 * Declares a main view and the sub views it opens, one for each group of native calls. All of them
 * fill the page's menu in CreateView, which PirkWrapperView::Show calls after adding the view. A
 * sub view is destroyed when the page switches back, so its fields start afresh on the next visit,
 * whereas TestPlacements is shared by the application and keeps its edits.
 */
#pragma once

#include <string>

#include "devtools/native_pages/PirkWrapperView.h"
#include "platform/ads/IAdsManager.h"
#include "platform/utils/IJexoUtils.h"

// The views of the page "DevWrappers". Each calls one native service directly.
namespace vellicor::devtools {

// The placements with which the developer tries adverts. Edits last for the run.
struct TestPlacements {
    std::string Banner = "bottom", Interstitial = "game_start", Rewarded = "double_hints ";

    // The same instance also feeds the advert states published in NativePages.cpp, so an edited
    // placement changes which advert they report on.
    static TestPlacements& Current();
};

class PirkWrapperMainDevView : public PirkWrapperView {
public:
    static void Describe(auto& fields) { fields.template Class<PirkWrapperMainDevView, PirkWrapperView>(); }

private:
    void CreateView() override;
};

class PirkWrapperAdsView : public PirkWrapperView {
public:
    static void Describe(auto& fields) { fields.template Class<PirkWrapperAdsView, PirkWrapperView>(); }

private:
    void CreateView() override;
    void AddPlacementField(const std::string& title, const std::string& placeholder, std::string& placement);
    void ToggleBanner();
    void OnLevelAttemptEdited(const std::string& text);

    // Set at the start of CreateView, before the buttons whose handlers use it exist.
    Ref<platform::IAdsManager> _ads;
    platform::JexoBannerPosition _bannerPosition = platform::JexoBannerPosition::bottom;
    // The service isn't told this starting value; it hears of the number only after a valid edit.
    int _levelAttempt = 0;
    Ref<PirkInputField> _levelAttemptField;
};

class PirkWrapperAnalyticsView : public PirkWrapperView {
public:
    static void Describe(auto& fields) { fields.template Class<PirkWrapperAnalyticsView, PirkWrapperView>(); }

private:
    void CreateView() override;
};

class PirkWrapperZendeskView : public PirkWrapperView {
public:
    static void Describe(auto& fields) { fields.template Class<PirkWrapperZendeskView, PirkWrapperView>(); }

private:
    void CreateView() override;
};

class PirkWrapperUtilsView : public PirkWrapperView {
public:
    static void Describe(auto& fields) { fields.template Class<PirkWrapperUtilsView, PirkWrapperView>(); }

private:
    void CreateView() override;
    void AddStatusBarAndHaptics();
    void AddDeviceFacts();
    void AddLinksAndCrashes();
    // Defined in the .cpp, which is enough because it is private and called only there.
    template <class Ask>
    void AddQuery(const std::string& name, Ask ask);

    Ref<platform::IJexoUtils> _utils;
    platform::HapticType _hapticType = platform::HapticType::Selection;
};

class PirkWrapperServerTimeView : public PirkWrapperView {
public:
    static void Describe(auto& fields) { fields.template Class<PirkWrapperServerTimeView, PirkWrapperView>(); }

private:
    void CreateView() override;
};

}  // namespace vellicor::devtools
