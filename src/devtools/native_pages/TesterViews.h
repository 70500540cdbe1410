#pragma once

#include <string>
#include <vector>

#include "devtools/menu/widgets/PirkToggle.h"
#include "devtools/native_pages/PirkWrapperView.h"
#include "platform/ads/IAdsManager.h"
#include "platform/config/PirkConfigResolver.h"

// The views of the page "QAWrappers".
namespace vellicor::devtools {

class PirkWrapperMainQAView : public PirkWrapperView {
public:
    static void Describe(auto& fields) { fields.template Class<PirkWrapperMainQAView, PirkWrapperView>(); }

private:
    void CreateView() override;
};

// Shows the configuration as it was delivered, or edits the document that replaces it on this device.
class PirkWrapperExtendedParamsView : public PirkWrapperView {
public:
    static void Describe(auto& fields) { fields.template Class<PirkWrapperExtendedParamsView, PirkWrapperView>(); }

private:
    void CreateView() override;
    void AddDocumentField(const std::string& document);
    void AddClipboardButtons();
    void OnUseCustomChanged(bool usesCustom);
    void OnEdited(const std::string& document);
    void SetEditable(bool isEditable);
    std::string AppliedDocument() const;

    Ref<platform::IPirkConfigResolver> _resolver;
    Ref<PirkInputField> _field;
    Ref<PirkButton> _copyAll, _replaceAll;
};

class PirkWrapperStoreView : public PirkWrapperView {
public:
    static void Describe(auto& fields) { fields.template Class<PirkWrapperStoreView, PirkWrapperView>(); }

private:
    void CreateView() override;
};

// Shows which kinds of adverts are on, and lets the tester override that.
class PirkWrapperAdsQAView : public PirkWrapperView {
public:
    static void Describe(auto& fields) { fields.template Class<PirkWrapperAdsQAView, PirkWrapperView>(); }

private:
    void CreateView() override;
    PirkToggleSwitch* AddSwitch(const std::string& name, bool& flag);
    void ApplyOverride();

    Ref<platform::IAdsManager> _ads;
    std::vector<Ref<PirkToggleSwitch>> _kindSwitches;
};

}  // namespace vellicor::devtools
